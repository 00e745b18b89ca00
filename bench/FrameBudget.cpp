// A new player's first minutes, from the loading screen on: what frames cost, and how much memory it takes.
//
//     build/release/FrameBudget [MINUTES]           frame times
//     build/release/FrameBudget --memory [MINUTES]  memory, with the software driver
//
// In another language: LC_ALL=zh_TW build/release/FrameBudget
// Times are the main thread's processor time, so other programs hardly count. They are taken with a driver
// that accepts textures and vertices but draws nothing; unpacking a picture at its first use is included,
// and so is mixing the sound, which a real run leaves to the audio thread. Waiting for the disk is no
// processor time, so frames that save are also given by the wall clock. A slow frame with page faults has
// touched new memory; in a virtual machine one large page can cost over 10 ms.
#include "ThreadTime.h"
#include "core/save/KESSaveLoadChain.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "game/app/SelfPlayer.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "platform/program/Program.h"
#include "platform/scene/World.h"

#include <GLES3/gl3.h>
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>

namespace vorpex
{
namespace
{

constexpr int FRAMES_PER_MINUTE = 60 * 60;
constexpr double BUDGET_MILLISECONDS = 8;

struct Frame {
    double update = 0; // milliseconds
    double drawing = 0;
    double byWallClock = 0;
    long pageFaults = 0;
    bool hasSaved = false;
    int number = 0;
    std::string place;
    double Total() const { return update + drawing; }
    bool IsSlow() const { return Total() > BUDGET_MILLISECONDS; }
};

bool IsLoading()
{
    return !BubbleGameLogic::IsInitialized() || DOVLoadingScreenController::instance;
}

bool IsInLevel()
{
    return BubbleGameLogic::instance->CanShoot() && !BubbleUIManager::gameInstance()->IsViewDisplayed();
}

std::string WhatIsInFront()
{
    const std::string level =
        "level " + std::to_string(BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1);
    if (const KESIPresentableUIView* view = BubbleUIManager::gameInstance()->GetTopDisplayedView())
        return level + ", " + dynamic_cast<const Component&>(*view).Object().Name();
    return level + (BubbleScreenController::Instance()->IsSagaMapCurrent() ? ", map" : ", board");
}

long PageFaults()
{
    rusage usage{};
    getrusage(RUSAGE_THREAD, &usage);
    return usage.ru_minflt + usage.ru_majflt;
}

Frame TimeFrame(World& world)
{
    using WallClock = std::chrono::steady_clock;
    const auto lastSave = KESFileSaveLoad::GetLastFileSavedPath(); // two files take turns
    const long faultsBefore = PageFaults();
    const WallClock::time_point wallStart = WallClock::now();
    const double start = ThreadMilliseconds();
    FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
    const double updated = ThreadMilliseconds();
    FrameLoop::Show();
    return {.update = updated - start,
            .drawing = ThreadMilliseconds() - updated,
            .byWallClock = std::chrono::duration<double, std::milli>(WallClock::now() - wallStart).count(),
            .pageFaults = PageFaults() - faultsBefore,
            .hasSaved = KESFileSaveLoad::GetLastFileSavedPath() != lastSave};
}

void ReportSaves(std::vector<Frame> frames)
{
    std::erase_if(frames, [](const Frame& frame) { return !frame.hasSaved; });
    if (frames.empty())
        return;
    const auto report = [&frames](const char* clock, auto timeOf) {
        std::vector<double> times;
        for (const Frame& frame : frames)
            times.push_back(std::invoke(timeOf, frame));
        std::ranges::sort(times);
        std::printf("%zu frames saved, in %s: median %.1f ms, worst %.1f ms, %td over 8 ms.\n", times.size(),
                    clock, times[times.size() / 2], times.back(),
                    times.end() - std::ranges::upper_bound(times, BUDGET_MILLISECONDS));
    };
    report("processor time", &Frame::Total);
    report("wall time", &Frame::byWallClock);
}

void MeasureFrames(World& world, SelfPlayer& player, int count)
{
    std::vector<Frame> frames;
    for (int number = 0; number < count; ++number) {
        player.Act();                       // its thinking isn't the game's work
        const bool isCovered = IsLoading(); // StartBench measures those frames
        Frame frame = TimeFrame(world);
        if (isCovered)
            continue;
        frame.number = number;

        frame.place = WhatIsInFront();
        frames.push_back(std::move(frame));
    }
    if (frames.size() < 100)
        return LogError("The game didn't start.");
    std::ranges::sort(frames, std::greater(), &Frame::Total);
    std::printf("%zu frames: median %.2f ms, 99 in 100 under %.2f ms, %td over 8 ms. The worst:\n",
                frames.size(), frames[frames.size() / 2].Total(), frames[frames.size() / 100].Total(),
                std::ranges::count_if(frames, &Frame::IsSlow));
    for (const Frame& frame : std::span(frames).first(15))
        std::printf("%6.1f ms = %4.1f update + %4.1f drawing, %4ld page faults, frame %5d: %s%s\n",
                    frame.Total(), frame.update, frame.drawing, frame.pageFaults, frame.number,
                    frame.place.c_str(), frame.hasSaved ? ", saved" : "");
    ReportSaves(std::move(frames));
}

void MeasureMemory(World& world, SelfPlayer& player, int count)
{
    constexpr int FRAMES_FOR_PICTURE = 30; // drawing in software is slow
    for (int number = 1; number <= count; ++number) {
        player.Act();
        FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
        if (number % FRAMES_FOR_PICTURE == 0) {
            FrameLoop::Draw();
            RenderDevice::Present();
            glFinish(); // waits for the driver, as a display would
        }
    }
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    std::printf("At most %ld MB were resident, the driver and all libraries included.\n",
                usage.ru_maxrss >> 10);
}

/// Leaves the map alone for half a minute.
void MeasureIdleMap(World& world)
{
    BubbleUIManager::gameInstance()->DismissAllViewsImmediately();
    BubbleGameLogic::instance->OnGameLost();
    BubbleScreenController::Instance()->TransitionToSagaMapScreen(false, true);
    float lastAtTopRate = 0;
    for (float seconds = 0; seconds < 30;) {
        const float frameSeconds = 1.0f / static_cast<float>(FrameLoop::TargetFrameRate());
        FrameLoop::Advance(world, frameSeconds);
        seconds += frameSeconds;
        if (FrameLoop::TargetFrameRate() >= 60)
            lastAtTopRate = seconds;
    }
    std::printf("Left alone (%s): %d frames a second from %.1f s on.\n", WhatIsInFront().c_str(),
                FrameLoop::TargetFrameRate(), lastAtTopRate);
}

int Run(bool measuresMemory, int minutes)
{
    if (!measuresMemory)
        setenv("GALLIUM_NOOP", "1", true);
    Screen::Set(DeviceFacts::Current().screen);
    if (!UseTemporaryDataFolder() || !RenderDevice::Open("FrameBudget", Screen::Width(), Screen::Height()))
        return 1;
    World world;
    if (!world.LoadScene("Loading"))
        return 1;
    SelfPlayer player;
    (measuresMemory ? MeasureMemory : MeasureFrames)(world, player, minutes * FRAMES_PER_MINUTE);
    if (IsLoading())
        return 1;
    std::printf("%d levels were won in %d minutes.\n", player.LevelsWon(), minutes);
    for (int frame = 0; frame < FRAMES_PER_MINUTE && !IsInLevel(); ++frame) {
        player.Act();
        FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
    }
    MeasureIdleMap(world);
    world.Quit();
    return LoggedErrorCount() > 0;
}

} // namespace
} // namespace vorpex

int main(int count, char** arguments)
{
    const bool measuresMemory = count > 1 && std::string_view(arguments[1]) == "--memory";
    const int minutes = count > 1 + measuresMemory ? std::atoi(arguments[count - 1]) : 20;
    return vorpex::Run(measuresMemory, std::max(minutes, 1));
}
