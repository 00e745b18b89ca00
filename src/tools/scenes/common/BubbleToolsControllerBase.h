#pragma once

#include "engine/level/BubbleBoard.h"
#include "platform/base/Listener.h"
#include "platform/device/WorkerThread.h"
#include "platform/scene/Template.h"
#include "tools/files/DesignFolders.h"
#include "tools/scenes/Forward.h"
#include "tools/scenes/common/WorkHistory.h"

#include <map>

namespace vorpex
{

/// What the five tool scenes share: the board being edited, a view for each of its bubbles, and their places.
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

    // The designer's work. Whatever takes its place or changes it, "Undo" brings it back, so nothing is asked
    // before.

    /// Saves the data and begins to write it to the disk, so that it outlives the program.
    void KeepWork();
    /// Opens another tool, or closes the program. This one's work is there when the tool opens again.
    virtual void Leave(Listener<> open) { open(); }
    /// Waits for the bots if they still have to set the shots. Call it before the level goes anywhere.
    virtual void FinishAnalysis() {}
    /// Call it after each change that "Undo" shall take back.
    void AddNewHistoryState();
    void Undo();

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
    /// A board without its analysis.
    static std::string LevelText(const BubbleBoard& board);
    /// All that "Undo" brings back; null for a tool without a history.
    virtual Json Work() const { return {}; }
    /// False, and no change, when it is damaged or null. The settings that aren't steps themselves come from
    /// the second work: "Undo" hands over the one that was last shown of the same level, test or definition.
    virtual bool ShowWork(const Json&, const Json&) { return false; }
    /// For `ShowWork`. False when there is no text, and after a message when a part of it can't be read.
    bool ReadWork(const Json& text, IVorpexSerializable& record);
    /// What the tool showed when it was last open.
    const Json& LastWork() const { return history.Present().work; }
    bool ShowLastWork() { return ShowWork(LastWork(), LastWork()); }
    /// Shows another level, test or definition in the place of the present one. It belongs to this file.
    bool ReplaceWork(const Json& work, const WorkFile& file = {});
    /// The same for one that is shown already.
    void BeginLevel(const WorkFile& file = {});
    bool CanUndo() const { return history.CanGoBack(); }
    /// The number of what is here now: strokes keep it; another level, test or definition has its own.
    int CurrLevel() const { return history.Present().level; }
    /// Takes over what has changed without being a step.
    void UpdateHistory();
    /// Makes a step of what is being painted.
    virtual void EndStroke() {}
    /// The same while the stroke goes on: its rest will belong to this step.
    virtual void KeepStroke() {}

    // The work's file.

    /// Shows it in the place of the present work. False, and a message, when it is damaged.
    bool LoadFrom(const Path& file);
    /// What `ShowWork` takes; null, and a problem, for a damaged file.
    virtual Json WorkIn(const Path& file, std::string& problem) const;
    /// If the tool can't keep all that it has read, such as a newer version's bubbles, "Save" will ask for a
    /// name.
    void GuardFile(const Json& source, const Json& kept);
    /// The same for a file that was just read, if it has comments.
    void GuardComments();
    const WorkFile& currFilePathLoaded() const { return history.File(); }
    void SetCurrFilePathLoaded(WorkFile file) { history.SetFile(std::move(file)); }
    /// Asks for a name when there is no file yet, or when somebody else has changed it.
    virtual void Save();
    virtual void SaveAs() {}
    void AskToSave(std::string title, DesignFolder folder);
    /// The file is this level's from now on.
    virtual void SaveTo(const Path& file);
    /// False, and a problem, when that fails.
    virtual bool WriteWork(const Path&, std::string&) { return false; }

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
    bool isStepOpen = false; // what changes belongs to the newest step, until `EndStroke`

private:
    /// Asks first if the work can't outlive the program.
    void CloseProgram();
    std::string HistoryKey() const;

    std::map<RowCol, Ref<ToolsBubbleView>> bubbles;
    std::vector<Ref<ToolsBubbleView>> bubbleViewPool;
    bool isPaused = false;
    double timeToKeep = 0; // in seconds since the start
    Json savedWork;        // as it was last written to its file
    WorkerThread writer;
    WorkHistory history;
};

} // namespace vorpex
