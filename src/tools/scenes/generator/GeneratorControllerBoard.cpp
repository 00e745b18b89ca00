// Making the level, judging it, and showing it.
#include "tools/scenes/generator/GeneratorController.h"

#include "engine/solver/BubbleBoardAnalysis.h"
#include "platform/base/ErrorCollector.h"
#include "platform/draw/Camera.h"
#include "platform/ui/TextLabel.h"
#include "tools/analysis/BubbleBoardQuickAnalyzer.h"
#include "tools/files/DesignFiles.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/generator/LevelGeneration.h"
#include "tools/scenes/common/AnimationController.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/generator/GeneratorConfigPopup.h"
#include "tools/scenes/generator/phases/GeneratorPhaseListView.h"
#include "tools/scenes/widgets/AnalysisPanel.h"
#include "tools/scenes/widgets/ToolColors.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <cmath>

namespace vorpex
{

// Passed on to the camera move after a made level; a load through LoadSerializedData takes a full
// second instead.
static constexpr float SECONDS_TO_FRAME_CHANGE = 0.1f;
static constexpr float SECONDS_TO_FRAME_PREVIEW = 0.01f;

// The list is extended before the phase runs, so it already holds the phase when RunOnBoard ends
// by recording the result.
void GeneratorController::RunSinglePhase(const PhasePtr& phase)
{
    phaseListView->GetCurrPhaseList().push_back(phase);
    phaseListView->UpdatePhaseList(ScrollToEnd::Yes);
    if (!phaseListView->IsSelecting())
        RunOnBoard(*phase);
}

void GeneratorController::RunOnBoard(const Phase& phase)
{
    RunPhases([&] { phase.ExecuteOnBoard(gameBoard); });
    TakeMadeLevel(false);
}

void GeneratorController::TakeMadeLevel(bool isAnother)
{
    // Read before the reset below and used again at the end, where an empty result begins a new
    // level.
    const bool isEmpty = gameBoard.GetNumBubbles() == 0;
    // An empty board alone isn't enough: while levels wait on the stack, the settings stay with
    // the board.
    if (isEmpty && GeneratorPhases::levelStack().empty()) {
        // Nothing is left, so the settings go too, such as stars and instruction popup.
        BubbleBoard empty(NUM_COLS(), SHOOTER_TO_BOTTOM_ROW_DIST());
        // The used segments are the one thing that outlives the reset, so they move into the new
        // board before it replaces the old one.
        std::swap(empty.generatorSegmentsUsed, gameBoard.generatorSegmentsUsed);
        gameBoard = std::move(empty);
    }
    // The negative count is the mark that UpdateAnalysisThreadWaiting and FinishAnalysis test for,
    // and it has to be set before ShowChangedBoard starts the analysis.
    gameBoard.totalBulletsAllowed = -1; // until the analysis has counted them
    ShowChangedBoard(SECONDS_TO_FRAME_CHANGE);
    if (isAnother || isEmpty) // which doesn't replace this one's file unasked
        BeginLevel(WorkFile::Unseen(currFilePathLoaded().path));
    else
        AddNewHistoryState();
}

void GeneratorController::ReRandomizeLevelWithCurrPhases()
{
    if (phaseListView->IsSelecting())
        return;
    // Emptying the board would leave the old level's shots, stars and instruction popup.
    gameBoard = BubbleBoard(NUM_COLS(), SHOOTER_TO_BOTTOM_ROW_DIST());
    RunPhases([this] { LevelGeneration::RegenerateBoard(gameBoard, parameters.phasesList, SourceName()); });
    // With CurrLevel() at 5 and levelOfPhases at 3, the level shown isn't the one that the list
    // made last, so the result counts as another level. With both at 5 it is the same level made
    // again, and a result with bubbles only adds a history state.
    TakeMadeLevel(CurrLevel() != levelOfPhases);
    // Asked for again, since TakeMadeLevel may have begun a new level in between.
    levelOfPhases = CurrLevel();
}

// A phase can't be taken back from the board, so the shorter list is run again from an empty one.
// While phases are being selected only the list changes, because the run returns at once.
void GeneratorController::OnRemoveLastPhaseButtonClicked()
{
    if (PhaseList& phases = phaseListView->GetCurrPhaseList(); !phases.empty()) {
        phases.pop_back();
        phaseListView->UpdatePhaseList(ScrollToEnd::Yes);
    }
    ReRandomizeLevelWithCurrPhases();
}

// Takes the same route as any other work, with the three entries that Work writes and ShowWork
// reads. The empty stack has to be given: without that entry ShowWork would leave the old levels
// on it.
void GeneratorController::ClearAll()
{
    GeneratorParams empty = parameters;
    empty.phasesList.clear();
    ReplaceWork(JsonObject{{"level", SaveDataToJson(BubbleBoard(NUM_COLS(), SHOOTER_TO_BOTTOM_ROW_DIST()))},
                           {"phases", SaveDataToJson(empty)},
                           {"stack", JsonArray()}});
}

// Levels are pushed in the order of the array, which is the order in which Work wrote them. One
// that can't be read is left out and the others still follow; the message comes once, after the
// loop.
void GeneratorController::RebuildStackOnly(const Json& stack)
{
    GeneratorPhases::Clear();
    if (!stack.AsArray())
        return;
    std::string problem;
    for (const Json& level : *stack.AsArray())
        if (auto board = DesignFiles::ReadLevelText(level.TextOr(""), "A level on the stack", problem))
            GeneratorPhases::levelStack().push_back(std::move(*board));
    if (!problem.empty())
        window->ShowProblem(problem);
}

void GeneratorController::RunPhases(const std::function<void()>& run)
{
    // Has to exist before the phases run in order to gather what they report. Only the first
    // complaint is shown.
    const ErrorCollector complaints;
    run();
    if (!complaints.errors.empty())
        window->ShowProblem(complaints.errors.front());
}

void GeneratorController::ShowChangedBoard(float animDuration)
{
    // An open preview is closed first, because it hides the board's own views. The short camera
    // move that this starts is overtaken by the one below.
    OnStackButtonMouseExit();
    ResyncLevelViewsWithGameBoard();
    ResyncCameraPositionAndScale(gameBoard, animDuration);
    UpdateCurrAnalysis();
}

// Analysis.

void GeneratorController::UpdateCurrAnalysis()
{
    gameBoard.cachedAnalysis = nullptr; // or a save would keep that of the board before
    // The full result comes later, through UpdateAnalysisThreadWaiting; the quick verdict below is
    // there at once.
    analysisPanel->Start(gameBoard);
    UpdateQuickAnalysis();
}

void GeneratorController::UpdateQuickAnalysis()
{
    // The check has to come before the text, which asks for the reason of the last rejection.
    const bool passes = BubbleBoardQuickAnalyzer::DoesLevelPass(gameBoard, configPopup->GetExportParams());
    currQuickAnalysisText->SetText(passes ? "Quick Analysis: Accepted"
                                          : "Quick Analysis: Rejected\nReason: " +
                                                BubbleBoardQuickAnalyzer::lastRejectionReason());
    currQuickAnalysisText->color = passes ? ToolColors::SUCCESS : ToolColors::WARNING;
}

void GeneratorController::UpdateAnalysisThreadWaiting()
{
    // Without a result nothing changes. A level that came with a count, say 30 shots, keeps it;
    // only a negative count is replaced by that of the analysis.
    if (const auto result = analysisPanel->Poll()) {
        if (gameBoard.totalBulletsAllowed < 0)
            result->analysis->SetShotCountOf(gameBoard);
        gameBoard.cachedAnalysis = result->analysis;
        UpdateHistory();
    }
}

// Only an open shot count makes the panel finish its work. Otherwise a result is taken if there is
// one, and the board goes on without it if not.
void GeneratorController::FinishAnalysis()
{
    if (gameBoard.totalBulletsAllowed < 0)
        analysisPanel->Finish();
    UpdateAnalysisThreadWaiting();
}

// The camera.

void GeneratorController::ResyncCameraPositionAndScale(const BubbleBoard& shown, float animDuration)
{
    // 32 rows fit; for every 19 more the camera rises by 8 and sees 8.15 further up and down.
    const float overflow = static_cast<float>(std::max(shown.bubbleGrid.GetLowestRow(), 32) - 32) / 19;
    // Starts are taken from where things stand now, so a move that interrupts another goes on from
    // there without a jump.
    const Vector3 shooterStart = shooter->Position();
    const Vector3 shooterEnd = ConvertBubbleSpaceToWorldPos(shown.GetBubbleSpaceShooterOrigin());
    const Vector3 cameraStart = mainCamera->GetTransform().Position();
    // With the lowest row at 51 the overflow is (51 - 32) / 19 = 1: the camera ends 8 higher above
    // the shooter than its usual distance, and the size becomes 17.5 + 8.15 = 25.65. With the
    // lowest row at 20 the overflow is 0 and the size 17.5.
    const float cameraEndY = shooterEnd.y + startVertDistanceBetweenShooterAndCamera + 8 * overflow;
    const float sizeStart = mainCamera->size;
    const float sizeEnd = 17.5f + 8.15f * overflow;

    // Starts and ends are captured by value, because steps may run after this call has returned.
    // Each move keeps its own number, and an older one that finds a higher count does nothing, so
    // two moves never pull the camera to different places.
    const auto step = [=, this, move = ++numCameraMoves](float progress) {
        if (move != numCameraMoves)
            return;
        const float t = ExpoInOut(progress);
        shooter->SetPosition(
            {std::lerp(shooterStart.x, shooterEnd.x, t), std::lerp(shooterStart.y, shooterEnd.y, t), 0});
        mainCamera->GetTransform().SetPosition(
            {cameraStart.x, std::lerp(cameraStart.y, cameraEndY, t), cameraStart.z});
        mainCamera->size = std::lerp(sizeStart, sizeEnd, t);
    };
    AnimationController::Animate(animDuration, 0, {*this, step});
}

// The level stack.

void GeneratorController::OnStackButtonMouseEnter(std::size_t index)
{
    // Ends the preview of another button first, so that its views don't pile up with the new ones.
    // This also happens for an index without a level.
    OnStackButtonMouseExit();
    if (index >= GeneratorPhases::levelStack().size())
        return;
    const BubbleBoard& entry = GeneratorPhases::levelStack()[index];
    bubbleContainer->SetActive(false);
    entry.ForEachBubble([this](const BubblePtr& bubble) {
        stackPreviewViews.emplace_back(CreateNewBubbleView(bubble, *stackPreviewContainer));
    });
    ResyncCameraPositionAndScale(entry, SECONDS_TO_FRAME_PREVIEW);
}

void GeneratorController::OnStackButtonMouseExit()
{
    // The hidden container is the sign that a preview is open. With none open this does nothing,
    // so other methods can call it at any time.
    if (bubbleContainer->IsSwitchedOn())
        return;
    for (const Ref<ToolsBubbleView>& view : std::exchange(stackPreviewViews, {}))
        DestroyBubbleView(view);
    bubbleContainer->SetActive(true);
    ResyncCameraPositionAndScale(gameBoard, SECONDS_TO_FRAME_PREVIEW);
}

// With 3 levels the first three buttons show and the text is "Top". With more levels than buttons
// all of them show, and the dots stand for the levels that have none.
void GeneratorController::UpdateStackButtons()
{
    const std::size_t size = GeneratorPhases::levelStack().size();
    for (std::size_t index = 0; index < stackPreviewButtons.size(); ++index)
        stackPreviewButtons[index]->SetActive(index < size);
    stackPreviewTopText->SetText(size > stackPreviewButtons.size() ? "....." : size > 0 ? "Top" : "Empty");
}

} // namespace vorpex
