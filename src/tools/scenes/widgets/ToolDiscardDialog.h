#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// Asks "Discard unsaved work?". Keeping the work calls nobody.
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
    Ref<Button> discardButton; // the dialog's own two both stand for keeping
    Listener<> onDiscard;
};

} // namespace vorpex
