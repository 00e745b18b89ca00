#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/popups/boosters/BoosterTypeImageMapping.h"
#include "platform/ui/Forward.h"

#include <string>
#include <vector>

namespace vorpex
{

/// The parts of the popup that introduces a booster. They show what they are told and decide nothing.
class BubbleBoosterInstructionPopupElements : public KESMultiLayoutElementBase
{
public:
    void SetHeaderText(const std::string& text);
    void SetBodyText(const std::string& text);
    void SetBoosterType(BubblePreLevelBoosterType type);
    /// For the close button and the OK button.
    void SetDismissButtonCallback(const Listener<>& callback);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> boosterImage;
    Ref<TextLabel> headerText;
    Ref<TextLabel> bodyText;
    Ref<Button> closeButton;
    Ref<Button> okButton;
    std::vector<BoosterTypeImageMapping> boosterImageMappingList;
};

} // namespace vorpex
