// A new player's first minutes, from the loading screen on: what frames cost.
//
//     build/release/FrameBudget [MINUTES]
//
// In another language: LC_ALL=zh_TW build/release/FrameBudget
// Each goal gets a line that says whether it holds; the exit code is 1 unless all do.
// Times are by the wall clock, without waiting for a processor, so other programs hardly count. They are
// taken with a driver that accepts textures and vertices but draws nothing; unpacking a picture at its first
// use is included, and so is mixing the sound, which a real run leaves to the audio thread. A slow frame with
// page faults has touched new memory; in a virtual machine one large page can cost over 10 ms. Every run
// plays the same game, so a frame that is slow in one run only was held up by the machine.
#include "FrameClock.h"
#include "core/save/KESSaveLoadChain.h"
#include "core/save/KESStorageManager.h"
#include "engine/EngineHost.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "game/app/SelfPlayer.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Input.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "platform/program/Program.h"
#include "platform/scene/World.h"

#include <sys/resource.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <thread>

namespace vorpex
{
namespace
{

constexpr int FRAMES_PER_MINUTE = 60 * 60;
constexpr double MEDIAN_MILLISECONDS = 0.5;
constexpr double WORST_MILLISECONDS = 8;

struct Frame {
    double total = 0; // milliseconds; what is neither update nor drawing is waiting
    double update = 0;
    double drawing = 0;
    long pageFaults = 0;
    bool isSaving = false;
    int number = 0;
    std::string place;
    bool IsSlow() const { return total > WORST_MILLISECONDS; }
};

bool Verdict(const char* goal, bool holds)
{
    std::printf("%s: %s\n", holds ? "HOLDS" : "MISSED", goal);
    return holds;
}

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
    return level + (BubbleScreenController::instance()->IsSagaMapCurrent() ? ", map" : ", board");
}

long PageFaults()
{
    rusage usage{};
    getrusage(RUSAGE_THREAD, &usage);
    return usage.ru_minflt + usage.ru_majflt;
}

Frame TimeFrame(World& world)
{
    const auto lastSave = KESFileSaveLoad::GetLastFileSavedPath(); // two files take turns
    Clock::Advance(TimeSpan::FromSeconds(Program::EVEN_FRAME_SECONDS));
    const long faultsBefore = PageFaults();
    const FrameClock clock;
    FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
    const double update = clock.ProcessorMilliseconds();
    FrameLoop::Show();
    const double drawing = clock.ProcessorMilliseconds() - update;
    return {.total = clock.Milliseconds(),
            .update = update,
            .drawing = drawing,
            .pageFaults = PageFaults() - faultsBefore,
            .isSaving = KESStorageManager::IsWritingInBackground() ||
                        KESFileSaveLoad::GetLastFileSavedPath() != lastSave};
}

/// The driver that draws nothing never frees a texture or its buffers of constants: 10 MB a minute, which no
/// real one takes. This fetches the pages for that between the frames. It can't tell them from the game's, so
/// whether the game's own memory grows is for MemoryBudget to say.
void MakeUpForTheDriversLeak()
{
    constexpr std::size_t BYTES = 16 << 20;
    constexpr std::size_t PAGE = 4096;
    const auto block = std::make_unique_for_overwrite<volatile char[]>(BYTES);
    for (std::size_t at = 0; at < BYTES; at += PAGE)
        block[at] = 0;
}

bool MeasureFrames(World& world, SelfPlayer& player, int count)
{
    std::vector<Frame> frames;
    for (int number = 0; number < count; ++number) {
        player.Act();                       // its thinking isn't the game's work
        const bool isCovered = IsLoading(); // StartBench measures those frames
        if (number % 60 == 0)
            MakeUpForTheDriversLeak();
        Frame frame = TimeFrame(world);
        if (isCovered)
            continue;
        frame.number = number;
        frame.place = WhatIsInFront();
        frames.push_back(std::move(frame));
        if (frames.size() < 60) // at the real pace, since another thread is still preparing memory
            std::this_thread::sleep_for(std::chrono::duration<float>(Program::EVEN_FRAME_SECONDS));
    }
    if (frames.size() < 100)
        return Verdict("the game starts", false);
    std::ranges::sort(frames, std::greater(), &Frame::total);
    const double median = frames[frames.size() / 2].total;
    std::printf("%zu frames: median %.2f ms, 99 in 100 under %.2f ms, %td over 8 ms. The worst:\n",
                frames.size(), median, frames[frames.size() / 100].total,
                std::ranges::count_if(frames, &Frame::IsSlow));
    for (const Frame& frame : std::span(frames).first(15))
        std::printf(
            "%6.1f ms = %4.1f update + %4.1f drawing + %4.1f waiting, %4ld page faults, frame %5d: %s%s\n",
            frame.total, frame.update, frame.drawing, frame.total - frame.update - frame.drawing,
            frame.pageFaults, frame.number, frame.place.c_str(), frame.isSaving ? ", saving" : "");
    const bool isMedianQuick = Verdict("the median frame takes under 0.5 ms", median < MEDIAN_MILLISECONDS);
    return Verdict("no frame takes over 8 ms", !frames.front().IsSlow()) && isMedianQuick;
}

/// Leaves the map alone for half a minute.
bool MeasureIdleMap(World& world)
{
    Input::PostTouch(0, TouchPhase::Cancelled,
                     {}); // the player may be aiming, and a finger holds the top rate
    BubbleUIManager::gameInstance()->DismissAllViewsImmediately();
    BubbleGameLogic::instance->OnGameLost();
    BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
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
    return Verdict("an idle map drops to the low frame rate", FrameLoop::TargetFrameRate() < 60);
}

int Run(int minutes)
{
    setenv("GALLIUM_NOOP", "1", true);
    setenv("GALLIUM_THREAD", "0", true); // or frames would wait for that driver's own thread
    Screen::Set(DeviceFacts::Current().screen);
    if (!UseTemporaryDataFolder() || !RenderDevice::Open("FrameBudget", Screen::Width(), Screen::Height()))
        return 1;
    Random::Shared().Seed(1);
    EngineHost::Current().random.Seed(1);
    DeviceFacts::Current().deviceId = "0123456789abcdef";
    Clock::Set(DateTime(2025, 3, 1, 12));
    World world;
    if (!world.LoadScene("Loading"))
        return 1;
    SelfPlayer player;
    const bool isInBudget = MeasureFrames(world, player, minutes * FRAMES_PER_MINUTE);
    if (IsLoading())
        return 1;
    std::printf("%d levels were won in %d minutes.\n", player.LevelsWon(), minutes);
    for (int frame = 0; frame < FRAMES_PER_MINUTE && !IsInLevel(); ++frame) {
        player.Act();
        FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
    }
    const bool doesMapRest = MeasureIdleMap(world);
    world.Quit();
    return Verdict("no error is logged", LoggedErrorCount() == 0) && isInBudget && doesMapRest ? 0 : 1;
}

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    const int minutes = numArguments > 1 ? std::atoi(arguments[1]) : 20;
    return vorpex::Run(std::max(minutes, 1));
}
