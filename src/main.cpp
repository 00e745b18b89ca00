#include "game/app/SelfPlayer.h"
#include "game/data/BubbleLevelsManager.h"
#include "platform/base/Log.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "platform/program/Options.h"
#include "platform/program/Program.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolScenes.h"

using namespace vorpex;

static bool LoadTrialLevel(const std::string& file)
{
    std::string problem;
    const std::optional<LevelFile> level = DesignFiles::LoadLevel(file, problem);
    if (!level) {
        LogError(problem);
        return false;
    }
    BubbleLevelsManager::trialLevel = SaveDataToJson(level->board);
    return true;
}

/// Keeps a picture of every half second. False when a level is too hard for it, or it is told to stop.
static bool PlayByItself(World& world, const Options& options)
{
    const int levels = options.levelsToPlay;
    const Path pictures = options.pictureFolder;
    constexpr int FRAMES_FOR_PICTURE = 30;
    constexpr int MOST_FRAMES = 60 * 60 * 10; // for one level
    SelfPlayer player;
    int numPictures = 0;
    // From 1, so that the first picture is taken half a second in: the first frames have nothing to show.
    for (int frames = 1; player.LevelsWon() < levels; ++frames) {
        if (FrameLoop::IsQuitRequested()) {
            LogWarning("The program was stopped. Levels won: " + std::to_string(player.LevelsWon()) + ".");
            return false;
        }
        if (frames > MOST_FRAMES * levels) {
            LogError("The program has won " + std::to_string(player.LevelsWon()) + " levels and gives up.");
            return false;
        }
        player.Act();
        FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
        if (pictures.empty() || frames % FRAMES_FOR_PICTURE != 0)
            continue;
        FrameLoop::Draw();
        const std::string number = std::to_string(1000 + numPictures++).substr(1);
        if (!RenderDevice::SaveScreenshot(pictures / ("play-" + number + ".png")))
            return false;
    }
    LogInfo("The program has won " + std::to_string(levels) + (levels == 1 ? " level." : " levels."));
    return true;
}

int main(int numArguments, char** arguments)
{
    const Program game{
        .title = "Vorpex!",
        .icon = "messages/app_icon",
        .firstScene = "Loading",
        .dataFolderName = "vorpex",
        .toolScenesFolder = std::string(BubbleToolsUtil::TOOL_SCENES_FOLDER),
        .otherScenes = "Main skips consent and loading screen; tools/Generator opens the level design tools",
        .loadTrialLevel = LoadTrialLevel,
        .playByItself = PlayByItself};
    return game.Run(numArguments, arguments);
}
