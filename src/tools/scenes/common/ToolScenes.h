// The way from one tool to another, and into the game.
#pragma once

#include "engine/Forward.h"
#include "tools/scenes/Forward.h"
#include "tools/scenes/common/WorkFile.h"

namespace vorpex::BubbleToolsUtil
{

inline constexpr std::string_view TOOL_SCENES_FOLDER = "tools/";
inline constexpr std::string_view GENERATOR_SCENE_PATH = "tools/Generator";
inline constexpr std::string_view VALIDATOR_SCENE_PATH = "tools/Validator";
inline constexpr std::string_view LEVEL_EDITOR_SCENE_PATH = "tools/LevelEditor";
inline constexpr std::string_view LEVEL_PICKER_SCENE_PATH = "tools/LevelPicker";
inline constexpr std::string_view PLACEMENT_EDITOR_SCENE_PATH = "tools/PlacementEditor";

/// Lets the open tool save its state, and puts another in its place. When that can't be loaded, the open one
/// stays, and the answer is false.
bool OpenScene(std::string_view pathToScene);

// What is handed over waits in the key-value store; the tool that takes it deletes the pending keys.
inline constexpr std::string_view LEVEL_PENDING_FOR_GENERATOR = "LEVEL_PENDING_FOR_GENERATOR";
inline constexpr std::string_view GENERATOR_DATA_PENDING_FOR_GENERATOR =
    "GENERATOR_DATA_PENDING_FOR_GENERATOR";
inline constexpr std::string_view GENERATOR_CURR_FILE_PATH_LOADED_KEY = "GENERATOR_CURR_FILE_PATH_LOADED_KEY";
inline constexpr std::string_view LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY = "LEVEL_PENDING_FOR_LEVEL_EDITOR_KEY";
inline constexpr std::string_view GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY =
    "GENERATOR_DATA_PENDING_FOR_LEVEL_EDITOR_KEY";
inline constexpr std::string_view LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY =
    "LEVEL_EDITOR_CURR_FILE_PATH_LOADED_KEY";
inline constexpr std::string_view LEVEL_COLLECTION_PENDING_FOR_LEVEL_PICKER_KEY =
    "LEVEL_COLLECTION_PENDING_FOR_LEVEL_PICKER_KEY";

// These open another tool with this one's level. `generatorData` is the recipe that made the level, and
// `file` where "Save" shall put it; either may be empty.
void OpenInGenerator(BubbleToolsControllerBase& tool, std::string_view generatorData, const WorkFile& file);
void OpenInLevelEditor(BubbleToolsControllerBase& tool, std::string_view generatorData, const WorkFile& file);
/// The picker shows this collection when it next opens.
void HandCollectionToLevelPicker(const Path& file);

/// Starts the game in a window of its own, with this level and a save that is thrown away.
bool PlayInGame(const BubbleBoard& board, std::string& problem);

} // namespace vorpex::BubbleToolsUtil
