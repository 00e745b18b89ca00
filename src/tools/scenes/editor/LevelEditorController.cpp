// The scene's start and frames, the starting bullets, and the analysis.
#include "tools/scenes/editor/LevelEditorController.h"

#include "engine/bubbles/BulletBubble.h"
#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/painting/BubblePalette.h"
#include "tools/scenes/painting/PaletteButton.h"
#include "tools/scenes/widgets/AnalysisPanel.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

// Ties the class to its scene component. Buttons are wired once in OnCreated; after that, handlers
// change gameBoard and the Resync methods redraw from it.
VORPEX_COMPONENT(LevelEditorController);

void LevelEditorController::OnCreated()
{
    BoardPaintingTool::OnCreated();
    // One editor is reachable through the static reference at a time; a newly created one takes
    // the place of the last.
    instance = *this;
    ConnectButtons();
    SetupPlacementGrid(90);
}

void LevelEditorController::ConnectButtons()
{
    // The dialog answers later, so the load itself happens in the callback and not in this click.
    const auto askToLoad = [this] {
        window->fileDialog->AskToOpen("Load a level", DesignFolder::Levels,
                                      {*this, [this](const Path& file) { LoadFrom(file); }});
    };
    const auto openInGenerator = [this] {
        BubbleToolsUtil::OpenInGenerator(*this, generatorData, currFilePathLoaded());
    };
    loadButton->onClick += {*this, askToLoad};
    saveButton->onClick += Bind<&LevelEditorController::Save>(*this);
    saveAsButton->onClick += Bind<&LevelEditorController::SaveAs>(*this);
    clearButton->onClick += Bind<&LevelEditorController::Clear>(*this);
    openInGeneratorButton->onClick += {*this, openInGenerator};
    tryOutBar->Connect(*this, gameBoard);
    analyzeButton->onClick += {*this, [this] { UpdateCurrAnalysis(false); }};
    measureSolverTimeButton->onClick += {*this, [this] { UpdateCurrAnalysis(true); }};

    // The moves are named by the generator's phase keys. Clockwise goes with ROTATE_RIGHT and
    // counterclockwise with ROTATE_LEFT, which is easy to swap by mistake.
    ConnectMove(*shiftUpButton, GeneratorPhases::SHIFT_UP_PHASE_KEY);
    ConnectMove(*shiftDownButton, GeneratorPhases::SHIFT_DOWN_PHASE_KEY);
    ConnectMove(*shiftLeftButton, GeneratorPhases::SHIFT_LEFT_PHASE_KEY);
    ConnectMove(*shiftRightButton, GeneratorPhases::SHIFT_RIGHT_PHASE_KEY);
    ConnectMove(*rotateClockwiseButton, GeneratorPhases::ROTATE_RIGHT_PHASE_KEY);
    ConnectMove(*rotateCounterClockwiseButton, GeneratorPhases::ROTATE_LEFT_PHASE_KEY);

    removeLastBulletButton->onClick += Bind<&LevelEditorController::OnRemoveLastBulletButtonClicked>(*this);
    // One button for each color, from 0 up to NUM_COLORS - 1. The handler captures color by value,
    // because the loop variable is gone by the time of a click.
    for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color) {
        PaletteButton& button =
            *bulletButtonTemplate->Instantiate<PaletteButton>(paletteBulletsContainer.Get());
        button.SetPicture(definitions->GetTextureForBubbleColor(color));
        button.onClick += {*this, [this, color] { OnBulletButtonClicked(color); }};
    }
}

void LevelEditorController::DoFirstUpdate()
{
    BoardPaintingTool::DoFirstUpdate();
    // The list of bullets is drawn from gameBoard, not kept up to date by itself, so it needs this
    // first pass.
    ResyncBulletUIWithGameBoard();
}

void LevelEditorController::OnFrame(float seconds)
{
    BoardPaintingTool::OnFrame(seconds);
    // Comes before the labels, so that a level handed in by another tool shows its file name in
    // the same frame.
    LoadPendingLevelIfAvailable();

    brushSizeText->SetText(std::to_string(RoundToInt(brushSizeSlider->Value())));
    fileNameLabel->SetText(GetCurrFileNameLoaded());
    // Save needs a path to write to. Until the level has one, only Save As can be used.
    saveButton->SetInteractable(!currFilePathLoaded().path.empty());
    UpdateAnalysisThreadWaiting();
}

// Takes over the whole board and redraws bubbles and bullets from it. The panel is cleared because
// its numbers belong to the former board; ShowWork starts a new analysis right after this call.
void LevelEditorController::ShowBoard(BubbleBoard board)
{
    gameBoard = std::move(board);
    ResyncLevelViewsWithGameBoard();
    ResyncBulletUIWithGameBoard();
    analysisPanel->Clear();
}

void LevelEditorController::Clear()
{
    // The empty board keeps the present column count and shooter distance. It goes through text so
    // that clearing takes the same road as loading a level.
    LoadBoardFromStringData(SaveDataToJson(BubbleBoard(NUM_COLS(), SHOOTER_TO_BOTTOM_ROW_DIST())));
    analysisPanel->Clear();
}

// The starting bullets.

void LevelEditorController::OnBulletButtonClicked(int colorIndex)
{
    // New bullets go to the end, which is also where the remove button takes them from.
    gameBoard.startingBullets.push_back(std::make_shared<BulletBubbleBasic>(colorIndex));
    ResyncBulletUIWithGameBoard();
}

void LevelEditorController::OnRemoveLastBulletButtonClicked()
{
    // The button is disabled for an empty list, but pop_back on an empty vector is undefined, so
    // the check stays here too.
    if (!gameBoard.startingBullets.empty())
        gameBoard.startingBullets.pop_back();
    ResyncBulletUIWithGameBoard();
}

// Rebuilds the row from scratch after each change, so the widgets hold no state of their own that
// could drift from startingBullets.
void LevelEditorController::ResyncBulletUIWithGameBoard()
{
    bulletListContainer->DestroyChildren();
    for (const BulletBubblePtr& bullet : gameBoard.startingBullets) {
        PaletteButton& item = *bulletButtonTemplate->Instantiate<PaletteButton>(bulletListContainer.Get());
        item.SetPicture(definitions->GetTextureForBullet(*bullet));
        // The items come from the same template as the palette's buttons, but here they only show
        // a picture.
        item.SetInteractable(false);
        // Each new item goes before the earlier ones, so bullets 0, 1, 2 stand in the row as 2, 1,
        // 0.
        item.Object().SetSiblingIndex(0);
    }
    removeLastBulletButton->SetInteractable(!gameBoard.startingBullets.empty());
}

// The analysis.

void LevelEditorController::UpdateCurrAnalysis(bool forTimeMeasure)
{
    using enum AnalysisWorker::Purpose;
    // Only starts the work. The result is fetched by UpdateAnalysisThreadWaiting in a later frame.
    analysisPanel->Start(gameBoard, forTimeMeasure ? TimeMeasurement : Analysis);
}

// Called once a frame; an empty result means there is nothing to take over yet.
void LevelEditorController::UpdateAnalysisThreadWaiting()
{
    const std::optional<AnalysisWorker::Result> result = analysisPanel->Poll();
    if (!result)
        return;
    // Kept on the board, whichever of the two buttons started the run. OnBoardEdited drops it
    // again as soon as the bubbles change.
    gameBoard.cachedAnalysis = result->analysis;
    if (!result->timeMeasurement.empty())
        window->ShowStatus(result->timeMeasurement + " ms");
}

void LevelEditorController::OnBoardEdited()
{
    // The analysis is saved with the level, so it must be that of these bubbles.
    gameBoard.cachedAnalysis.reset();
    // A run still under way is for the old bubbles, and its result would land in cachedAnalysis
    // later. Starting again replaces it, always as a plain analysis, even if a time measurement
    // was waiting. With no run waiting, none is started.
    if (analysisPanel->IsWaiting())
        UpdateCurrAnalysis(false);
    // Comes after the reset, so that the recorded state doesn't carry an analysis of the former
    // bubbles.
    AddNewHistoryState();
}

void LevelEditorController::Describe(FieldVisitor& fields)
{
    // The members below are used throughout without null checks, so a new scene reference belongs
    // in one of these lists.
    BoardPaintingTool::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, palette, brushSizeSlider, brushSizeText, vertSymmetryToggle);
    VORPEX_REQUIRED_FIELDS(fields, shiftUpButton, shiftDownButton, shiftLeftButton, shiftRightButton,
                           rotateClockwiseButton, rotateCounterClockwiseButton);
    VORPEX_REQUIRED_FIELDS(fields, paletteBulletsContainer, bulletListContainer, bulletButtonTemplate,
                           removeLastBulletButton);
    VORPEX_REQUIRED_FIELDS(fields, analysisPanel, analyzeButton, measureSolverTimeButton);
    VORPEX_REQUIRED_FIELDS(fields, fileNameLabel, loadButton, saveButton, saveAsButton, clearButton,
                           openInGeneratorButton, tryOutBar);
}

} // namespace vorpex
