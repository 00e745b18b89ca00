// The player's picture and name. The picture stands on the header's left button.
#pragma once

#include "core/containers/KESEvent.h"
#include "framework/customization/DOVAvatarDefinition.h"
#include "samples/game/SampleFeature.h"

namespace vorpex
{

class DOVAvatarSelectorController;

/// Stands before the features that show the player.
class SampleAvatars : public SampleFeature
{
public:
    static SampleAvatars& Get();

    KESEvent<> onChanged; // picture or name

    std::string Name() const;
    const std::shared_ptr<Sprite>& Avatar() const { return avatars.at(ChosenIndex()).GetAvatarSprite(); }
    void ShowSelector();

    void DoFirstUpdate() override { ShowInHeader(); }
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

private:
    int ChosenIndex() const;
    void ShowInHeader();
    void AskForName(DOVAvatarSelectorController& selector);
    void HandleChange();

    std::vector<DOVAvatarDefinition> avatars;
    int chosenId = 0;       // one that no avatar has stands for the first
    std::string chosenName; // empty: "You"
};

} // namespace vorpex
