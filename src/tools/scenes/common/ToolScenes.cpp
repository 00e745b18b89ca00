#include "tools/scenes/common/ToolScenes.h"

#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/StartProgram.h"
#include "platform/scene/World.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"

namespace vorpex::BubbleToolsUtil
{

namespace
{

using Handover = std::vector<std::pair<std::string_view, std::string>>;

void HandLevelTo(std::string_view receiver, BubbleToolsControllerBase& tool, Handover texts)
{
    const auto open = [receiver, texts = std::move(texts)] {
        for (const auto& [key, text] : texts)
            KeyValueStore::Shared().SetText(key, text);
        OpenScene(receiver);
    };
    tool.HandWorkTo(receiver, {tool, open});
}

} // namespace

bool OpenScene(std::string_view pathToScene)
{
    World& world = World::Current();
    const std::vector<SceneObject*> leaving = world.Roots();
    for (const SceneObject* root : leaving)
        if (auto* tool = root->GetComponentInChildren<BubbleToolsControllerBase>())
            tool->KeepWork();
    if (!world.LoadScene(pathToScene))
        return false;
    for (SceneObject* root : leaving)
        root->Destroy();
    return true;
}

void OpenInGenerator(BubbleToolsControllerBase& tool, std::string_view generatorData, const Path& file)
{
    HandLevelTo(GENERATOR_SCENE_PATH, tool,
                {{LEVEL_PENDING_FOR_GENERATOR, SaveDataToJson(tool.gameBoard)},
                 {GENERATOR_DATA_PENDING_FOR_GENERATOR, std::string(generatorData)},
                 {GENERATOR_CURR_FILE_PATH_LOADED_KEY, file.string()}});
}

void OpenInLevelEditor(BubbleToolsControllerBase& tool, std::string_view generatorData, const Path& file)
{
    HandLevelTo(LEVEL_EDITOR_SCENE_PATH, tool,
                {{LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY, SaveDataToJson(tool.gameBoard)},
                 {GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY, std::string(generatorData)},
                 {LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY, file.string()}});
}

void TakeFileFromOtherTools(const Path& file)
{
    KeyValueStore& store = KeyValueStore::Shared();
    // The open tool writes its own key anew whenever it saves its data.
    for (const std::string_view key :
         {GENERATOR_CURR_FILE_PATH_LOADED_KEY, LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY})
        if (store.GetText(key) == file.string())
            store.SetText(key, {});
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
