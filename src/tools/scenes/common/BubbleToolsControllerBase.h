// What the five tool scenes share: the board being edited, a view for each of its bubbles, and their places.
#pragma once

#include "engine/level/BubbleBoard.h"
#include "platform/base/Listener.h"
#include "platform/device/WorkerThread.h"
#include "platform/scene/Template.h"
#include "tools/scenes/Forward.h"
#include "tools/scenes/common/WorkFile.h"

#include <map>

namespace vorpex
{

/// Runs without the application manager. What a tool remembers between runs goes into `KeyValueStore`.
class BubbleToolsControllerBase : public Component
{
public:
    std::shared_ptr<BubbleToolsDefinitions> definitions;
    BubbleBoard gameBoard;

    virtual int NUM_ROWS() const { return 35; } // the last of them lies on the world's x axis
    virtual int NUM_COLS() const { return 11; }
    virtual float SHOOTER_TO_BOTTOM_ROW_DIST() const { return 6; }
    virtual float BUBBLE_DIAMETER() const { return 1; }
    float BUBBLE_RADIUS() const { return BUBBLE_DIAMETER() * 0.5f; }
    float VERT_ROW_OFFSET() const { return BUBBLE_RADIUS() * SQRT_3; }

    /// When the tool is created.
    virtual void LoadData() {}
    /// When the program pauses or quits, before another tool opens, and twice a minute.
    virtual void SaveData() {}

    // The designer's work; UnsavedWork.h tells when it would be lost.

    /// A text that changes with the work; empty when there is nothing to lose.
    virtual std::string WorkText() const { return {}; }
    /// Saves the data and begins to write it to the disk, so that it outlives the program.
    void KeepWork();
    /// Opens another tool, which gets this one's work. Asks first if that would lose unsaved work there.
    void HandWorkTo(std::string_view tool, Listener<> open);
    /// Opens another tool. This one's work is saved, and is there when the tool opens again.
    virtual void Leave(Listener<> open) { open(); }

    // Editing the board together with its views.

    /// Null, and an error, for a cell outside the board.
    virtual ToolsBubbleView* PutLevelBubble(RowCol cell, const BubblePtr& bubble);
    /// A bubble without a view stays.
    virtual void DestroyLevelBubble(RowCol cell);
    /// Removes all bubbles; the level's settings stay.
    virtual void ResetLevel();
    /// Call it after changing `gameBoard` directly. The board gets copies of its bubbles.
    virtual void ResyncLevelViewsWithGameBoard();

    // Views.

    ToolsBubbleView& CreateNewBubbleView(const BubblePtr& bubble, SceneObject& parent);
    void UpdateBubbleViewImage(ToolsBubbleView& view) const;
    /// Returns it to the pool.
    virtual void DestroyBubbleView(const Ref<ToolsBubbleView>& view);
    /// Null when there is none, like the next.
    ToolsBubbleView* GetBubbleViewSafe(RowCol cell) const;
    ToolsBubbleView* GetBubbleViewAtPosition(Vector3 world) const;
    void ForEachBubbleView(const std::function<void(ToolsBubbleView&)>& action) const;

    // Places. The world's y grows upwards, that of bubble space downwards.

    Vector3 GetPositionForGridCoordinates(RowCol cell) const;
    Vector2 ConvertWorldPosToBubbleSpace(Vector3 world) const;
    Vector3 ConvertBubbleSpaceToWorldPos(Vector2 point) const;

    static float ExpoInOut(float t);

    void Describe(FieldVisitor& fields) override;

protected:
    /// Runs the action at once, or if a tool's work would be lost by it, once the designer has agreed.
    void AskBeforeLosing(std::string_view tool, Listener<> action);
    /// The same for an action that replaces this tool's work by a file's content or by an empty board.
    void ReplaceWork(Listener<> replace, const WorkFile& source = {});
    /// Call it when the file has been written.
    void NoteSavedWork(const WorkFile& file);
    void NoteWork() const;
    bool HasUnsavedWork() const;

    virtual void DoFirstUpdate() { ResyncLevelViewsWithGameBoard(); }
    // An override calls these first.
    void OnCreated() override;
    void OnFrame(float seconds) override;
    void OnPause(bool isNowPaused) override;
    void OnQuit() override { KeepWork(); }

    Ref<ToolWindow> window;
    Ref<SceneObject> bubbleContainer;
    std::shared_ptr<Template> bubbleTemplate;
    bool firstUpdateFinished = false;

private:
    std::map<RowCol, Ref<ToolsBubbleView>> bubbles;
    std::vector<Ref<ToolsBubbleView>> bubbleViewPool;
    bool isPaused = false;
    double timeLastKept = 0; // in seconds since the start
    WorkerThread writer;
};

} // namespace vorpex
