// Level files, levels from other tools, and what the scene remembers between runs.
#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/editor/LevelEditorController.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

static constexpr std::string_view EDITOR_LEVEL_DATA_KEY = "EDITOR_LEVEL_DATA";
static constexpr std::string_view VERT_SYMMETRY_TOGGLE_KEY = "VERT_SYMMETRY_TOGGLE_KEY";

bool LevelEditorController::LoadBoardFromStringData(std::string_view levelData)
{
    if (levelData.empty())
        return false;
    std::string problem;
    std::optional<BubbleBoard> board = DesignFiles::ReadLevelText(levelData, "The level", problem);
    if (!board) {
        window->ShowProblem(problem);
        return false;
    }
    ClearUndoHistory(); // an undo would put the level before into this one's file
    ShowBoard(std::move(*board));
    UpdateCurrAnalysis(false);
    return true;
}

// Files.

void LevelEditorController::LoadBoardFromFile(const Path& file)
{
    std::string problem;
    const std::optional<LevelFile> level = DesignFiles::LoadLevel(file, problem);
    if (!level)
        return window->ShowProblem(problem);
    window->ShowLoaded(file);
    if (LoadBoardFromStringData(SaveDataToJson(level->board)))
        currFilePathLoaded = file;
}

void LevelEditorController::Save()
{
    if (!currFilePathLoaded.empty())
        SaveGameBoardToFile(currFilePathLoaded);
}

void LevelEditorController::SaveAs()
{
    window->fileDialog->AskToSave("Save the level", DesignFolder::Levels, GetCurrFileNameLoaded(),
                                  Bind<&LevelEditorController::SaveGameBoardToFile>(*this));
}

void LevelEditorController::SaveGameBoardToFile(const Path& saveFilePath)
{
    if (std::string problem; !DesignFiles::SaveLevel(saveFilePath, gameBoard, ReadGeneratorData(), problem))
        return window->ShowProblem(problem);
    window->ShowSaved(saveFilePath);
    currFilePathLoaded = saveFilePath;
}

std::string LevelEditorController::ReadGeneratorData() const
{
    if (currFilePathLoaded.empty())
        return {};
    std::string problem; // a file that has gone must not keep the level from being saved
    const std::optional<LevelFile> level = DesignFiles::LoadLevel(currFilePathLoaded, problem);
    return level ? level->generatorData : std::string();
}

// The key-value store. Its path counts only together with its level: "Save" must not put another board there.

bool LevelEditorController::LoadPendingLevelIfAvailable()
{
    using namespace BubbleToolsUtil;
    KeyValueStore& store = KeyValueStore::Shared();
    if (!store.HasKey(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY))
        return false;
    const bool isLoaded = LoadBoardFromStringData(store.GetText(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY));
    store.DeleteKey(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY);
    if (isLoaded)
        currFilePathLoaded = store.GetText(LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY);
    else
        store.DeleteKey(LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY);
    return isLoaded;
}

void LevelEditorController::LoadData()
{
    const KeyValueStore& store = KeyValueStore::Shared();
    if (!LoadPendingLevelIfAvailable() && LoadBoardFromStringData(store.GetText(EDITOR_LEVEL_DATA_KEY)))
        currFilePathLoaded = store.GetText(BubbleToolsUtil::LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY);
    vertSymmetryToggle->SetIsOnSilently(store.GetInt(VERT_SYMMETRY_TOGGLE_KEY) == 1);
    tryOutBar->LoadData();
}

void LevelEditorController::SaveData()
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetText(EDITOR_LEVEL_DATA_KEY, SaveDataToJson(gameBoard));
    store.SetInt(VERT_SYMMETRY_TOGGLE_KEY, vertSymmetryToggle->IsOn() ? 1 : 0);
    store.SetText(BubbleToolsUtil::LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY, currFilePathLoaded.string());
    tryOutBar->SaveData();
}

} // namespace vorpex
