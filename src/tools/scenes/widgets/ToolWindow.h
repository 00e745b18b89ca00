#pragma once

#include "platform/base/Files.h"
#include "platform/scene/Component.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

struct Keystroke;

/// The frame around every tool (the template "tools/Window"): tabs, a status line and two dialogs.
class ToolWindow : public Component
{
public:
    std::string scene; // its own, as "tools/Generator"
    Ref<ToolFileDialog> fileDialog;
    Ref<ToolDiscardDialog> discardDialog;
    Ref<BubbleToolsControllerBase> tool; // sets itself

    /// Each stays in the status line until the next.
    void ShowStatus(std::string text);
    void ShowProblem(std::string text);
    /// A problem that may pass: an empty text takes back the one before, if it is still shown.
    void ShowLastingProblem(std::string text);
    void ShowLoaded(const Path& file);
    void ShowSaved(const Path& file);

    /// Call it when a click has changed what the next one would mean: the second half of a double-click then
    /// touches nothing. Clicks elsewhere count.
    void EndDoubleClick();

    bool IsDialogShown() const;
    /// False while keys belong to a text field, an open list or a dialog.
    bool AreHotKeysAllowed() const;
    /// The same for one key that has just been pressed, alone or with Shift: Ctrl+C is no C.
    bool WasHotKeyPressed(std::string_view key) const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    /// Tab leads to the next text field, and Shift and Tab to the one before, as if it were clicked.
    void FixTabNavigation(InputField& field, const Keystroke& tab);

    Ref<TextLabel> statusText;
    std::string lastingProblem;
};

/// On a button that opens another tool.
class ToolTab : public Component
{
public:
    std::string scene;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
};

} // namespace vorpex
