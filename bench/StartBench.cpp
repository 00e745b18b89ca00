// How long the game takes from the start of its process to its first picture and to the end of its first
// update, by phase, for a player who has consented.
//
//     SDL_VIDEODRIVER=offscreen build/release/StartBench [RUNS]
//
// Processor time counts all threads; on a busy machine it tells more than the time that passed.
#include "core/app/KESAppManager.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/World.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"
#include "support/TemporaryFolder.h"

#include <GLES3/gl3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <ctime>

namespace vorpex
{
namespace
{

// Runs the game's start in a new process for each sample and prints the median time of each phase.
// Compare collects one Times per call of RunProcess, whose child executes this program again with
// "--once"; main then leads to StartOnce, which sends its Times back through a pipe as raw bytes.
// In StartOnce, finish(phase) books everything since the previous mark on that phase, so each call
// must directly follow the work it names. The enumerators index both Times and PHASE_NAMES, so the
// two lists must keep the same order.
enum Phase { Program, Driver, Scene, FirstPicture, MainScene, FirstUpdate, Drawing };
constexpr std::array PHASE_NAMES = {"program and libraries",
                                    "window and graphics driver",
                                    "loading scene",
                                    "its first frame",
                                    "main scene",
                                    "first update",
                                    "frames between"};

// Serves both as a reading of the two clocks and as a span between two readings. The zeros matter:
// finish adds to the entries of a fresh Times.
struct Moment {
    double passed = 0; // milliseconds
    double processor = 0;
    static Moment Now()
    {
        const auto read = [](clockid_t clock) {
            timespec time{};
            clock_gettime(clock, &time);
            return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
        };
        // The monotonic clock is common to all processes, so a child can subtract a time taken
        // before its exec. The other clock counts this process alone.
        return {read(CLOCK_MONOTONIC), read(CLOCK_PROCESS_CPUTIME_ID)};
    }
};
using Times = std::array<Moment, PHASE_NAMES.size()>;

/// The same steps as main(), in a process of its own. `begin` is when it was started.
void StartOnce(double begin, int results)
{
    Times times;
    // Processor time starts at 0 because a forked child's clock does, and exec doesn't reset it.
    Moment last{begin, 0};
    const auto finish = [&](Phase phase) {
        const Moment now = Moment::Now();
        // Added instead of assigned, since MainScene and Drawing are booked once per pass of the
        // loop below.
        times.at(phase).passed += now.passed - last.passed;
        times.at(phase).processor += now.processor - last.processor;
        last = now;
    };
    finish(Program);
    const TemporaryFolder saves;
    SetDataFolder(saves);
    KESUserDataRightsFlagHandler::instance().DesignateByCountry();
    KESUserDataRightsFlagHandler::instance().UserConsentApproved();
    last = Moment::Now(); // that was an earlier run's work
    Screen::Set(DeviceFacts::Current().screen);
    if (!RenderDevice::Open("StartBench", Screen::Width(), Screen::Height()))
        std::exit(1);
    RenderDevice::BeginFrame();
    RenderDevice::Present();
    // Waits for the driver, whose work would otherwise be booked on a later phase.
    glFinish();
    finish(Driver);
    World world;
    if (!world.LoadScene("Loading"))
        std::exit(1);
    finish(Scene);
    const auto draw = [] {
        FrameLoop::Draw();
        RenderDevice::Present();
        glFinish();
    };
    FrameLoop::Advance(world, 1.0f / 60);
    draw();
    finish(FirstPicture);
    while (!FrameLoop::IsQuitRequested()) {
        FrameLoop::Advance(world, 1.0f / 60);
        // Leaves before finish(MainScene), so the Advance that performed the first update is
        // booked on FirstUpdate. Earlier ones count as MainScene, and their drawing as Drawing.
        if (KESAppManager::instance && KESAppManager::instance->FirstUpdatePerformed())
            break;
        finish(MainScene);
        draw();
        finish(Drawing);
    }
    finish(FirstUpdate);
    if (FrameLoop::IsQuitRequested())
        std::exit(1);
    // Both ends run the same program, so the bytes mean the same to them. Seven phases of two
    // doubles are 112 bytes, few enough for a pipe to take in one piece.
    if (write(results, &times, sizeof times) != sizeof times)
        std::exit(1);
}

Times RunProcess(const char* program)
{
    int ends[2];
    if (pipe(ends) != 0)
        std::exit(1);
    const pid_t child = fork();
    if (child == 0) {
        const std::string begin = std::to_string(Moment::Now().passed);
        const std::string results = std::to_string(ends[1]);
        // The pipe's write end stays open across exec, so its number is enough for the new program
        // to find it. execl returns only if it fails.
        execl(program, program, "--once", begin.c_str(), results.c_str(), nullptr);
        std::_Exit(1);
    }
    // While the parent held this end open, the read below would wait forever for a child that died
    // without writing.
    close(ends[1]);
    Times times;
    const bool isComplete = read(ends[0], &times, sizeof times) == sizeof times;
    close(ends[0]);
    waitpid(child, nullptr, 0);
    if (!isComplete)
        std::exit(1); // the child has told why
    return times;
}

void Print(const char* name, double passed, double processor)
{
    std::printf("%-28s %8.0f ms %8.0f ms\n", name, passed, processor);
}

/// Medians of all runs.
void Compare(const char* program, int runs)
{
    std::vector<Times> all;
    for (int i = 0; i < runs; ++i)
        all.push_back(RunProcess(program));
    const auto median = [&all](std::size_t phase, double Moment::* field) {
        std::vector<double> values;
        for (const Times& times : all)
            values.push_back(times.at(phase).*field);
        // Puts the median in its place without sorting the rest: the fifth smallest of 9 values,
        // and the upper middle one of an even number. It needs at least one run, which main
        // ensures.
        std::nth_element(values.begin(), values.begin() + values.size() / 2, values.end());
        return values[values.size() / 2];
    };
    std::printf("%-28s %11s %11s\n", "", "passed", "processor");
    Moment sum;
    for (std::size_t i = 0; i < PHASE_NAMES.size(); ++i) {
        const Moment phase{median(i, &Moment::passed), median(i, &Moment::processor)};
        Print(PHASE_NAMES.at(i), phase.passed, phase.processor);
        // The totals add up the phases' medians; they aren't medians of the runs' totals.
        sum = {sum.passed + phase.passed, sum.processor + phase.processor};
        if (i == FirstPicture)
            Print("= to the first picture", sum.passed, sum.processor);
    }
    Print("= to the first update's end", sum.passed, sum.processor);
}

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    if (numArguments == 4 && std::string(arguments[1]) == "--once") {
        vorpex::StartOnce(std::atof(arguments[2]), std::atoi(arguments[3]));
        std::_Exit(0); // nothing may save after its folder has gone
    }
    // Text that isn't a number becomes 0 in atoi and is raised to 1 run.
    vorpex::Compare("/proc/self/exe", numArguments > 1 ? std::max(1, std::atoi(arguments[1])) : 9);
}
