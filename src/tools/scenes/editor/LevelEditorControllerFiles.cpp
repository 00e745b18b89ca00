// Level files, levels from other tools, and what the scene remembers between runs.
#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/common/UnsavedWork.h"
#include "tools/scenes/editor/LevelEditorController.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

static constexpr std::string_view EDITOR_LEVEL_DATA_KEY = "EDITOR_LEVEL_DATA";
static constexpr std::string_view EDITOR_GENERATOR_DATA_KEY = "EDITOR_GENERATOR_DATA";
static constexpr std::string_view REPLACED_LEVEL_DATA_KEY = "EDITOR_REPLACED_LEVEL_DATA";
static constexpr std::string_view REPLACED_GENERATOR_DATA_KEY = "EDITOR_REPLACED_GENERATOR_DATA";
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
    const WorkFile source(file);
    const auto show = [this, source, board = SaveDataToJson(level->board), phases = level->generatorData] {
        window->ShowLoaded(source.path);
        LoadBoardFromStringData(board);
        currFilePathLoaded = source;
        generatorData = phases;
    };
    ReplaceWork({*this, show}, source);
}

void LevelEditorController::Save()
{
    if (currFilePathLoaded.IsUnchanged())
        SaveGameBoardToFile(currFilePathLoaded.path);
    else
        SaveAs();
}

void LevelEditorController::SaveAs()
{
    window->fileDialog->AskToSave("Save the level", DesignFolder::Levels, GetCurrFileNameLoaded(),
                                  Bind<&LevelEditorController::SaveGameBoardToFile>(*this));
}

void LevelEditorController::SaveGameBoardToFile(const Path& saveFilePath)
{
    if (std::string problem; !DesignFiles::SaveLevel(saveFilePath, gameBoard, generatorData, problem))
        return window->ShowProblem(problem);
    window->ShowSaved(saveFilePath);
    currFilePathLoaded = WorkFile(saveFilePath);
    NoteSavedWork(currFilePathLoaded);
}

BubbleLevelSerialized LevelEditorController::SerializeCurrLevel() const
{
    BubbleLevelSerialized level;
    level.serializedLevelData = SaveDataToJson(gameBoard);
    level.serializedGeneratorData = generatorData;
    return level;
}

// The key-value store. The stored path and phases are used only if the stored level loads. Otherwise "Save"
// would overwrite that file with another board.

bool LevelEditorController::LoadPendingLevelIfAvailable()
{
    using namespace BubbleToolsUtil;
    KeyValueStore& store = KeyValueStore::Shared();
    if (!store.HasKey(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY))
        return false;
    const std::string level = store.GetText(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY);
    const std::string phases = store.GetText(GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY);
    store.DeleteKey(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY);
    store.DeleteKey(GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY);

    currFilePathLoaded = {}; // also when the new level can't be read and the current one stays
    const bool isPresentLevelLost = HasUnsavedWork();
    BubbleLevelSerialized present = SerializeCurrLevel();
    if (!LoadBoardFromStringData(level))
        return false;
    currFilePathLoaded = WorkFile::Stored(LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY);
    generatorData = phases;
    NoteWork();
    if (isPresentLevelLost) {
        replacedLevel = std::move(present);
        window->ShowStatus("\"Undo\" brings back the level that was here.");
    }
    return true;
}

void LevelEditorController::LoadData()
{
    const KeyValueStore& store = KeyValueStore::Shared();
    replacedLevel.serializedLevelData = store.GetText(REPLACED_LEVEL_DATA_KEY);
    replacedLevel.serializedGeneratorData = store.GetText(REPLACED_GENERATOR_DATA_KEY);
    if (LoadBoardFromStringData(store.GetText(EDITOR_LEVEL_DATA_KEY))) {
        currFilePathLoaded = WorkFile::Stored(BubbleToolsUtil::LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY);
        generatorData = store.GetText(EDITOR_GENERATOR_DATA_KEY);
    }
    LoadPendingLevelIfAvailable();
    vertSymmetryToggle->SetIsOnSilently(store.GetInt(VERT_SYMMETRY_TOGGLE_KEY) == 1);
    tryOutBar->LoadData();
}

std::string LevelEditorController::WorkText() const
{
    return gameBoard.GetNumBubbles() == 0 ? "" : UnsavedWork::TextOf(gameBoard, generatorData);
}

void LevelEditorController::SaveData()
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetText(EDITOR_LEVEL_DATA_KEY, SaveDataToJson(gameBoard));
    store.SetText(EDITOR_GENERATOR_DATA_KEY, generatorData);
    store.SetInt(VERT_SYMMETRY_TOGGLE_KEY, vertSymmetryToggle->IsOn() ? 1 : 0);
    store.SetText(REPLACED_LEVEL_DATA_KEY, replacedLevel.serializedLevelData);
    store.SetText(REPLACED_GENERATOR_DATA_KEY, replacedLevel.serializedGeneratorData);
    currFilePathLoaded.Store(BubbleToolsUtil::LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY);
    tryOutBar->SaveData();
}

} // namespace vorpex
