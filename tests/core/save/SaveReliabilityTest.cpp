// The program is killed while it saves, and its files are damaged: every next start finds the newest sound
// save.
#include "core/save/BackgroundSaver.h"
#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "platform/base/Random.h"
#include "platform/device/DataFolder.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <thread>

namespace vorpex
{
namespace
{

/// Runs a part of the game's life in a process of its own, which tells numbers through a pipe.
class SeparateRun
{
public:
    using Tell = std::function<void(int)>;
    // The child runs the given life and ends; the parent keeps the reading end of the pipe. The
    // child starts with a copy of the parent's memory, so what it changes there does not come
    // back.
    explicit SeparateRun(const std::function<void(const Tell&)>& life)
    {
        int ends[2];
        if (pipe(ends) != 0)
            throw std::runtime_error("no pipe");
        child = fork();
        if (child == 0) {
            close(ends[0]);
            // A number is far smaller than what a pipe takes in one piece, so a kill cannot leave
            // half of it behind.
            life([&ends](int number) {
                if (write(ends[1], &number, sizeof number) != sizeof number)
                    _exit(1);
            });
            // Leaves without the destructors and exit handlers that the child has inherited, so it
            // does not clean up the parent's folders or finish its test run.
            _exit(0);
        }
        // As long as the parent held a writing end, reading would not report the end of the pipe
        // and LastNumber would wait forever.
        close(ends[1]);
        told = ends[0];
    }
    // Blocks until the child has told a number. If the child ends before that, the read returns
    // nothing and this throws.
    void WaitForNumber()
    {
        if (read(told, &last, sizeof last) != sizeof last)
            throw std::runtime_error("The run ended without a word.");
    }
    void Kill() { kill(child, SIGKILL); }
    /// The last number told before the end; -1 without any.
    int LastNumber()
    {
        // Numbers written before a kill stay in the pipe, so they are still counted here. The loop
        // ends when the child and with it the last writing end is gone.
        for (int number; read(told, &number, sizeof number) == sizeof number;)
            last = number;
        // Closes the pipe and collects the child, so this can be called once for each run.
        close(told);
        waitpid(child, nullptr, 0);
        return last;
    }

private:
    pid_t child = 0;
    int told = 0;
    int last = -1;
};

// Loads in a fresh process, so the answer comes from the files and not from something this process
// still holds in memory. Without a save the answer is 0.
int LoadInANewRun(const std::string& folder)
{
    return SeparateRun([&](const SeparateRun::Tell& tell) {
               AllowAnyErrors();
               SetDataFolder(folder);
               KESPlayerPrefs store(folder);
               store.LoadPrefs();
               tell(store.GetInt("step", 0));
           })
        .LastNumber();
}

// Goes on from the save in the folder and writes the given steps one by one. A step is told after
// its save has finished, so a told number is a promise that it can be loaded.
void SaveFrom(const std::string& folder, int first, int count, const SeparateRun::Tell& tell)
{
    AllowAnyErrors();
    SetDataFolder(folder);
    KESPlayerPrefs store(folder);
    store.LoadPrefs();
    BackgroundSaver saver;
    for (int step = first; step < first + count; ++step) {
        store.DeleteAll();
        store.SetInt("step", step);
        // The length changes from step to step, between 20,000 and 26,000 letters, so a file is
        // usually replaced by one of another size.
        store.SetString("levels", std::string(20'000 + step % 7 * 1000, 'x'));
        // Steps 3, 6, 9 and so on are saved directly and the others in the background, so both
        // ways meet the kill.
        if (step % 3 == 0) {
            store.SavePrefs();
        } else {
            saver.Save(store);
            saver.Finish();
        }
        tell(step);
    }
}

void SaveInANewRun(const std::string& folder, int first, int count)
{
    // LastNumber is called for its waiting: the files are complete when it returns.
    SeparateRun([&](const SeparateRun::Tell& tell) { SaveFrom(folder, first, count, tell); }).LastNumber();
}

TEST(Saves, SurviveBeingKilledAtAnyMoment)
{
    const TemporaryFolder temporary;
    const std::string folder = static_cast<const Path&>(temporary).string();
    // A fixed seed makes the pauses the same in each run of the test.
    Random random(7);
    int finished = 0;
    for (int round = 0; round < 50; ++round) {
        SeparateRun run([&](const SeparateRun::Tell& tell) { SaveFrom(folder, finished + 1, 10, tell); });
        run.WaitForNumber();
        // The pause of up to 20 milliseconds lets the kill fall into different moments of the
        // following saves.
        std::this_thread::sleep_for(std::chrono::microseconds(random.Range(0, 20'000)));
        run.Kill();
        const int told = run.LastNumber();
        const int loaded = LoadInANewRun(folder);
        ASSERT_GE(loaded, told) << "an older save came back in round " << round;
        // The kill may come between a finished save and its telling. With 4 told and step 5
        // already stored, 5 is loaded, but 6 cannot be.
        ASSERT_LE(loaded, told + 1);
        finished = loaded;
    }
    int files = 0;
    for ([[maybe_unused]] const auto& file : std::filesystem::directory_iterator(folder))
        ++files;
    // Two saves and the preferences make three files, which leaves room for a single unfinished
    // one after 50 kills.
    EXPECT_LE(files, 4) << "unfinished files pile up";
}

TEST(Saves, SurviveDamagedFiles)
{
    const TemporaryFolder temporary;
    const std::string folder = static_cast<const Path&>(temporary).string();
    const Path a = KESFileSaveLoad::GetFilePathA(folder);
    const Path b = KESFileSaveLoad::GetFilePathB(folder);
    const Path values = temporary / "preferences.json";
    const auto fill = [](const Path& file, const std::string& bytes) {
        ASSERT_TRUE(WriteFileAtomically(file, bytes));
    };
    std::string noise(5000, ' ');
    Random random(1);
    for (char& byte : noise)
        byte = static_cast<char>(random.Next());

    // Save 3 lies in file A, save 4 in file B.
    const struct {
        const char* what;
        std::function<void()> damage;
        int expected;
    } examples[] = {
        {"the newest is cut off", [&] { std::filesystem::resize_file(b, 7000); }, 3},
        {"the newest is empty", [&] { fill(b, ""); }, 3},
        {"the newest is noise", [&] { fill(b, noise); }, 3},
        {"the older one is noise", [&] { fill(a, noise); }, 4},
        {"both have changed places",
         [&] {
             std::filesystem::rename(a, temporary / "c");
             std::filesystem::rename(b, a);
             std::filesystem::rename(temporary / "c", b);
         },
         4},
        {"the note about the last file is lost", [&] { std::filesystem::remove(values); }, 4},
        {"the note is noise", [&] { fill(values, noise); }, 4},
        {"everything is noise", [&] { fill(a, noise), fill(b, noise), fill(values, noise); }, 0},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.what);
        // An empty folder makes the four saves take the same turns again, so save 4 is in file B
        // for each example.
        for (const auto& file : std::filesystem::directory_iterator(folder))
            std::filesystem::remove(file.path());
        SaveInANewRun(folder, 1, 4);
        example.damage();
        EXPECT_EQ(LoadInANewRun(folder), example.expected);
        // One more save after the damage must become the newest, whichever file the start before
        // it had to use.
        SaveInANewRun(folder, 5, 1);
        EXPECT_EQ(LoadInANewRun(folder), 5);
    }
}

} // namespace
} // namespace vorpex
