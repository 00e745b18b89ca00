/*
 * Moves work from one tool to another and starts the game with a level. A hand-over writes the
 * level, its generator data and its file into the key-value store under the receiver's keys, then
 * changes the scene, so the new tool can find them there. The old scene is destroyed only once the
 * new one has loaded.
 */
#include "tools/scenes/common/ToolScenes.h"

#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/StartProgram.h"
#include "platform/device/WindowEvents.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex::BubbleToolsUtil
{
namespace
{

/// Where a tool finds a level that is handed to it.
struct Inbox {
    // `fileKey` takes the file's name. WorkFile::Store keeps the digest under a second key made
    // from this one.
    std::string_view scene, levelKey, generatorDataKey, fileKey;
};

constexpr Inbox GENERATOR_INBOX{GENERATOR_SCENE_PATH, LEVEL_PENDING_FOR_GENERATOR,
                                GENERATOR_DATA_PENDING_FOR_GENERATOR, GENERATOR_CURR_FILE_PATH_LOADED_KEY};
constexpr Inbox EDITOR_INBOX{LEVEL_EDITOR_SCENE_PATH, LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY,
                             GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY,
                             LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY};

void HandLevelTo(const Inbox& inbox, BubbleToolsControllerBase& tool, std::string_view generatorData,
                 const WorkFile& file)
{
    tool.FinishAnalysis();
    // Level, generator data and file are copied, so this no longer depends on the tool's board
    // when it runs. The inbox may be a reference, as both inboxes are constants. Nothing is stored
    // until `tool.Leave` runs this.
    const auto open = [&inbox, file, level = SaveDataToJson(tool.gameBoard),
                       phases = std::string(generatorData)] {
        KeyValueStore::Shared().SetText(inbox.levelKey, level);
        KeyValueStore::Shared().SetText(inbox.generatorDataKey, phases);
        file.Store(inbox.fileKey);
        OpenScene(inbox.scene);
    };
    tool.Leave({tool, open});
}

} // namespace

bool OpenScene(std::string_view pathToScene)
{
    World& world = World::Current();
    // A copy from before loading, so that the new scene's own objects aren't among those destroyed
    // below.
    const std::vector<SceneObject*> leaving = world.Roots();
    for (const SceneObject* root : leaving)
        if (auto* tool = root->GetComponentInChildren<BubbleToolsControllerBase>())
            tool->KeepWork();
    if (!world.LoadScene(pathToScene))
        return false;
    for (SceneObject* root : leaving)
        root->Destroy();
    DropWaitingKeys(); // an F5 from before would save the wrong file
    Canvas::All().back()->Object().GetComponentInParents<ToolWindow>()->EndDoubleClick();
    return true;
}

void OpenInGenerator(BubbleToolsControllerBase& tool, std::string_view generatorData, const WorkFile& file)
{
    HandLevelTo(GENERATOR_INBOX, tool, generatorData, file);
}

void OpenInLevelEditor(BubbleToolsControllerBase& tool, std::string_view generatorData, const WorkFile& file)
{
    HandLevelTo(EDITOR_INBOX, tool, generatorData, file);
}

void HandCollectionToLevelPicker(const Path& file)
{
    // The name is in the form of ToStoredName, so the reader has to turn it back with
    // FromStoredName. No scene is opened here.
    KeyValueStore::Shared().SetText(LEVEL_COLLECTION_PENDING_FOR_LEVEL_PICKER_KEY,
                                    DesignFolders::ToStoredName(file));
}

bool PlayInGame(const BubbleBoard& board, std::string& problem)
{
    if (board.GetNumBubblesWithColor() == 0) {
        problem = "The level has no coloured bubble to play with.";
        return false;
    }
    const Path file = DataFolder() / "level-to-play.json";
    // The program starts itself again, but only once the level is saved. Either step gives its
    // reason in `problem`.
    return DesignFiles::SaveLevel(file, board, {}, problem) &&
           StartProgram({OwnProgramFile().string(), "--level", file.string()}, problem);
}

} // namespace vorpex::BubbleToolsUtil
