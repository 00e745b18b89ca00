// A level design tool in its window, worked frame by frame with a scripted mouse and keys.
#pragma once

#include "platform/device/StartProgram.h"
#include "support/Restored.h"
#include "support/Stage.h"
#include "support/TemporaryDataFolder.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// A base of the stage, so that they outlast its world.
struct ToolFolders : ChangeableDevice {
    TemporaryDataFolder dataFolder;
    TemporaryDesignRoot designRoot;
};

/// Parts are named by objects that are shown, the outer ones first: "FileDialog/Apply". Steps may be left
/// out.
class ToolStage : public ToolFolders, public Stage
{
public:
    /// Without a scene, for tests that prepare files or keys before they open one.
    ToolStage();
    explicit ToolStage(std::string_view scene);
    ~ToolStage() override;

    /// As its tab does: the open tool saves its state first.
    void Open(std::string_view scene);

    /// What "Play" has asked for; nothing is really started.
    std::vector<Command> startedPrograms;

    ToolWindow& Window() const;
    bool Shows(std::string_view path) const { return Find(path) != nullptr; }
    SceneObject& Part(std::string_view path) const;
    /// The first component of its kind at or below a part.
    template <class T> T& Get(std::string_view path) const { return *Part(path).GetComponentInChildren<T>(); }
    std::string TextOf(std::string_view path) const;

    /// Scrolls the part into view, and throws when something covers it.
    void Click(std::string_view path);
    /// The second click comes a sixth of a second after the first, wherever that has led.
    void DoubleClick(std::string_view path);
    void Hover(std::string_view path);
    void Hover(Vector2 pixels);
    template <class Place> void Tap(const Place& place)
    {
        AwaitTouchable();
        Stage::Tap(place);
    }
    /// Where the mouse is; positive steps lead up.
    void Wheel(float steps);
    /// Replaces a field's text and ends the editing.
    void Fill(std::string_view path, std::string_view text);
    /// Opens a drop-down, unless it is open, and clicks an entry.
    void Choose(std::string_view path, std::string_view entry);
    /// Types the name into the file dialog and confirms it.
    void AnswerFileDialog(std::string_view name);

    /// As its button does. The program ends unless a dialog asks first.
    void CloseWindow();

    /// For work on other threads; throws after a minute.
    void Until(const std::function<bool()>& condition);
    void UntilAnalysed();
    /// Keeps the window as pictures/NAME.png in the build folder.
    void Picture(const std::string& name);

protected:
    void ShowFrame() override;

private:
    SceneObject* Find(std::string_view path) const;
    /// Waits until a dialog that has just come or gone lets clicks through.
    void AwaitTouchable();
    Vector2 Reach(SceneObject& part);
    void ClickOn(SceneObject& part);
};

} // namespace vorpex
