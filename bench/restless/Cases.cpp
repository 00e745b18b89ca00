/*
 * Plays each numbered case as a row of forked processes, one after the other. A child gets a copy
 * of the run and can hand nothing back in memory, so it writes a diary into the case's temporary
 * folder, which the parent reads before it forks the next start. A case ends when its diary says
 * that it is finished, or at the first start that ends badly. The tables of the finished diaries
 * are summed and printed at the end.
 */
#include "Cases.h"

#include "RestlessPlayer.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "support/TemporaryFolder.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <map>

namespace vorpex
{
namespace
{

using MakePlayer = std::function<std::unique_ptr<RestlessPlayer>(RestlessRun&)>;
using Counts = std::map<std::string, std::int64_t>;

constexpr const char* DIARY_FILE = "diary.json";

/// A player in a process of his own.
class Start
{
public:
    // The fork happens in the member's initialization, so two processes run this body. The parent
    // returns with the child's number, and the child plays and never leaves the constructor.
    Start(RestlessRun& run, const MakePlayer& makePlayer, bool (RestlessPlayer::*play)()) : child(fork())
    {
        constexpr unsigned SECONDS_UNTIL_HUNG = 500;
        if (child < 0)
            throw std::system_error(errno, std::generic_category(), "No process for the player");
        if (child > 0)
            return;
        // When the time is up, SIGALRM ends the child, and EndsWell sees a signal instead of
        // waiting for ever.
        alarm(SECONDS_UNTIL_HUNG);
        const bool isSound = (*makePlayer(run).*play)();
        // Returning instead would let the child go on with the parent's loop over the cases.
        std::exit(isSound ? EXIT_SUCCESS : EXIT_FAILURE);
    }

    bool EndsWell() const
    {
        int status = 0;
        waitpid(child, &status, 0);
        if (WIFSIGNALED(status))
            std::printf("ended by signal %d\n", WTERMSIG(status));
        // A status of 0 means both that no signal came and that the exit code was 0.
        return status == 0;
    }

private:
    pid_t child;
};

/// Some follow a start in vain.
bool PlayStart(RestlessRun& run, const MakePlayer& makePlayer)
{
    // These are starts 1, 5, 9 and so on. Start 0 is not among them, since nothing can have been
    // saved before it.
    if (run.startNumber % 4 == 1 && !Start(run, makePlayer, &RestlessPlayer::StartInVain).EndsWell())
        return false;
    return Start(run, makePlayer, &RestlessPlayer::Play).EndsWell();
}

/// The diary at its end; nothing when it failed.
std::optional<Json> PlayCase(int number, bool isTraced, const MakePlayer& makePlayer)
{
    const TemporaryFolder folder;
    RestlessRun run{.caseNumber = number, .folder = folder, .isTraced = isTraced};
    for (; !run.diary["isFinished"].BoolOr(false); ++run.startNumber) {
        if (!PlayStart(run, makePlayer)) {
            std::printf("case %d FAILED in start %d\n", number, run.startNumber);
            return std::nullopt;
        }
        // A start that ended well has kept its diary, in RestlessPlayer::End.
        run.diary = *Json::Parse(ReadFile(folder / DIARY_FILE).value()).AsObject();
    }
    return run.diary;
}

void AddCounts(Counts& sums, const Json& counts)
{
    // A case without complaints has null here, which adds nothing.
    if (const JsonObject* entries = counts.AsObject())
        for (const auto& [name, count] : *entries)
            sums[name] += count.LongOr(0);
}

void PrintCounts(const char* title, const Counts& counts)
{
    std::vector<std::string> parts;
    for (const auto& [name, count] : counts)
        parts.push_back(name + " " + std::to_string(count));
    std::printf("%s: %s\n", title, Join(parts, ", ").c_str());
}

} // namespace

void RestlessRun::KeepDiary() const
{
    if (const FileResult result = WriteFileAtomically(folder / DIARY_FILE, Json(diary).Write()); !result)
        throw std::runtime_error(result.message);
}

int PlayRestlessCases(int numArguments, char** arguments, const MakePlayer& makePlayer)
{
    std::vector<std::string> words(arguments + 1, arguments + numArguments);
    const bool isTraced = std::erase(words, "--trace") > 0;
    // For example, "5 20" plays the cases 20 to 24. The flag has been taken out before, so it may
    // stand anywhere.
    const std::optional<int> cases = words.size() > 0 ? ParseInt(words[0]) : 100;
    const std::optional<int> first = words.size() > 1 ? ParseInt(words[1]) : 0;
    if (!cases || !first || words.size() > 2) {
        std::fprintf(stderr, "Usage: %s [cases] [first case] [--trace]\n", arguments[0]);
        return 2;
    }
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // a child must not inherit unprinted text

    int passed = 0, unhappy = 0, failures = 0;
    Counts events, places, complaints;
    for (int number = *first; number < *first + *cases; ++number) {
        const std::optional<Json> diary = PlayCase(number, isTraced, makePlayer);
        if (!diary) {
            ++failures;
            continue;
        }
        const bool isContent = (*diary)["complaints"].IsNull();
        ++(isContent ? passed : unhappy);
        std::printf("case %d %s\n", number, isContent ? "passed" : "had complaints");
        AddCounts(events, (*diary)["events"]);
        AddCounts(places, (*diary)["places"]);
        AddCounts(complaints, (*diary)["complaints"]);
    }
    PrintCounts("Events", events);
    PrintCounts("Where they fell", places);
    PrintCounts("Complaints", complaints);
    // A case is finished only when its events number exactly EVENTS_IN_CASE, so the product is
    // their true sum.
    std::printf("%d cases passed, %d had complaints, %d failed; %d events\n", passed, unhappy, failures,
                (passed + unhappy) * RestlessPlayer::EVENTS_IN_CASE);
    // Complaints make the whole run fail too, though their cases were played to the end.
    return passed == *cases ? EXIT_SUCCESS : EXIT_FAILURE;
}

} // namespace vorpex
