#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/controls/Button.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// A box over the whole window (the template "tools/Dialog"). Return clicks its apply button and Escape its
/// cancel button; whoever listens to them hides it.
class ToolDialog : public Component
{
public:
    Ref<TextLabel> titleText;
    Ref<Button> applyButton;
    Ref<Button> cancelButton;

    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { RequestFrames(); }
    void OnFrame(float seconds) override;

private:
    void SetShown(bool isShown);
    bool IsInFront() const;
    /// In a field outside the dialog, such as a phase's quantity below a selection. Return ends that first.
    bool IsTypingBeside() const;
};

} // namespace vorpex
