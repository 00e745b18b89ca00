#include "game/popups/intros/BubbleInstructionPopupElements.h"

#include "game/board/InstructionPreview.h"
#include "game/popups/intros/InstructionIllustration.h"
#include "game/popups/previews/BubbleUISpaceBubbleViewRenderer.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleInstructionPopupElements);

void BubbleInstructionPopupElements::SetHeaderText(const std::string& argText)
{
    headerText->SetText(argText);
}

void BubbleInstructionPopupElements::SetBodyText(const std::string& argText)
{
    bodyText->SetText(argText);
}

void BubbleInstructionPopupElements::SetPreview(InstructionPopupType argType)
{
    previewBubbleViewRenderer->Init(InstructionPreview::GetInstructionPopupPreviewObject(argType));
    illustration->Show(argType);
}

void BubbleInstructionPopupElements::SetContinueButtonCallback(const Listener<>& argCallback)
{
    continueButton->onClick += argCallback;
}

void BubbleInstructionPopupElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, headerText, bodyText, continueButton, previewBubbleViewRenderer,
                           illustration);
}

} // namespace vorpex
