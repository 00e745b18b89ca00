// Films what a new player sees, for judging pace and clarity picture by picture.
//     FirstMinutes [minutes] [seconds between pictures]
//
// The build's `pictures/first minutes N.png` hold 24 pictures each. It also lists each popup and level with
// its time.
#include "engine/EngineHost.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/base/Format.h"
#include "play/RunningGame.h"
#include "support/AssetFolder.h"
#include "support/FilmStrip.h"
#include "support/TemporaryDataFolder.h"

#include <cstdio>
#include <cstdlib>

using namespace vorpex;

namespace
{

std::string WhatShows()
{
    if (!BubbleGameLogic::IsInitialized() || DOVLoadingScreenController::instance)
        return "loading";
    if (auto* view = dynamic_cast<Component*>(KESUIManager::instance->GetTopDisplayedView()))
        return view->Object().Name();
    if (BubbleScreenController::Instance()->IsSagaMapCurrent())
        return "map";
    const BubbleGameLogic& session = RunningGame::Session();
    const char* state = !session.IsGameInProgress()        ? "ends"
                        : session.AllIntroPopupsComplete() ? "is played"
                                                           : "begins";
    return Format("level {0} {1}", session.LevelIndex() + 1, state);
}

} // namespace

int main(int argumentCount, char** arguments)
{
    constexpr int picturesOnSheet = 24;
    const double minutes = argumentCount > 1 ? std::atof(arguments[1]) : 20;
    const double secondsBetween = argumentCount > 2 ? std::atof(arguments[2]) : 3;
    const int framesBetween = std::max(1, static_cast<int>(secondsBetween / RunningGame::frameSeconds + 0.5));

    const AssetFolder assets(AssetFolder::Others::Visible);
    const TemporaryDataFolder saves;
    Screen::Set({.width = 270, .height = 540, .dotsPerInch = 105});
    if (!RenderDevice::Open("First minutes", Screen::Width(), Screen::Height()))
        return 1;
    EngineHost::Current().random.Seed(1);
    RunningGame game(saves, RunningGame::Until::Launch);

    FilmStrip sheet(8);
    std::string shown;
    int frame = 0;
    const auto watch = [&] {
        const double seconds = frame * RunningGame::frameSeconds;
        if (const std::string now = WhatShows(); std::exchange(shown, now) != now)
            std::printf("%7.1f s  %s\n", seconds, now.c_str());
        if (const int picture = frame / framesBetween; frame++ % framesBetween == 0) {
            FrameLoop::Draw();
            sheet.Add(RenderDevice::CaptureFrame());
            if ((picture + 1) % picturesOnSheet == 0)
                DrawnWorld::Keep(std::exchange(sheet, FilmStrip(8)).Join(),
                                 Format("first minutes {0}", picture / picturesOnSheet + 1));
        }
        return seconds >= minutes * 60;
    };
    game.PlayUntil(watch, static_cast<float>(minutes * 60 + 1));
}
