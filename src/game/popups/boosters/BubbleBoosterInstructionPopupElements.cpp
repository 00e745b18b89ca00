#include "game/popups/boosters/BubbleBoosterInstructionPopupElements.h"

#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleBoosterInstructionPopupElements);

void BubbleBoosterInstructionPopupElements::SetHeaderText(const std::string& argText)
{
    headerText->SetText(argText);
}

void BubbleBoosterInstructionPopupElements::SetBodyText(const std::string& argText)
{
    bodyText->SetText(argText);
}

void BubbleBoosterInstructionPopupElements::SetBoosterType(BubblePreLevelBoosterType argType)
{
    boosterImage->SetSprite(GetSpriteWithBoosterType(boosterImageMappingList, argType));
}

void BubbleBoosterInstructionPopupElements::SetDismissButtonCallback(const Listener<>& argCallback)
{
    closeButton->onClick += argCallback;
    okButton->onClick += argCallback;
}

void BubbleBoosterInstructionPopupElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, boosterImage, headerText, bodyText, closeButton, okButton,
                           boosterImageMappingList);
}

} // namespace vorpex
