#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "engine/level/InstructionPopupType.h"
#include "platform/ui/Forward.h"

#include <string>

namespace vorpex
{

class BubbleUISpaceBubbleViewRenderer;
class InstructionIllustration;

/// The parts of the popup that introduces a new piece.
class BubbleInstructionPopupElements : public KESMultiLayoutElementBase
{
public:
    void SetHeaderText(const std::string& text);
    void SetBodyText(const std::string& text);
    /// The live piece, among bubbles that show what it does.
    void SetPreview(InstructionPopupType type);
    void SetContinueButtonCallback(const Listener<>& callback);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> headerText;
    Ref<TextLabel> bodyText;
    Ref<Button> continueButton;
    Ref<BubbleUISpaceBubbleViewRenderer> previewBubbleViewRenderer;
    Ref<InstructionIllustration> illustration;
};

} // namespace vorpex
