// Level files, levels from other tools, and what the scene remembers between runs.
#include "tools/scenes/editor/LevelEditorController.h"

#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

// LoadData and SaveData must agree on these keys. A changed text makes the values stored under the
// old one unreachable.
static constexpr std::string_view EDITOR_LEVEL_DATA_KEY = "EDITOR_LEVEL_DATA";
static constexpr std::string_view EDITOR_GENERATOR_DATA_KEY = "EDITOR_GENERATOR_DATA";
static constexpr std::string_view VERT_SYMMETRY_TOGGLE_KEY = "VERT_SYMMETRY_TOGGLE_KEY";

bool LevelEditorController::LoadBoardFromStringData(std::string_view levelData)
{
    // Passes only the "level" entry; a recipe, if there is one, travels under "phases".
    return ReplaceWork(JsonObject{{"level", levelData}});
}

// The counterpart of ShowWork: both must use the entry names "level" and "phases".
Json LevelEditorController::Work() const
{
    return JsonObject{{"level", LevelText(gameBoard)}, {"phases", generatorData}};
}

// Takes the bubbles from work and everything else, the recipe included, from settings. Returns
// false with the board unchanged if work has no readable level.
bool LevelEditorController::ShowWork(const Json& work, const Json& settings)
{
    // A missing entry and an empty one are treated alike: nothing to show, and no message.
    const std::string text = work["level"].TextOr("");
    if (text.empty())
        return false;
    std::string problem;
    // Read in full before any member is touched, so a damaged text leaves gameBoard and
    // generatorData as they were.
    std::optional<BubbleBoard> board = DesignFiles::ReadLevelText(text, "The level", problem);
    if (!board) {
        window->ShowProblem(problem);
        return false;
    }
    // If work has grid A with 2 bullets and settings has grid B with 5, the swap gives grid A with
    // 5 bullets. If the settings can't be read, the board from work is used whole and no problem
    // is shown.
    if (auto last = DesignFiles::ReadLevelText(settings["level"].TextOr(""), "The settings", problem)) {
        std::swap(last->bubbleGrid, board->bubbleGrid);
        board = std::move(last);
    }
    generatorData = settings["phases"].TextOr("");
    ShowBoard(std::move(*board));
    // Must follow ShowBoard, which clears the panel and sets the board to be analyzed.
    UpdateCurrAnalysis(false);
    return true;
}

// Files.

void LevelEditorController::SaveAs()
{
    AskToSave("Save the level", DesignFolder::Levels);
}

bool LevelEditorController::WriteWork(const Path& file, std::string& problem)
{
    return DesignFiles::SaveLevel(file, gameBoard, generatorData, problem);
}

// The key-value store.

bool LevelEditorController::LoadPendingLevelIfAvailable()
{
    using namespace BubbleToolsUtil;
    KeyValueStore& store = KeyValueStore::Shared();
    // The level's key alone decides. This runs every frame, so the usual case ends here.
    if (!store.HasKey(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY))
        return false;
    const JsonObject level{{"level", store.GetText(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY)},
                           {"phases", store.GetText(GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY)}};
    // Both entries are deleted before the level is shown, or the next frame would load it again.
    // They have been copied into level by now, and they are gone even if the level turns out to be
    // unreadable.
    store.DeleteKey(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY);
    store.DeleteKey(GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY);

    // The path is read from the same key that SaveData writes, so the level arrives together with
    // the file it belongs to.
    return ReplaceWork(level, WorkFile::Stored(LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY));
}

void LevelEditorController::LoadData()
{
    const KeyValueStore& store = KeyValueStore::Shared();
    const Json work = JsonObject{{"level", store.GetText(EDITOR_LEVEL_DATA_KEY)},
                                 {"phases", store.GetText(EDITOR_GENERATOR_DATA_KEY)}};
    // The same object serves as work and settings, so the stored level comes back with its own
    // bullets and recipe.
    ShowWork(work, work);
    // Set silently, since restoring a value is no click by the designer.
    vertSymmetryToggle->SetIsOnSilently(store.GetInt(VERT_SYMMETRY_TOGGLE_KEY) == 1);
    tryOutBar->LoadData();
}

void LevelEditorController::SaveData()
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetText(EDITOR_LEVEL_DATA_KEY, SaveDataToJson(gameBoard));
    store.SetText(EDITOR_GENERATOR_DATA_KEY, generatorData);
    store.SetInt(VERT_SYMMETRY_TOGGLE_KEY, vertSymmetryToggle->IsOn() ? 1 : 0);
    currFilePathLoaded().Store(BubbleToolsUtil::LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY);
    tryOutBar->SaveData();
}

} // namespace vorpex
