#include "tools/scenes/common/ToolScenes.h"

#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/StartProgram.h"
#include "platform/scene/World.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"

namespace vorpex::BubbleToolsUtil
{

bool OpenScene(std::string_view pathToScene)
{
    World& world = World::Current();
    const std::vector<SceneObject*> leaving = world.Roots();
    for (const SceneObject* root : leaving)
        if (auto* tool = root->GetComponentInChildren<BubbleToolsControllerBase>())
            tool->SaveData();
    KeyValueStore::Shared().Flush();
    if (!world.LoadScene(pathToScene))
        return false;
    for (SceneObject* root : leaving)
        root->Destroy();
    return true;
}

bool OpenInGenerator(const BubbleBoard& board, std::string_view generatorData, const Path& file)
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetText(LEVEL_PENDING_FOR_GENERATOR, SaveDataToJson(board));
    store.SetText(GENERATOR_DATA_PENDING_FOR_GENERATOR, generatorData);
    store.SetText(GENERATOR_CURR_FILE_PATH_LOADED_KEY, file.string());
    return OpenScene(GENERATOR_SCENE_PATH);
}

bool OpenInLevelEditor(const BubbleBoard& board, const Path& file)
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetText(LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY, SaveDataToJson(board));
    store.SetText(LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY, file.string());
    return OpenScene(LEVEL_EDITOR_SCENE_PATH);
}

void HandCollectionToLevelPicker(const Path& file)
{
    KeyValueStore::Shared().SetText(LEVEL_COLLECTION_PENDING_FOR_LEVEL_PICKER_KEY, file.string());
}

bool PlayInGame(const BubbleBoard& board, std::string& problem)
{
    if (board.GetNumBubblesWithColor() == 0) {
        problem = "The level has no coloured bubble to play with.";
        return false;
    }
    const Path file = DataFolder() / "level-to-play.json";
    return DesignFiles::SaveLevel(file, board, {}, problem) &&
           StartProgram({OwnProgramFile().string(), "--level", file.string()}, problem);
}

} // namespace vorpex::BubbleToolsUtil
