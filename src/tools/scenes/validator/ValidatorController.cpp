// The scene's start and frames, the test's three views, and painting.
#include "tools/scenes/validator/ValidatorController.h"

#include "platform/device/Input.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/DropDown.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/Slider.h"
#include "tools/scenes/painting/BubblePalette.h"
#include "tools/scenes/painting/EffectorPainting.h"
#include "tools/scenes/validator/ValidatorShotView.h"
#include "tools/scenes/widgets/ControlTint.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

VORPEX_COMPONENT(ValidatorController);

static constexpr Color VALIDATOR_STATE_BACKGROUNDS[] = {
    {0.356863f, 0.074510f, 0.356863f, 1}, // Before
    {0.074510f, 0.094118f, 0.356863f, 1}, // Expected
    {0.027451f, 0.247059f, 0.094118f, 1}, // Actual
};

void ValidatorController::Describe(FieldVisitor& fields)
{
    BoardPaintingTool::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, palette, shotView, bulletBubblesContainer, paletteButtonTemplate);
    VORPEX_REQUIRED_FIELDS(fields, angleSlider, angleFineSlider, angleAdjustValueText);
    VORPEX_REQUIRED_FIELDS(fields, selectBeforeStateButton, selectExpectedStateButton,
                           selectActualStateButton);
    VORPEX_REQUIRED_FIELDS(fields, copyBeforeToAfterButton, copyResultToAfterButton, clearCurrStateButton,
                           clearAllButton);
    VORPEX_REQUIRED_FIELDS(fields, checkValidityButton, checkAllValidityButton, saveButton, loadLevelButton,
                           playInGameButton);
    VORPEX_REQUIRED_FIELDS(fields, fileDropDown, filenameInputField, commentsInputField);
    VORPEX_REQUIRED_FIELDS(fields, topAvailSpaceBackgroundImage, testStateBackgroundImage, testStateText,
                           testStatePassingIcon, testStateFailingIcon);
}

void ValidatorController::OnCreated()
{
    BoardPaintingTool::OnCreated();
    instance = *this;
    ConnectButtons();
    ConnectShotControls();
    ConnectFileControls();
    SetupPlacementGrid(90);
}

void ValidatorController::ConnectButtons()
{
    using enum ValidatorState;
    selectBeforeStateButton->onClick += {*this, [this] { SwitchToValidatorState(Before); }};
    selectExpectedStateButton->onClick += {*this, [this] { SwitchToValidatorState(Expected); }};
    selectActualStateButton->onClick += {*this, [this] { SwitchToValidatorState(Actual); }};
    copyBeforeToAfterButton->onClick +=
        {*this, [this] { SetExpectedBoard(GetBoardForValidatorState(Before)); }};
    copyResultToAfterButton->onClick +=
        {*this, [this] { SetExpectedBoard(GetBoardForValidatorState(Actual)); }};
    clearCurrStateButton->onClick += Bind<&ValidatorController::ClearCurrState>(*this);
    clearAllButton->onClick += {*this, [this] { ReplaceTest({}); }};
}

void ValidatorController::DoFirstUpdate()
{
    UpdateFileDropDownItems();
    const auto numTests = std::ssize(fileDropDown->Options());
    const int lastTest = lastTestIndexLoaded >= 0 && lastTestIndexLoaded < numTests ? lastTestIndexLoaded : 0;
    SetTest({}, {});
    if (!ShowLastWork() && numTests > 0)
        LoadTest(lastTest);
    SwitchToValidatorState(ValidatorState::Before);
}

void ValidatorController::OnFrame(float seconds)
{
    BoardPaintingTool::OnFrame(seconds);
    HandleKeys();
}

void ValidatorController::HandleKeys()
{
    if (window->WasHotKeyPressed("Down"))
        fileDropDown->SetValue(fileDropDown->Value() + 1);
    if (window->WasHotKeyPressed("Up"))
        fileDropDown->SetValue(fileDropDown->Value() - 1);
    if (window->WasHotKeyPressed("Right"))
        CycleValidatorState(true);
    if (window->WasHotKeyPressed("Left"))
        CycleValidatorState(false);
    if (window->WasHotKeyPressed("Tab"))
        CycleValidatorState(!Input::IsDown("Left Shift"));
    if (window->WasHotKeyPressed("R"))
        CheckValidity();
    if (window->WasHotKeyPressed("A"))
        CheckAllValidity();
    if (window->WasHotKeyPressed("U"))
        Undo();
}

// The test and its three views.

void ValidatorController::SwitchToValidatorState(ValidatorState argState)
{
    EndStroke();
    SaveBoardToValidatorObject();
    currValidatorState = argState;
    LoadBoardFromValidatorObject();

    const auto tint = [argState](Button& button, ValidatorState state) {
        SetRestingTint(button, state == argState ? Color::White() : Color{0.4f, 0.4f, 0.4f, 1});
    };
    tint(*selectBeforeStateButton, ValidatorState::Before);
    tint(*selectExpectedStateButton, ValidatorState::Expected);
    tint(*selectActualStateButton, ValidatorState::Actual);
    topAvailSpaceBackgroundImage->color = VALIDATOR_STATE_BACKGROUNDS[static_cast<int>(argState)];
    angleSlider->SetInteractable(argState == ValidatorState::Before);
    angleFineSlider->SetInteractable(argState == ValidatorState::Before);
    clearCurrStateButton->SetInteractable(argState != ValidatorState::Actual);
}

void ValidatorController::CycleValidatorState(bool forward)
{
    constexpr int NUM_STATES = 3;
    const int step = forward ? 1 : NUM_STATES - 1;
    SwitchToValidatorState(ValidatorState((static_cast<int>(currValidatorState) + step) % NUM_STATES));
}

BubbleBoard ValidatorController::GetBoardForValidatorState(ValidatorState state) const
{
    if (state == ValidatorState::Actual)
        return logicValidator.GenerateResultFromBoardBefore();
    return (state == ValidatorState::Before ? logicValidator.boardBefore : logicValidator.boardAfter).Clone();
}

void ValidatorController::SaveBoardToValidatorObject()
{
    if (currValidatorState == ValidatorState::Before)
        logicValidator.boardBefore = gameBoard.Clone();
    else if (currValidatorState == ValidatorState::Expected)
        logicValidator.boardAfter = gameBoard.Clone();
}

void ValidatorController::LoadBoardFromValidatorObject()
{
    gameBoard = GetBoardForValidatorState(currValidatorState);
    ResyncLevelViewsWithGameBoard();
    shotView->PlaceShooter(0);
    ShowShot();
    UpdateTestStateVisuals();
}

void ValidatorController::SetTest(BoardLogicValidator test, std::string_view name)
{
    logicValidator = std::move(test);
    SetName(name);
    commentsInputField->SetTextSilently(logicValidator.comments);
    TakeShotFromTest();
    LoadBoardFromValidatorObject();
}

void ValidatorController::SetName(std::string_view name)
{
    const std::vector<std::string>& stored = fileDropDown->Options();
    const auto found = std::ranges::find(stored, name);
    lastTestIndexLoaded = found == stored.end() ? -1 : static_cast<int>(found - stored.begin());
    fileDropDown->SetValueSilently(lastTestIndexLoaded);
    filenameInputField->SetText(name);
}

void ValidatorController::SetExpectedBoard(BubbleBoard board)
{
    logicValidator.boardAfter = std::move(board);
    if (currValidatorState == ValidatorState::Expected)
        LoadBoardFromValidatorObject();
    else
        UpdateTestStateVisuals();
    AddNewHistoryState();
}

void ValidatorController::ClearCurrState()
{
    ResetLevel();
    OnBoardEdited();
    shotView->PlaceShooter(0);
}

void ValidatorController::UpdateTestStateVisuals()
{
    constexpr Color PASSING{0.1762f, 0.753f, 0.2189f, 0.85f};
    constexpr Color FAILING{0.9528f, 0.364f, 0.3715f, 0.85f};
    constexpr Color BLANK{0.5f, 0.5f, 0.5f, 1};

    const bool isBlank =
        logicValidator.boardBefore.GetNumBubbles() + logicValidator.boardAfter.GetNumBubbles() == 0;
    const bool passes = !isBlank && logicValidator.Validate();
    testStateText->SetText(isBlank ? "" : passes ? "Test is Passing" : "Test is Failing");
    testStateBackgroundImage->color = isBlank ? BLANK : passes ? PASSING : FAILING;
    testStatePassingIcon->SetActive(passes);
    testStateFailingIcon->SetActive(!isBlank && !passes);
}

// Painting.

void ValidatorController::OnStrokeHeld(const BoardPointer& pointer)
{
    if (currValidatorState == ValidatorState::Actual)
        return;
    if (pointer.isRightButtonHeld)
        DestroyLevelBubble(pointer.cell);
    else if (StrokeEnters(pointer.cell))
        PaintCell(pointer.cell);
}

void ValidatorController::PaintCell(RowCol pos)
{
    BubblePtr bubble = palette->NewSelectedBubble(pos);
    if (!bubble) {
        // An effector needs a basic bubble below it.
        bubble = gameBoard.GetBubbleAt(pos);
        if (!bubble || !bubble->IsBasicBubble())
            bubble = std::make_shared<BubbleBasic>(pos, palette->CurrentColorIndex());
        const BubbleType effectorType = palette->Selected().bubbleType;
        if (const BubbleEffectorPtr present = bubble->GetEffector(effectorType))
            CycleEffector(*present);
        else
            PaintEffector(*bubble, effectorType);
    }
    PutLevelBubble(pos, bubble);
}

void ValidatorController::OnBoardEdited()
{
    // The rules decide ties by the order of the bubbles. This puts them row by row, as the test's file will.
    ResyncLevelViewsWithGameBoard();
    SaveBoardToValidatorObject();
    shotView->PlaceShooter(0.25f);
    ShowShot();
    UpdateTestStateVisuals();
    AddNewHistoryState();
}

} // namespace vorpex
