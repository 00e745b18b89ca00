// Films what a new player sees, or how a level plays, for judging pace and clarity picture by picture.
//     FirstMinutes [minutes] [seconds between pictures] [second of the first picture] [width of a picture]
//         [level file]
//
// The build's `pictures/first minutes N.png` hold 24 pictures each. It also lists each popup and level with
// its time, and how long the player waits between two levels.
#include "engine/EngineHost.h"
#include "game/data/BubbleLevelsManager.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/base/Format.h"
#include "play/RunningGame.h"
#include "support/AssetFolder.h"
#include "support/FilmStrip.h"
#include "support/TemporaryDataFolder.h"
#include "tools/files/DesignFiles.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

using namespace vorpex;

namespace
{

std::string WhatShows()
{
    // The order of the tests matters. Loading comes first, since the tests below use objects of a
    // running game. A popup comes before the map or level that it covers.
    if (!BubbleGameLogic::IsInitialized() || DOVLoadingScreenController::instance)
        return "loading";
    // The cast gives null both when nothing is displayed and when the view isn't a Component;
    // either way the map or level is named instead.
    if (auto* view = dynamic_cast<Component*>(KESUIManager::instance->GetTopDisplayedView()))
        return view->Object().Name();
    if (BubbleScreenController::instance()->IsSagaMapCurrent())
        return "map";
    const BubbleGameLogic& session = RunningGame::session();
    const char* state = !session.IsGameInProgress()        ? "ends"
                        : session.AllIntroPopupsComplete() ? "is played"
                                                           : "begins";
    return Format("level {0} {1}", session.LevelIndex() + 1, state);
}

/// The seconds from a level's last shot to the next level's first.
class Pauses
{
public:
    // Has to be called every frame, as it notices a shot only by the count rising since the last
    // call. When a new level sets the count back, the lower value is just remembered.
    void Watch(double seconds)
    {
        if (!BubbleGameLogic::IsInitialized())
            return;
        const int shotsBefore = std::exchange(shots, RunningGame::session().TotalNumShotsUsed());
        if (shots <= shotsBefore)
            return;
        // A rise to 1 is a level's first shot. With the last shot at 62 s and this one at 71.5 s,
        // the pause is 9.5 s. The very first shot has none before it, so lastShot is still 0 and
        // nothing is added.
        if (shots == 1 && lastShot > 0)
            pauses.push_back(seconds - lastShot);
        lastShot = seconds;
    }

    void Print()
    {
        if (pauses.empty())
            return;
        // The median needs the order. For an even number it is the upper of the middle two: of
        // four pauses, the third shortest.
        std::ranges::sort(pauses);
        std::printf("%zu pauses between levels: shortest %.1f s, median %.1f s, longest %.1f s\n",
                    pauses.size(), pauses.front(), pauses[pauses.size() / 2], pauses.back());
    }

private:
    int shots = 0;
    double lastShot = 0;
    std::vector<double> pauses;
};

} // namespace

int main(int numArguments, char** arguments)
{
    constexpr int PICTURES_ON_SHEET = 24;
    const double minutes = numArguments > 1 ? std::atof(arguments[1]) : 20;
    const double secondsBetween = numArguments > 2 ? std::atof(arguments[2]) : 3;
    const double firstSecond = numArguments > 3 ? std::atof(arguments[3]) : 0;
    const int width = numArguments > 4 ? std::atoi(arguments[4]) : 270;
    // Rounds to whole frames: at 60 frames a second, 3 s would be 180. At least 1, since the frame
    // number is divided by it.
    const int framesBetween =
        std::max(1, static_cast<int>(secondsBetween / RunningGame::FRAME_SECONDS + 0.5));

    if (numArguments > 5) {
        std::string problem;
        const auto level = DesignFiles::LoadLevel(arguments[5], problem);
        if (!level) {
            std::printf("%s\n", problem.c_str());
            return 1;
        }
        // Set before the game is built, so the trial level is there when play begins.
        BubbleLevelsManager::trialLevel = SaveDataToJson(level->board);
    }
    const AssetFolder assets(AssetFolder::Others::Visible);
    const TemporaryDataFolder saves;
    // The density follows the width, so the screen stays 2.57 inches wide at every picture size:
    // 270 pixels give about 105 to the inch.
    Screen::Set({.width = width, .height = 2 * width, .dotsPerInch = static_cast<float>(width) / 2.57f});
    if (!RenderDevice::Open("First minutes", Screen::Width(), Screen::Height()))
        return 1;
    EngineHost::Current().random.Seed(1);
    RunningGame game(saves, RunningGame::Until::Launch);

    FilmStrip sheet(8);
    std::string shown;
    Pauses pauses;
    int frame = 0;
    int pictures = 0;
    const auto keepSheet = [&] {
        // Puts an empty strip in place while the full one is joined and kept. The number counts
        // from 1: picture 24 still belongs to sheet 1, and picture 25 starts sheet 2.
        DrawnWorld::Keep(std::exchange(sheet, FilmStrip(8)).Join(),
                         Format("first minutes {0}", (pictures - 1) / PICTURES_ON_SHEET + 1));
    };
    const auto watch = [&] {
        const double seconds = frame * RunningGame::FRAME_SECONDS;
        if (const std::string now = WhatShows(); std::exchange(shown, now) != now)
            std::printf("%7.1f s  %s\n", seconds, now.c_str());
        pauses.Watch(seconds);
        // The frame is counted first and in every call, so the spacing keeps its rhythm even while
        // pictures before the first second are left out.
        if (frame++ % framesBetween == 0 && seconds >= firstSecond) {
            FrameLoop::Draw();
            sheet.Add(RenderDevice::CaptureFrame());
            if (++pictures % PICTURES_ON_SHEET == 0)
                keepSheet();
        }
        return seconds >= minutes * 60;
    };
    // The limit lies one second past the end that `watch` reports, so `watch` normally ends the
    // run.
    game.PlayUntil(watch, static_cast<float>(minutes * 60 + 1));
    // Keeps a last sheet that is only partly filled; a full one has already been kept by `watch`.
    if (pictures % PICTURES_ON_SHEET != 0)
        keepSheet();
    pauses.Print();
}
