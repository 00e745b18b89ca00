#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// Asks "Discard unsaved work?". The callback runs only if the designer agrees.
class ToolDiscardDialog : public Component
{
public:
    /// `work` tells the designer what would go.
    void Ask(std::string work, Listener<> argOnDiscard);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    Ref<ToolDialog> dialog;
    Ref<TextLabel> workText;
    Ref<Button> discardButton; // the dialog's own two buttons keep the work
    Listener<> onDiscard;
};

} // namespace vorpex
