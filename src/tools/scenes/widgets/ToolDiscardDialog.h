#pragma once

#include "platform/base/Files.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// Asks before something is lost for good. The callback runs only if the designer agrees.
class ToolDiscardDialog : public Component
{
public:
    /// `work` tells the designer what would go.
    void AskToDiscard(std::string work, Listener<> argOnDiscard);
    /// If the file is kept, the designer can type another name at once.
    void AskToReplace(const Path& file, InputField& nameInput, Listener<> argOnDiscard);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    void Ask(std::string question, std::string work, std::string verb, Listener<> argOnDiscard,
             Listener<> argOnKeep);

    Ref<ToolDialog> dialog;
    Ref<TextLabel> workText;
    Ref<Button> discardButton; // the dialog's own two buttons keep the work
    Listener<> onDiscard, onKeep;
};

} // namespace vorpex
