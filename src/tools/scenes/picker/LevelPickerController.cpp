// Going through the collection, and showing its levels.
#include "tools/scenes/picker/LevelPickerController.h"

#include "engine/solver/BubbleBoardAnalysis.h"
#include "game/data/BubbleLevelCollections.h"
#include "platform/base/Format.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/scenes/widgets/AnalysisPanel.h"
#include "tools/scenes/widgets/ControlTint.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

VORPEX_COMPONENT(LevelPickerController);

void LevelPickerController::Describe(FieldVisitor& fields)
{
    BubbleToolsControllerBase::Describe(fields);
    VORPEX_FIELDS(fields, cameraOrthographicSizeMin);
    VORPEX_REQUIRED_FIELDS(fields, mainLevelCamera, selectCandidateGroupButton, selectAcceptedGroupButton,
                           selectRejectedGroupButton);
    VORPEX_REQUIRED_FIELDS(fields, acceptButton, rejectButton, backButton, back25Button, skipButton,
                           skip25Button);
    VORPEX_REQUIRED_FIELDS(fields, fileNameText, currGroupLevelIndexText, levelsRemainingText,
                           levelsAcceptedText, levelsRejectedText);
    VORPEX_REQUIRED_FIELDS(fields, analysisPanel, analyzeButton, autoRunAnalysisToggle, tryOutBar);
    VORPEX_REQUIRED_FIELDS(fields, loadLevelCollectionButton, exportAcceptedLevelsButton, saveLevelButton,
                           replaceLevelButton, editLevelButton);
}

void LevelPickerController::OnCreated()
{
    instance = *this;
    BubbleToolsControllerBase::OnCreated();
    ConnectButtons();
    ConnectFileButtons();
}

void LevelPickerController::ConnectButtons()
{
    using enum LevelCollectionGroup;
    selectCandidateGroupButton->onClick += {*this, [this] { SwitchToLevelGroup(Candidates); }};
    selectAcceptedGroupButton->onClick += {*this, [this] { SwitchToLevelGroup(Accepted); }};
    selectRejectedGroupButton->onClick += {*this, [this] { SwitchToLevelGroup(Rejected); }};
    acceptButton->onClick += Bind<&LevelPickerController::OnAcceptButtonClicked>(*this);
    rejectButton->onClick += Bind<&LevelPickerController::OnRejectButtonClicked>(*this);
    for (const Ref<Button>& button : {acceptButton, rejectButton}) // the next level gets its own verdict
        button->onClick += Bind<&ToolWindow::EndDoubleClick>(*window);
    backButton->onClick += {*this, [this] { OnBackButtonClicked(1); }};
    back25Button->onClick += {*this, [this] { OnBackButtonClicked(25); }};
    skipButton->onClick += {*this, [this] { OnSkipButtonClicked(1); }};
    skip25Button->onClick += {*this, [this] { OnSkipButtonClicked(25); }};
    analyzeButton->onClick += Bind<&LevelPickerController::UpdateCurrAnalysis>(*this);
    tryOutBar->Connect(*this, gameBoard);
}

// LoadData must have run before this, because the remembered group and index decide which level is
// shown first.
void LevelPickerController::DoFirstUpdate()
{
    OpenRememberedCollection();
}

void LevelPickerController::OnFrame(float seconds)
{
    BubbleToolsControllerBase::OnFrame(seconds);
    // Keys come before the button states, so that a verdict given by key is reflected in the same
    // frame.
    HandleKeys();
    UpdateAnalysisThreadWaiting();

    fileNameText->SetText(currFilePathLoaded().path.stem().string());
    // ReplaceLevelFromFile reads the current entry without a range check, so its button needs a
    // shown level.
    for (const Ref<Button>& button : {analyzeButton, saveLevelButton, replaceLevelButton, editLevelButton})
        button->SetInteractable(isLevelShown);
    // A level can't move to the group it is in. MoveCurrLevelTo tests the same again, because the
    // keys call it without looking at the buttons.
    acceptButton->SetInteractable(isLevelShown && currLevelCollectionGroup != LevelCollectionGroup::Accepted);
    rejectButton->SetInteractable(isLevelShown && currLevelCollectionGroup != LevelCollectionGroup::Rejected);
    // The count is 0 without a collection, so the export, which dereferences it, can't be started
    // then.
    exportAcceptedLevelsButton->SetInteractable(GetNumLevelsIn(LevelCollectionGroup::Accepted) > 0);
}

void LevelPickerController::HandleKeys()
{
    for (const std::string& key : Input::PressedKeys()) {
        if (!window->WasHotKeyPressed(key))
            continue;
        // Tab goes round the groups: from Rejected, (2 + 1) % 3 gives 0, which is Candidates.
        if (key == "A" || key == "Up")
            OnAcceptButtonClicked();
        else if (key == "R" || key == "Down")
            OnRejectButtonClicked();
        else if (key == "B" || key == "Left")
            OnBackButtonClicked(1);
        else if (key == "S" || key == "Right")
            OnSkipButtonClicked(1);
        else if (key == "Tab")
            SwitchToLevelGroup(
                LevelCollectionGroup((static_cast<int>(currLevelCollectionGroup) + 1) % NUM_GROUPS));
    }
}

// The place in the collection.

std::vector<std::string>& LevelPickerController::GetLevelGroupList(LevelCollectionGroup group) const
{
    if (group == LevelCollectionGroup::Candidates)
        return levelCollection->candidateLevels;
    return group == LevelCollectionGroup::Accepted ? levelCollection->acceptedLevels
                                                   : levelCollection->rejectedLevels;
}

int LevelPickerController::GetNumLevelsIn(LevelCollectionGroup group) const
{
    return levelCollection ? static_cast<int>(GetLevelGroupList(group).size()) : 0;
}

void LevelPickerController::SwitchToLevelGroup(LevelCollectionGroup argGroup)
{
    // The level must be written back while the old group and index still point at its entry. Each
    // group has its own index, so returning to a group returns to its place.
    KeepCurrLevel();
    currLevelCollectionGroup = argGroup;
    LoadCurrLevel();

    const auto tint = [argGroup](Button& button, LevelCollectionGroup group) {
        SetRestingTint(button, group == argGroup ? Color::White() : Color{0.5f, 0.5f, 0.5f, 1});
    };
    tint(*selectCandidateGroupButton, LevelCollectionGroup::Candidates);
    tint(*selectAcceptedGroupButton, LevelCollectionGroup::Accepted);
    tint(*selectRejectedGroupButton, LevelCollectionGroup::Rejected);
    UpdateLevelCollectionInfoText();
}

void LevelPickerController::SwitchToFirstNonEmptyLevelGroup()
{
    using enum LevelCollectionGroup;
    for (const LevelCollectionGroup group : {Candidates, Accepted, Rejected})
        if (GetNumLevelsIn(group) > 0)
            return SwitchToLevelGroup(group);
    // All groups are empty; switching still refreshes the board, the tints and the counts.
    SwitchToLevelGroup(Candidates);
}

void LevelPickerController::IncrementCurrLevelIndex(int incrementAmount)
{
    if (GetNumLevelsIn(currLevelCollectionGroup) == 0)
        return;
    KeepCurrLevel();
    SetCurrLevelIndex(GetCurrLevelIndex() + incrementAmount);
    ClampCurrLevelIndex();
    LoadCurrLevel();
}

// Brings an index outside the group back to the far end, without counting through the overshoot.
// Among 30 levels, 10 + 25 = 35 leads to 0, and 10 - 25 = -15 leads to 29. An empty group gives 0.
void LevelPickerController::ClampCurrLevelIndex()
{
    const int count = GetNumLevelsIn(currLevelCollectionGroup);
    if (GetCurrLevelIndex() >= count)
        SetCurrLevelIndex(0);
    else if (GetCurrLevelIndex() < 0)
        SetCurrLevelIndex(std::max(count - 1, 0));
}

void LevelPickerController::MoveCurrLevelTo(LevelCollectionGroup group)
{
    if (!isLevelShown || group == currLevelCollectionGroup)
        return;
    // An analysis result that is ready, or needed for the shot count, must reach the board before
    // its text is taken.
    FinishAnalysis();
    // The live text moves, not the old entry, so the designer's changes go along.
    GetLevelGroupList(group).push_back(GetLiveLevelData());
    std::vector<std::string>& levels = GetLevelGroupList(currLevelCollectionGroup);
    // Removing the entry brings the next level to this index: after index 2 of 5, the level that
    // was at 3 is shown, and after the last one, the first. Until LoadCurrLevel runs, the board
    // doesn't match the current entry, so KeepCurrLevel must not be called in between.
    levels.erase(levels.begin() + GetCurrLevelIndex());
    ClampCurrLevelIndex();
    OnLevelCollectionModified();
    LoadCurrLevel();
}

void LevelPickerController::KeepCurrLevel()
{
    if (!isLevelShown)
        return;
    FinishAnalysis();
    std::string& entry = GetLevelGroupList(currLevelCollectionGroup)[GetCurrLevelIndex()];
    // Only a different text is stored, so going past unchanged levels doesn't write the file.
    if (std::string live = GetLiveLevelData(); live != entry) {
        entry = std::move(live);
        OnLevelCollectionModified();
    }
}

// What is shown.

void LevelPickerController::LoadCurrLevel()
{
    analysisPanel->Clear();
    UpdateCurrGroupLevelIndexText();
    // The board's content is thrown away here, so callers must have kept or moved the shown level
    // before.
    gameBoard.Reset();
    // The collection's levels were checked when it was loaded.
    const int index = GetCurrLevelIndex();
    // The range test comes first: without a collection the count is 0, and GetLevelGroupList isn't
    // reached.
    isLevelShown = index >= 0 && index < GetNumLevelsIn(currLevelCollectionGroup) &&
                   LoadDataFromJson(gameBoard, GetLevelGroupList(currLevelCollectionGroup)[index]);
    if (!isLevelShown)
        return ResetLevel();

    ResyncLevelViewsWithGameBoard();
    UpdateCameraSizeAndPosition();
    if (gameBoard.cachedAnalysis)
        UpdateAnalysisUI();
    else if (autoRunAnalysisToggle->IsOn())
        UpdateCurrAnalysis();
}

void LevelPickerController::UpdateCameraSizeAndPosition()
{
    // These are the centres of the top row and of a row three below the lowest, which leaves room
    // under the board. Half a bubble is added at each end. With a diameter of 1, a top at 10 and a
    // bottom at -6, halfHeight is 8.5 and the camera's y is -6 + 8.5 - 0.5 = 2, the middle; the
    // size is raised to the default minimum of 10.
    const float top = GetPositionForGridCoordinates({gameBoard.bubbleGrid.GetHighestRow(), 0}).y;
    const float bottom = GetPositionForGridCoordinates({gameBoard.bubbleGrid.GetLowestRow() + 3, 0}).y;
    const float halfHeight = (top - bottom + BUBBLE_DIAMETER()) / 2;
    mainLevelCamera->size = std::max(cameraOrthographicSizeMin, halfHeight);
    Vector3 position = mainLevelCamera->GetTransform().Position();
    position.y = bottom + halfHeight - BUBBLE_RADIUS();
    mainLevelCamera->GetTransform().SetPosition(position);
}

// This only starts the run; UpdateAnalysisThreadWaiting collects the result later.
void LevelPickerController::UpdateCurrAnalysis()
{
    analysisPanel->Start(gameBoard);
}

void LevelPickerController::UpdateAnalysisThreadWaiting()
{
    if (const std::optional<AnalysisWorker::Result> result = analysisPanel->Poll()) {
        gameBoard.cachedAnalysis = result->analysis;
        UpdateAnalysisUI();
    }
}

void LevelPickerController::FinishAnalysis()
{
    // A negative shot count means that the analysis still has to supply it, so the run is
    // completed first. Otherwise only a result that is ready is taken.
    if (gameBoard.totalBulletsAllowed < 0)
        analysisPanel->Finish();
    UpdateAnalysisThreadWaiting();
}

void LevelPickerController::UpdateAnalysisUI()
{
    analysisPanel->Show(*gameBoard.cachedAnalysis);
    // A count that is already set stays.
    if (gameBoard.totalBulletsAllowed < 0)
        gameBoard.cachedAnalysis->SetShotCountOf(gameBoard);
}

void LevelPickerController::UpdateCurrGroupLevelIndexText()
{
    const int count = GetNumLevelsIn(currLevelCollectionGroup);
    // Index 4 of 30 is shown as "5 of 30", and an empty group as "0 of 0".
    const int number = count > 0 ? GetCurrLevelIndex() + 1 : 0;
    currGroupLevelIndexText->SetText(levelCollection ? Format("{0} of {1}", number, count) : "0/0");
}

void LevelPickerController::UpdateLevelCollectionInfoText()
{
    // Dashes tell a missing collection from an empty group, which shows 0.
    const auto show = [this](TextLabel& text, LevelCollectionGroup group) {
        text.SetText(levelCollection ? std::to_string(GetNumLevelsIn(group)) : "--");
    };
    show(*levelsRemainingText, LevelCollectionGroup::Candidates);
    show(*levelsAcceptedText, LevelCollectionGroup::Accepted);
    show(*levelsRejectedText, LevelCollectionGroup::Rejected);
}

} // namespace vorpex
