/*
 * Passes the content of the instruction popup on to the widgets of one layout. The controller
 * calls the setters for each layout, so all of them show the same thing. The preview has two
 * parts, which must get the same type to match.
 */
#include "game/popups/intros/BubbleInstructionPopupElements.h"

#include "game/board/InstructionPreview.h"
#include "game/popups/intros/InstructionIllustration.h"
#include "game/popups/previews/BubbleUISpaceBubbleViewRenderer.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleInstructionPopupElements);

void BubbleInstructionPopupElements::SetHeaderText(const std::string& text)
{
    headerText->SetText(text);
}

void BubbleInstructionPopupElements::SetBodyText(const std::string& text)
{
    bodyText->SetText(text);
}

void BubbleInstructionPopupElements::SetPreview(InstructionPopupType type)
{
    previewBubbleViewRenderer->Init(InstructionPreview::GetInstructionPopupPreviewObject(type));
    illustration->Show(type);
}

void BubbleInstructionPopupElements::SetContinueButtonCallback(const Listener<>& callback)
{
    // Adds a listener and keeps those already there, so set it once per layout.
    continueButton->onClick += callback;
}

void BubbleInstructionPopupElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    // Required, because the setters use these references without a check.
    VORPEX_REQUIRED_FIELDS(fields, headerText, bodyText, continueButton, previewBubbleViewRenderer,
                           illustration);
}

} // namespace vorpex
