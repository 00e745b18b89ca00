// The collection's file, single levels' files, and what the scene remembers between runs.
#include "tools/scenes/picker/LevelPickerController.h"

#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/files/DesignFiles.h"
#include "tools/library/CollectionFiles.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/widgets/AnalysisPanel.h"
#include "tools/scenes/widgets/ToolDiscardDialog.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

// These names are looked up in the store at the next start, so renaming one loses what was
// remembered. Only the current group's index is stored; the others start at 0.
static constexpr std::string_view PICKER_FILE_KEY = "LEVEL_PICKER_LAST_FILE_PATH_LOADED";
static constexpr std::string_view PICKER_GROUP_KEY = "LEVEL_PICKER_CURR_LEVEL_COLLECTION_GROUP";
static constexpr std::string_view PICKER_INDEX_KEY = "LEVEL_PICKER_CURR_LEVEL_INDEX";
static constexpr std::string_view PICKER_AUTO_RUN_KEY = "LEVEL_PICKER_AUTO_RUN_ANALYSIS_ENABLED_KEY";

void LevelPickerController::ConnectFileButtons()
{
    const auto askToLoad = [this] {
        window->fileDialog->AskToOpen("Load a collection", DesignFolder::Collections,
                                      Bind<&LevelPickerController::OpenLevelCollection>(*this));
    };
    const auto askToExport = [this] {
        window->fileDialog->AskToSave("Export the accepted levels", DesignFolder::GameCollections,
                                      currFilePathLoaded().path.stem().string(),
                                      Bind<&LevelPickerController::ExportAcceptedLevels>(*this));
    };
    const auto askToSave = [this] {
        window->fileDialog->AskToSave("Save this level", DesignFolder::Levels, {},
                                      Bind<&LevelPickerController::SaveLevelToFile>(*this));
    };
    const auto askToReplace = [this] {
        window->fileDialog->AskToOpen("Replace this level by a file's", DesignFolder::Levels,
                                      Bind<&LevelPickerController::ReplaceLevelFromFile>(*this));
    };
    const auto edit = [this] { BubbleToolsUtil::OpenInLevelEditor(*this, {}, {}); };
    loadLevelCollectionButton->onClick += {*this, askToLoad};
    exportAcceptedLevelsButton->onClick += {*this, askToExport};
    saveLevelButton->onClick += {*this, askToSave};
    replaceLevelButton->onClick += {*this, askToReplace};
    editLevelButton->onClick += {*this, edit};
}

// The collection.

void LevelPickerController::LoadLevelCollection(const Path& fileToLoad, Listener<> onLoaded)
{
    // This comes before reading, because the file may be the one that is loaded now, and must then
    // hold the latest changes.
    KeepCurrLevel();
    const WorkFile source(fileToLoad);
    std::string problem;
    const std::shared_ptr<BubbleLevelCollection> loaded =
        CollectionFiles::LoadLevelCollection(fileToLoad, problem);
    if (!loaded)
        return window->ShowProblem(problem);
    // Runs only once Leave lets go of the old collection, perhaps after a question, so it holds
    // its own copies.
    const auto show = [this, source, loaded, onLoaded] {
        window->ShowLoaded(source.path);
        levelCollection = loaded;
        isCollectionChanged = false;
        isCollectionSaved = true;
        SetCurrFilePathLoaded(source);
        // The board still holds a level of the old collection. Without this, KeepCurrLevel would
        // write it into an entry of the new one.
        isLevelShown = false;
        GuardCollection();
        onLoaded();
    };
    Leave({*this, show});
}

void LevelPickerController::GuardCollection()
{
    using enum LevelCollectionGroup;
    for (const LevelCollectionGroup group : {Candidates, Accepted, Rejected}) {
        for (const std::string& level : GetLevelGroupList(group)) {
            BubbleBoard kept;
            LoadDataFromJson(kept, level);
            // KeepCurrLevel rewrites a shown level whenever loading and saving alters its text,
            // even without an edit. This makes that same round trip on a separate board and passes
            // on both texts.
            GuardFile(level, SaveDataToJson(kept));
        }
    }
    GuardComments();
}

void LevelPickerController::OpenLevelCollection(const Path& file)
{
    const auto showFirstLevel = [this] {
        groupIndices = {};
        SwitchToFirstNonEmptyLevelGroup();
    };
    LoadLevelCollection(file, {*this, showFirstLevel});
}

void LevelPickerController::OnLevelCollectionModified()
{
    UpdateLevelCollectionInfoText();
    isCollectionChanged = true;
    // Set before Save, which must get as far as WriteWork to make it true again, so a save that
    // stops earlier counts as failed.
    isCollectionSaved = false;
    Save();
}

/// Verdicts are also saved while the tool closes, when nobody could answer a question for the name.
void LevelPickerController::SaveAs()
{
    SetCurrFilePathLoaded(WorkFile(DesignFolders::TakeFirstFree(currFilePathLoaded().path)));
    SaveTo(currFilePathLoaded().path);
}

bool LevelPickerController::WriteWork(const Path& file, std::string& problem)
{
    // Leave and SaveData read this: a failure leads to a new attempt, and then to a question
    // before leaving.
    isCollectionSaved = CollectionFiles::SaveLevelCollection(file, *levelCollection, problem);
    return isCollectionSaved;
}

void LevelPickerController::ExportAcceptedLevels(const Path& file)
{
    // The list, not the board, is exported, so the shown level's changes must be in it first.
    KeepCurrLevel();
    if (std::string problem; !CollectionFiles::ExportAcceptedLevels(file, *levelCollection, problem))
        return window->ShowProblem(problem);
    window->ShowSaved(file);
}

// Single levels.

void LevelPickerController::SaveLevelToFile(const Path& saveFilePath)
{
    // The file gets the board as it is shown; the level's entry in the collection is left alone.
    FinishAnalysis();
    if (std::string problem; !DesignFiles::SaveLevel(saveFilePath, gameBoard, {}, problem))
        return window->ShowProblem(problem);
    window->ShowSaved(saveFilePath);
}

void LevelPickerController::ReplaceLevelFromFile(const Path& file)
{
    std::string problem;
    const std::optional<LevelFile> level = DesignFiles::LoadLevel(file, problem);
    if (!level)
        return window->ShowProblem(problem);
    // The designer's changes go into the entry first, so the copy that is put among the rejected
    // levels includes them.
    KeepCurrLevel();
    std::string& entry = GetLevelGroupList(currLevelCollectionGroup)[GetCurrLevelIndex()];
    const std::string before = std::exchange(entry, SaveDataToJson(level->board));
    // When the current group is Rejected itself, this push_back can invalidate entry, so entry
    // must not be used after it.
    GetLevelGroupList(LevelCollectionGroup::Rejected).push_back(before); // this may be the wrong file
    OnLevelCollectionModified();
    // The level is loaded directly, because switching or stepping would first write the old board
    // over the new entry.
    LoadCurrLevel();
}

// The key-value store.

void LevelPickerController::OpenRememberedCollection()
{
    KeyValueStore& store = KeyValueStore::Shared();
    const Path pending = DesignFolders::FromStoredName(
        store.GetText(BubbleToolsUtil::LEVEL_COLLECTION_PENDING_FOR_LEVEL_PICKER_KEY));
    // A pending file is opened once; deleting the key keeps it from coming back at the next start.
    store.DeleteKey(BubbleToolsUtil::LEVEL_COLLECTION_PENDING_FOR_LEVEL_PICKER_KEY);
    if (!pending.empty())
        OpenLevelCollection(pending);
    if (levelCollection)
        return;
    if (const Path lastFile = DesignFolders::FromStoredName(store.GetText(PICKER_FILE_KEY));
        !lastFile.empty())
        LoadLevelCollection(lastFile, {});
    // The remembered file is loaded without resetting the indices, so the group and index from
    // LoadData still hold. The switch then shows that level, or an empty board if there is none.
    SwitchToLevelGroup(currLevelCollectionGroup);
}

void LevelPickerController::LoadData()
{
    const KeyValueStore& store = KeyValueStore::Shared();
    tryOutBar->LoadData();
    // The group is set before the index, since SetCurrLevelIndex writes to the current group's
    // slot.
    currLevelCollectionGroup =
        LevelCollectionGroup(std::clamp(store.GetInt(PICKER_GROUP_KEY), 0, NUM_GROUPS - 1));
    // 1,000,000,000 + 25 is far below the int limit of 2,147,483,647. An index beyond the group's
    // end is caught by LoadCurrLevel.
    constexpr int HIGHEST_INDEX = 1'000'000'000; // a damaged one must not overflow at the next step
    SetCurrLevelIndex(std::clamp(store.GetInt(PICKER_INDEX_KEY), 0, HIGHEST_INDEX));
    autoRunAnalysisToggle->SetIsOnSilently(store.GetInt(PICKER_AUTO_RUN_KEY) == 1);
}

void LevelPickerController::Leave(Listener<> open)
{
    SaveData();
    if (isCollectionSaved)
        open();
    else
        window->discardDialog->AskToDiscard("The collection holds verdicts that are in no file.",
                                            std::move(open));
}

void LevelPickerController::SaveData()
{
    KeepCurrLevel();
    // A collection changed since it was loaded is written again if its file is no longer as it was
    // last seen; an unchanged one isn't.
    if (!isCollectionSaved || (isCollectionChanged && !currFilePathLoaded().IsAsSeen()))
        OnLevelCollectionModified(); // saves again
    KeyValueStore& store = KeyValueStore::Shared();
    tryOutBar->SaveData();
    if (!currFilePathLoaded().path.empty())
        store.SetText(PICKER_FILE_KEY, DesignFolders::ToStoredName(currFilePathLoaded().path));
    store.SetInt(PICKER_GROUP_KEY, static_cast<int>(currLevelCollectionGroup));
    store.SetInt(PICKER_INDEX_KEY, GetCurrLevelIndex());
    store.SetInt(PICKER_AUTO_RUN_KEY, autoRunAnalysisToggle->IsOn() ? 1 : 0);
}

} // namespace vorpex
