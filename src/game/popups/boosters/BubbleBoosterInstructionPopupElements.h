// The parts of the popup that introduces a booster. They show what they are told and decide nothing.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/popups/boosters/BoosterTypeImageMapping.h"
#include "platform/ui/Forward.h"

#include <string>
#include <vector>

namespace vorpex
{

class BubbleBoosterInstructionPopupElements : public KESMultiLayoutElementBase
{
public:
    void SetHeaderText(const std::string& argText);
    void SetBodyText(const std::string& argText);
    void SetBoosterType(BubblePreLevelBoosterType argType);
    /// For the close button and the OK button.
    void SetDismissButtonCallback(const Listener<>& argCallback);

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
