// The parts of the popup that introduces a new piece.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "engine/level/InstructionPopupType.h"
#include "platform/ui/Forward.h"

#include <string>

namespace vorpex
{
class BubbleUISpaceBubbleViewRenderer;
class InstructionIllustration;

class BubbleInstructionPopupElements : public KESMultiLayoutElementBase
{
public:
    void SetHeaderText(const std::string& argText);
    void SetBodyText(const std::string& argText);
    /// The live piece, among bubbles that show what it does.
    void SetPreview(InstructionPopupType argType);
    void SetContinueButtonCallback(const Listener<>& argCallback);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> headerText;
    Ref<TextLabel> bodyText;
    Ref<Button> continueButton;
    Ref<BubbleUISpaceBubbleViewRenderer> previewBubbleViewRenderer;
    Ref<InstructionIllustration> illustration;
};

} // namespace vorpex
