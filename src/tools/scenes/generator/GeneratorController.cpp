// The scene's start, its frames, and its buttons.
#include "tools/scenes/generator/GeneratorController.h"

#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/generator/GeneratorConfigPopup.h"
#include "tools/scenes/generator/GeneratorParameterPanel.h"
#include "tools/scenes/generator/GeneratorSelectFromListPopup.h"
#include "tools/scenes/generator/phases/GeneratorPhaseListView.h"
#include "tools/scenes/widgets/AnalysisPanel.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

// Ties the class to its scene component. Its frames poll for pending files and analysis results
// and refresh the buttons from the current state.
VORPEX_COMPONENT(GeneratorController);

void GeneratorController::Describe(FieldVisitor& fields)
{
    // The base class lists its own fields first; those below are used without null checks.
    BubbleToolsControllerBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, shooter, mainCamera, stackPreviewContainer, stackPreviewButtons,
                           stackPreviewTopText);
    VORPEX_REQUIRED_FIELDS(fields, analysisPanel, currQuickAnalysisText, parameterPanel, phaseListView,
                           configPopup, selectFromListPopup, tryOutBar, showTooltipsToggle, phaseGroupColors);
    VORPEX_REQUIRED_FIELDS(fields, editLevelButton, generateButton, clearAllButton, removeLastPhaseButton,
                           randomizeButton, undoButton);
    VORPEX_REQUIRED_FIELDS(fields, fileNameText, fileMenuTransform, fileMenuButton, menuInputCatcher,
                           saveButtons, saveAsButtons, saveToSegmentCatalogButton, loadButton,
                           loadFromSegmentCatalogButton);
}

void GeneratorController::OnCreated()
{
    // Both references are set before the base class and the phases are set up, so that code run
    // from there can already find its scene.
    instance = *this;
    GeneratorState::Current().scene = *this;
    BubbleToolsControllerBase::OnCreated();
    GeneratorPhases::SetupAllPhases(true);
    // Measured once, from the positions the scene starts with: a camera at height 10 and a shooter
    // at 2 give 8.
    startVertDistanceBetweenShooterAndCamera =
        mainCamera->GetTransform().Position().y - shooter->Position().y;
    // The export ranges are restored before the generator's own data, so anything that reads them
    // from here on gets the stored values and not empty fields.
    configPopup->LoadData();
    LoadGeneratorParamsData();
    ConnectButtons();
    ConnectFileButtons();
}

void GeneratorController::ConnectButtons()
{
    // Only opens the dialog; the run starts from the dialog's own button.
    generateButton->onClick += Bind<&GeneratorConfigPopup::Show>(*configPopup);
    clearAllButton->onClick += Bind<&GeneratorController::ClearAll>(*this);
    removeLastPhaseButton->onClick += Bind<&GeneratorController::OnRemoveLastPhaseButtonClicked>(*this);
    randomizeButton->onClick += Bind<&GeneratorController::ReRandomizeLevelWithCurrPhases>(*this);
    undoButton->onClick += Bind<&GeneratorController::Undo>(*this);
    tryOutBar->Connect(*this, gameBoard);
    configPopup->onClosed += Bind<&GeneratorController::UpdateQuickAnalysis>(*this); // the ranges may be new

    // The index is captured by value for each button. Leaving needs no index, as its handler takes
    // none.
    for (std::size_t index = 0; index < stackPreviewButtons.size(); ++index) {
        auto& trigger = stackPreviewButtons[index]->GetOrAddComponent<PointerTrigger>();
        trigger.On(PointerEventKind::Enter) +=
            {*this, [this, index](const PointerEvent&) { OnStackButtonMouseEnter(index); }};
        trigger.On(PointerEventKind::Exit) +=
            {*this, [this](const PointerEvent&) { OnStackButtonMouseExit(); }};
    }
}

// The panel and the phase list are filled here, from what OnCreated has loaded, and the board is
// shown last.
void GeneratorController::DoFirstUpdate()
{
    parameterPanel->ResyncUIWithParameters();
    phaseListView->UpdatePhaseList(ScrollToEnd::Yes);
    ShowChangedBoard(0);
}

void GeneratorController::OnFrame(float seconds)
{
    BubbleToolsControllerBase::OnFrame(seconds);
    // The exchange stands first so that the flag is cleared even while a dialog is open. In the
    // other order, the skipped frame would be put off until the dialog closes. Keys are thus
    // ignored for one frame after a save.
    if (!std::exchange(firstFrameAfterSave, false) && !AnyPopupsShowing())
        HandleKeys();
    LoadPendingFileIfAvailable();
    // With no bubbles and no phases there is nothing to build on, so levelOfPhases follows the
    // current level frame by frame until one of the two appears.
    if (gameBoard.GetNumBubbles() == 0 && GeneratorPhases::levelStack().empty())
        levelOfPhases = CurrLevel();
    UpdateAnalysisThreadWaiting();
    UpdateStackButtons();
    // Button states are worked out anew in each frame, so no other method has to remember to
    // update them.
    undoButton->SetInteractable(CanUndo());
    fileNameText->SetText(currFilePathLoaded().path.filename().string());
    // Saving without a question needs a known path; the buttons for saving under a new name aren't
    // restricted here.
    for (const Ref<Button>& button : saveButtons)
        button->SetInteractable(!currFilePathLoaded().path.empty());
}

// Called only when no dialog is shown, so a letter typed into a dialog's field can't clear the
// level.
void GeneratorController::HandleKeys()
{
    if (window->WasHotKeyPressed("C"))
        ClearAll();
    if (window->WasHotKeyPressed("R"))
        ReRandomizeLevelWithCurrPhases();
    if (window->WasHotKeyPressed("U"))
        OnRemoveLastPhaseButtonClicked();
    // Both keys are read before the focus is dropped, as that has to happen once and ahead of
    // either save.
    const bool saves = Input::WentUp("F5");
    const bool savesAs = Input::WentUp("F6");
    if (saves || savesAs)
        EventSystem::Current()->Select(nullptr); // a field's text is taken over when it loses the focus
    if (saves)
        Save();
    // Not an else branch: if both keys go up in the same frame, the level is saved and the
    // question for a new name follows.
    if (savesAs)
        OnSaveLevelAsButtonClicked(DesignFolder::Levels);
}

// Every dialog of the window counts, not just the popups this class holds.
bool GeneratorController::AnyPopupsShowing() const
{
    return window->IsDialogShown();
}

// What phases ask of their scene.

Color GeneratorController::GetPhaseGroupColor(int bgColorIndex) const
{
    // Wraps around when there are more groups than colors: with 5 colors, index 7 takes color 2.
    // The list must have at least one color, or the remainder divides by zero.
    return phaseGroupColors[static_cast<std::size_t>(bgColorIndex) % phaseGroupColors.size()];
}

// Differs from OnApplySegmentOnlyClicked in its title and in the flag that selects which file
// names are offered. The callback is moved into the popup, which reports the choice later.
void GeneratorController::OnApplySegmentPhaseClicked(NamePicked onSegmentPicked)
{
    selectFromListPopup->Show("Apply Segment Phases",
                              "Choose a segment:", GeneratorPhases::GetAllSegmentCatalogueFilenames(false),
                              std::move(onSegmentPicked));
}

void GeneratorController::OnApplySegmentOnlyClicked(NamePicked onSegmentPicked)
{
    selectFromListPopup->Show("Apply Segment Only",
                              "Choose a segment:", GeneratorPhases::GetAllSegmentCatalogueFilenames(true),
                              std::move(onSegmentPicked));
}

void GeneratorController::OnSpecialsObstaclesPlacementClicked(NamePicked onPlacementPicked)
{
    selectFromListPopup->Show("Specials/Obstacles Placement", "Choose a placement definition:",
                              GeneratorPhases::GetAllPlacementDefinitionFilenames(),
                              std::move(onPlacementPicked));
}

// Uses the phase list's own selection view rather than the name popup, because the answer is a set
// of phases and not one name.
void GeneratorController::OnPickRandomPhaseClicked(PhasesSelected onPhasesSelected)
{
    phaseListView->DisplayPhaseSelection("Select Random Phases", std::move(onPhasesSelected));
}

} // namespace vorpex
