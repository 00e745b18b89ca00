#pragma once

#include "platform/base/Files.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"

#include <array>

namespace vorpex
{

class BubbleLevelCollection;

/// The level picker: the designer goes through a generated collection, and accepts or rejects each level.
///
/// There is no "Save": each change goes into the collection's file when the designer leaves the level.
class LevelPickerController : public BubbleToolsControllerBase
{
public:
    enum class LevelCollectionGroup { Candidates = 0, Accepted = 1, Rejected = 2 };
    static constexpr int NUM_GROUPS = 3;

    static inline Ref<LevelPickerController> instance;

    void SwitchToLevelGroup(LevelCollectionGroup argGroup);
    void OnAcceptButtonClicked() { MoveCurrLevelTo(LevelCollectionGroup::Accepted); }
    void OnRejectButtonClicked() { MoveCurrLevelTo(LevelCollectionGroup::Rejected); }
    // A step beyond either end leads to the other end.
    void OnBackButtonClicked(int step) { IncrementCurrLevelIndex(-step); }
    void OnSkipButtonClicked(int step) { IncrementCurrLevelIndex(step); }
    void UpdateCurrAnalysis();
    /// The shown level's text, with the designer's changes.
    std::string GetLiveLevelData() const { return SaveDataToJson(gameBoard); }

    void LoadData() override;
    void SaveData() override;
    void FinishAnalysis() override;
    /// Asks first if the collection couldn't be saved, since it would be lost.
    void Leave(Listener<> open) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void DoFirstUpdate() override;
    void OnFrame(float seconds) override;

    void SaveAs() override;
    bool WriteWork(const Path& file, std::string& problem) override;

private:
    void ConnectButtons();
    void HandleKeys();

    // The place in the collection.

    /// Call it only while a collection is loaded.
    std::vector<std::string>& GetLevelGroupList(LevelCollectionGroup group) const;
    int GetNumLevelsIn(LevelCollectionGroup group) const;
    int GetCurrLevelIndex() const { return groupIndices[static_cast<int>(currLevelCollectionGroup)]; }
    void SetCurrLevelIndex(int value) { groupIndices[static_cast<int>(currLevelCollectionGroup)] = value; }
    void IncrementCurrLevelIndex(int incrementAmount);
    void ClampCurrLevelIndex();
    void SwitchToFirstNonEmptyLevelGroup();
    void MoveCurrLevelTo(LevelCollectionGroup group);
    /// Writes the shown level back into its entry.
    void KeepCurrLevel();

    // What is shown.

    void LoadCurrLevel();
    void UpdateCameraSizeAndPosition();
    void UpdateAnalysisThreadWaiting();
    void UpdateAnalysisUI();
    void UpdateCurrGroupLevelIndexText();
    void UpdateLevelCollectionInfoText();

    // Files.

    void ConnectFileButtons();
    void OpenRememberedCollection();
    /// A message and no change when the file is damaged.
    void LoadLevelCollection(const Path& fileToLoad, Listener<> onLoaded);
    /// Loads it, and shows its first level.
    void OpenLevelCollection(const Path& file);
    /// A level that has been shown is saved as this version knows it.
    void GuardCollection();
    /// Saves the collection.
    void OnLevelCollectionModified();
    void ExportAcceptedLevels(const Path& file);
    void SaveLevelToFile(const Path& saveFilePath);
    void ReplaceLevelFromFile(const Path& file);

    // Set by the scene.
    Ref<Camera> mainLevelCamera;
    float cameraOrthographicSizeMin = 10;
    Ref<Button> selectCandidateGroupButton, selectAcceptedGroupButton, selectRejectedGroupButton;
    Ref<Button> acceptButton, rejectButton, backButton, back25Button, skipButton, skip25Button;
    Ref<TextLabel> fileNameText, currGroupLevelIndexText, levelsRemainingText, levelsAcceptedText,
        levelsRejectedText;
    Ref<AnalysisPanel> analysisPanel;
    Ref<Button> analyzeButton;
    Ref<Toggle> autoRunAnalysisToggle;
    Ref<Button> loadLevelCollectionButton, exportAcceptedLevelsButton, saveLevelButton, replaceLevelButton,
        editLevelButton;
    Ref<TryOutBar> tryOutBar;

    std::shared_ptr<BubbleLevelCollection> levelCollection; // may be null
    bool isCollectionChanged = false;                       // since it was loaded
    bool isCollectionSaved = true;                          // false when its file couldn't be written
    LevelCollectionGroup currLevelCollectionGroup = LevelCollectionGroup::Candidates;
    std::array<int, NUM_GROUPS> groupIndices{};
    bool isLevelShown = false; // the board is the entry at the current index
};

} // namespace vorpex
