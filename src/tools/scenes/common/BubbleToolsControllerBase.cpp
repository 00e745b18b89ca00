/*
 * Keeps a board and the views of its bubbles in step, and holds the designer's work in a history
 * that outlives the program. OnCreated loads that history and the first frame shows its present
 * state; after that AddNewHistoryState adds steps, and Undo goes back through them with the
 * ShowWork of the derived tool. Frames, pauses and closing lead to KeepWork, which stores the
 * history and has a worker thread write it. PutLevelBubble and DestroyLevelBubble change the board
 * and the map of views together, and views that are taken away wait in a pool for the next bubble.
 */
#include "tools/scenes/common/BubbleToolsControllerBase.h"

#include "core/containers/KESLogger.h"
#include "core/tween/TweenEasing.h"
#include "platform/base/Format.h"
#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/World.h"
#include "platform/ui/EventSystem.h"
#include "tools/files/DesignFiles.h"
#include "tools/files/JsonFiles.h"
#include "tools/library/DesignRootSetting.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/widgets/ToolDiscardDialog.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <cmath>

namespace vorpex
{

static constexpr double SECONDS_AT_RISK = 30; // of work that a crash may cost

void BubbleToolsControllerBase::OnCreated()
{
    window->tool = *this;
    FrameLoop::onClosing = Bind<&BubbleToolsControllerBase::CloseProgram>(*this);
    // A full interval from now. The field's initial 0 would count as overdue in the first frame.
    timeToKeep = World::Current().Time().sinceStart + SECONDS_AT_RISK;
    UseDesignRootFromSettings();
    definitions = BubbleToolsDefinitions::instance();
    gameBoard = BubbleBoard(NUM_COLS(), SHOOTER_TO_BOTTOM_ROW_DIST());
    history.Load(HistoryKey());
    LoadData();
    RequestFrames();
}

void BubbleToolsControllerBase::OnFrame(float)
{
    if (!firstUpdateFinished) {
        DoFirstUpdate();
        // Set only after the first update: until then UpdateHistory does nothing, so a board that
        // doesn't show the stored work yet can't overwrite it.
        firstUpdateFinished = true;
        // The history is right when the tool has stored something else beside it. What can't be read, such as
        // a newer version's work, stays in the history and in its file.
        if (Work() != LastWork() && !ShowLastWork())
            BeginLevel();
        UpdateHistory();
        // Damaged files matter only when no history was found. The question has to come before the
        // KeepWork below, which stores the key.
        if (!KeyValueStore::Shared().HasKey(HistoryKey()))
            for (const Path& damaged : FilesSetAside(DataFolder() / "preferences.json"))
                window->ShowProblem("The work of last time is damaged, and kept as " + damaged.string());
    }
    // A tool opened at second 12 is kept in the first frame from second 42 on. SaveTo sets the
    // time to 0, which leads here in the next frame.
    if (World::Current().Time().sinceStart >= timeToKeep)
        KeepWork();
}

void BubbleToolsControllerBase::OnPause(bool isNowPaused)
{
    // Only the change to paused counts, so a repeated call doesn't write again.
    if (isNowPaused && !isPaused)
        KeepWork();
    isPaused = isNowPaused;
}

// The designer's work.

void BubbleToolsControllerBase::KeepWork()
{
    timeToKeep = World::Current().Time().sinceStart + SECONDS_AT_RISK;
    // The order matters: the stroke and the data come first, then the history takes over what
    // Work() answers, and then it is stored. Stored earlier, it would lack the newest changes.
    KeepStroke();
    SaveData();
    UpdateHistory();
    history.Store(HistoryKey());
    // The result of the write that an earlier call began, so a failure is told one call late,
    // which is about 30 seconds at the regular pace.
    const FileResult lastTime = KeyValueStore::Shared().EndFlush();
    // Work that equals what SaveTo last wrote isn't at risk. `savedWork` starts as null, which
    // also equals the Work() of a tool without a history, so such a tool gives no warning.
    const bool isAtRisk = !lastTime && Work() != savedWork;
    window->ShowLastingProblem(isAtRisk ? "Save your work to a file, or it may be lost. " + lastTime.message
                                        : "");
    KeyValueStore::Shared().BeginFlush(writer);
}

void BubbleToolsControllerBase::CloseProgram()
{
    const Listener<> close = [] { FrameLoop::RequestQuit(); };
    EventSystem::Current()->Select(nullptr); // a field's text is taken over when it loses the focus
    KeepWork();
    // Written even if it is the same as half a minute ago: somebody may have moved or deleted the file since.
    KeyValueStore::Shared().DeleteKey(HistoryKey());
    history.Store(HistoryKey());
    // This is the result of the present write, not of an earlier one as in KeepWork. If it fails,
    // Leave isn't reached, and the dialog gets `close` instead.
    if (const FileResult kept = KeyValueStore::Shared().Flush(); !kept)
        return window->discardDialog->AskToDiscard("It can't be kept. " + kept.message, close);
    Leave(close);
}

std::string BubbleToolsControllerBase::HistoryKey() const
{
    // The scene keeps the histories of the tools apart. With another text here, work that is
    // already stored would no longer be found.
    return "HISTORY " + window->scene;
}

std::string BubbleToolsControllerBase::LevelText(const BubbleBoard& board)
{
    BubbleBoard level = board.Clone();
    // Set by hand, so that the text has the board's own value whatever Clone does with it.
    level.generatorSegmentsUsed = board.generatorSegmentsUsed;
    return SaveDataToJson(level);
}

bool BubbleToolsControllerBase::ReadWork(const Json& text, IVorpexSerializable& record)
{
    // Null or anything else but text fails without a message; only text that can't be read is
    // reported.
    if (!text.AsText())
        return false;
    std::string problem;
    if (ReadStrictly("The work", problem, [&] { LoadDataFromJson(record, *text.AsText()); }))
        return true;
    window->ShowProblem(problem);
    return false;
}

void BubbleToolsControllerBase::UpdateHistory()
{
    if (firstUpdateFinished) // before that, a tool doesn't show its work yet
        history.Update(Work());
}

void BubbleToolsControllerBase::AddNewHistoryState()
{
    Json work = Work();
    // Without this, "Undo" would have steps that change nothing.
    if (work == history.Present().work)
        return;
    // While a step is open, changes go into it: three calls during one stroke leave one step, not
    // three. A new step keeps the level number, by which Undo knows that it stays within the same
    // level.
    if (isStepOpen)
        history.Update(std::move(work));
    else
        history.Add({std::move(work), history.Present().level});
}

bool BubbleToolsControllerBase::ReplaceWork(const Json& work, const WorkFile& file)
{
    // The present state has to be complete before another takes its place, or "Undo" would bring
    // back an older one.
    EndStroke();
    UpdateHistory();
    window->ShowStatus("\"Undo\" brings back what was here.");
    if (!ShowWork(work, work))
        return false;
    // This comes before GuardFile, which compares with LastWork() and marks the current file: both
    // belong to the new work only from here on.
    BeginLevel(file);
    GuardFile(work, LastWork());
    return true;
}

void BubbleToolsControllerBase::BeginLevel(const WorkFile& file)
{
    // If the same work is here already, no step and no new number are needed, and only the file
    // changes.
    if (Json present = Work(); present != history.Present().work)
        history.Add({std::move(present), history.NewLevel()});
    SetCurrFilePathLoaded(file);
}

void BubbleToolsControllerBase::Undo()
{
    // Before the question whether there is a step to undo, as the stroke may become the only one.
    EndStroke();
    if (!CanUndo())
        return;
    UpdateHistory();
    // Copied after UpdateHistory, so it includes changes that weren't steps. It is put back if
    // nothing older can be shown.
    const WorkHistory::State after = history.Present();
    // States that ShowWork refuses are passed over. With A, a damaged B and the present C, one
    // "Undo" leads from C to A.
    while (CanUndo()) {
        history.GoBack();
        if (history.Present().level != after.level)
            window->ShowStatus("This was here before.");
        if (ShowWork(history.Present().work, history.LastShown()))
            return;
    }
    history.Add(after); // nothing older can be read, so this is still shown
}

// The work's file.

bool BubbleToolsControllerBase::LoadFrom(const Path& file)
{
    const WorkFile source(file);
    std::string problem;
    const Json work = WorkIn(file, problem);
    if (work.IsNull()) {
        window->ShowProblem(problem);
        return false;
    }
    if (ReplaceWork(work, source)) {
        // The file is read again as plain JSON, because WorkIn has already turned it into a board
        // and what this version doesn't know is gone from `work`. The comparison in ReplaceWork
        // can't notice that.
        ReadJsonFile(file, problem, [this](const JsonObject& record) { GuardFile(record, LastWork()); });
        GuardComments();
    }
    return true;
}

Json BubbleToolsControllerBase::WorkIn(const Path& file, std::string& problem) const
{
    const std::optional<LevelFile> level = DesignFiles::LoadLevel(file, problem);
    // ReadWork expects text, so the board goes in as text and not as a nested object. A ShowWork
    // that takes this has to use the same two names.
    return level ? JsonObject{{"level", SaveDataToJson(level->board)}, {"phases", level->generatorData}}
                 : Json();
}

void BubbleToolsControllerBase::GuardFile(const Json& source, const Json& kept)
{
    const std::optional<std::string> lost = DesignFiles::FindLoss(source, kept);
    if (!lost)
        return;
    // The path stays, so that AskToSave can still suggest the file's name.
    SetCurrFilePathLoaded(WorkFile::Unseen(currFilePathLoaded().path));
    window->ShowProblem(Format("This version can't keep \"{0}\", so the file stays as it is.", *lost));
}

void BubbleToolsControllerBase::GuardComments()
{
    const std::optional<std::string> text = ReadFile(currFilePathLoaded().path);
    // The file has just been loaded, so a failure of the strict parser points to comments. Text is
    // held against null here, so that the message names them as what would be lost.
    if (text && !Json::TryParse(*text)) // which knows no comments
        GuardFile("// comments", {});
}

void BubbleToolsControllerBase::Save()
{
    EventSystem::Current()->Select(nullptr); // so that Escape can't take back a number that was saved
    KeepStroke();
    FinishAnalysis(); // before the look at the file, which somebody may change meanwhile
    if (currFilePathLoaded().MayBeWritten())
        return SaveTo(currFilePathLoaded().path);
    if (!currFilePathLoaded().path.empty())
        window->ShowProblem("That file stays as it is, so choose a name.");
    SaveAs();
}

void BubbleToolsControllerBase::AskToSave(std::string title, DesignFolder folder)
{
    FinishAnalysis();
    // The suggestion is the name without folder and ending: "levels/12.json" gives "12". SaveTo
    // runs later, once a file is chosen.
    window->fileDialog->AskToSave(std::move(title), folder, currFilePathLoaded().path.stem().string(),
                                  Bind<&BubbleToolsControllerBase::SaveTo>(*this));
}

void BubbleToolsControllerBase::SaveTo(const Path& file)
{
    // After a failure the old file and `savedWork` stay, so KeepWork still treats the work as
    // unsaved.
    if (std::string problem; !WriteWork(file, problem))
        return window->ShowProblem(problem);
    SetCurrFilePathLoaded(WorkFile(file));
    savedWork = Work();
    timeToKeep = 0; // or a crash would bring the old name back
    window->ShowSaved(file);
}

// Editing the board.

ToolsBubbleView* BubbleToolsControllerBase::PutLevelBubble(RowCol cell, const BubblePtr& bubble)
{
    if (!gameBoard.IsValid(cell)) {
        KESLogger::LogError(
            Format("PutLevelBubble() error, array index out of bounds: Bad row,col = {0}", cell.ToString()));
        return nullptr;
    }
    // `cell` and the bubble's position must name the same place: the old view is looked up by the
    // first, the new one stored under the second.
    if (gameBoard.GetBubbleAt(bubble->position) != bubble)
        gameBoard.SetBubble(bubble);
    // The old view goes back to the pool first, so the new bubble can take it over at once.
    if (ToolsBubbleView* old = GetBubbleViewSafe(cell))
        DestroyBubbleView(*old);
    ToolsBubbleView& view = CreateNewBubbleView(bubble, *bubbleContainer);
    bubbles[bubble->position] = view;
    return &view;
}

void BubbleToolsControllerBase::DestroyLevelBubble(RowCol cell)
{
    ToolsBubbleView* view = GetBubbleViewSafe(cell);
    if (!view)
        return;
    DestroyBubbleView(*view);
    bubbles.erase(cell);
    gameBoard.ClearBubbleAt(cell);
}

void BubbleToolsControllerBase::ResetLevel()
{
    // DestroyBubbleView doesn't touch the map, so the loop may run over it. Erasing each entry
    // here, as DestroyLevelBubble does, would break the loop.
    for (const auto& [cell, view] : bubbles)
        DestroyBubbleView(view);
    bubbles.clear();
    gameBoard.ClearEntireBoard();
}

void BubbleToolsControllerBase::ResyncLevelViewsWithGameBoard()
{
    // ResetLevel empties the board, so the bubbles have to come from a copy.
    const BubbleBoard copy = gameBoard.Clone();
    ResetLevel();
    if (copy.GetNumBubbles() == 0)
        return;
    // The highest row has the smallest number, as row 0 is at the top.
    for (int row = copy.bubbleGrid.GetHighestRow(); row <= copy.bubbleGrid.GetLowestRow(); ++row) {
        for (int col = 0; col < gameBoard.numCols; ++col) {
            if (const BubblePtr& bubble = copy.GetBubbleAt(row, col))
                PutLevelBubble({row, col}, bubble);
            else
                DestroyLevelBubble({row, col});
        }
    }
}

// Views.

ToolsBubbleView& BubbleToolsControllerBase::CreateNewBubbleView(const BubblePtr& bubble, SceneObject& parent)
{
    if (bubbleViewPool.empty())
        bubbleViewPool.emplace_back(*bubbleTemplate->Instantiate<ToolsBubbleView>(&parent));
    ToolsBubbleView& view = *bubbleViewPool.back();
    bubbleViewPool.pop_back();
    // The parent comes before the position below: that one is in world space, and a later change
    // of parent that keeps the local pose would move the view.
    if (view.Object().Parent() != &parent)
        view.Object().SetParent(&parent, SceneObject::Pose::KeepLocal);

    view.Object().SetActive(true);
    view.model = bubble;
    // A view from the pool may still have the offset and size of its last use.
    view.spriteRenderer->GetTransform().SetLocalPosition({});
    view.spriteRenderer->GetTransform().SetLocalScale(1);
    view.GetTransform().SetPosition(GetPositionForGridCoordinates(bubble->position));
    view.GetTransform().SetLocalScale(BUBBLE_DIAMETER());
    UpdateBubbleViewImage(view);
    return view;
}

void BubbleToolsControllerBase::UpdateBubbleViewImage(ToolsBubbleView& view) const
{
    view.spriteRenderer->sprite = definitions->GetBaseTextureForBubble(*view.model);
    view.overlayRenderer->sprite = definitions->GetTextureForBubbleEffector(*view.model);
    view.overlayRenderer->Object().SetActive(!view.model->effectors.empty());
}

void BubbleToolsControllerBase::DestroyBubbleView(const Ref<ToolsBubbleView>& view)
{
    if (!view)
        return;
    // Hand over a view only once. Twice in the pool, it would be given to two bubbles.
    view->Object().SetActive(false);
    bubbleViewPool.push_back(view);
}

ToolsBubbleView* BubbleToolsControllerBase::GetBubbleViewSafe(RowCol cell) const
{
    const auto found = bubbles.find(cell);
    return found != bubbles.end() ? found->second.Get() : nullptr;
}

ToolsBubbleView* BubbleToolsControllerBase::GetBubbleViewAtPosition(Vector3 world) const
{
    for (const auto& [cell, view] : bubbles) {
        // Depth doesn't count. Neighbouring centres are one diameter apart, so the circles only
        // touch and a point lies in one at most; the gaps between them give null.
        const Vector3 offset = view->GetTransform().Position() - world;
        if (std::hypot(offset.x, offset.y) < BUBBLE_RADIUS())
            return view.Get();
    }
    return nullptr;
}

void BubbleToolsControllerBase::ForEachBubbleView(const std::function<void(ToolsBubbleView&)>& action) const
{
    for (const auto& [cell, view] : bubbles)
        action(*view);
}

// Places.

Vector3 BubbleToolsControllerBase::GetPositionForGridCoordinates(RowCol cell) const
{
    // Odd rows are shifted by half a bubble. With the default sizes, row 34, column 0 lies at
    // (0.5, 0.5), and row 33, column 2 at (3, 1.37).
    const float shift = cell.row % 2 == 1 ? BUBBLE_RADIUS() : 0;
    return {BUBBLE_DIAMETER() * static_cast<float>(cell.col) + BUBBLE_RADIUS() + shift,
            VERT_ROW_OFFSET() * static_cast<float>(NUM_ROWS() - 1 - cell.row) + BUBBLE_RADIUS(), 0};
}

Vector2 BubbleToolsControllerBase::ConvertWorldPosToBubbleSpace(Vector3 world) const
{
    const Vector3 origin = GetPositionForGridCoordinates(RowCol::zero);
    // The unit is a diameter and the origin is the centre of row 0, column 0. Rows are closer than
    // one unit: the centre of row 1, column 0 is at (0.5, 0.87), so y isn't a row number.
    return Vector2{world.x - origin.x, origin.y - world.y} / BUBBLE_DIAMETER();
}

Vector3 BubbleToolsControllerBase::ConvertBubbleSpaceToWorldPos(Vector2 point) const
{
    const Vector3 origin = GetPositionForGridCoordinates(RowCol::zero);
    return {origin.x + point.x * BUBBLE_DIAMETER(), origin.y - point.y * BUBBLE_DIAMETER(), 0};
}

float BubbleToolsControllerBase::ExpoInOut(float t)
{
    // The last value from AnimationController lies above 1; 1.02 gives exactly 1 here, so an
    // animation ends at its goal.
    return t >= 1 ? 1 : TweenEasings::ExpoInOut(t);
}

void BubbleToolsControllerBase::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, window, bubbleContainer, bubbleTemplate);
}

} // namespace vorpex
