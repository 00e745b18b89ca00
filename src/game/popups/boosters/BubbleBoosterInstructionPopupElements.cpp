/*
 * Passes the controller's texts, booster type and dismiss callback on to the widgets of one
 * layout.
 */
#include "game/popups/boosters/BubbleBoosterInstructionPopupElements.h"

#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleBoosterInstructionPopupElements);

void BubbleBoosterInstructionPopupElements::SetHeaderText(const std::string& text)
{
    headerText->SetText(text);
}

void BubbleBoosterInstructionPopupElements::SetBodyText(const std::string& text)
{
    bodyText->SetText(text);
}

void BubbleBoosterInstructionPopupElements::SetBoosterType(BubblePreLevelBoosterType type)
{
    // A type that the list doesn't map clears the picture, because the lookup then gives null.
    boosterImage->SetSprite(GetSpriteWithBoosterType(boosterImageMappingList, type));
}

void BubbleBoosterInstructionPopupElements::SetDismissButtonCallback(const Listener<>& callback)
{
    // Both buttons share one listener, so the callback can't tell which of them was tapped.
    closeButton->onClick += callback;
    okButton->onClick += callback;
}

void BubbleBoosterInstructionPopupElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    // The setters use these references without a null check, hence they are required.
    VORPEX_REQUIRED_FIELDS(fields, boosterImage, headerText, bodyText, closeButton, okButton,
                           boosterImageMappingList);
}

} // namespace vorpex
