// Starts the game on played saves with one wrong value each: every key, and every value in the JSON that keys
// hold, is dropped, made another kind, and made extreme.
//     WrongSaveValues [regular expression for the places to try]
//
// Each time the player must keep what other keys hold and be able to play on, without an error after loading.
// Build it with the sanitizers (the debug preset) to notice overflows too. After a crash or a hang, the last
// line names the case.
#include "play/PlayedSave.h"

#include <cstdio>
#include <regex>
#include <set>
#include <unistd.h>

using namespace vorpex;

int main(int numArguments, char** arguments)
{
    constexpr unsigned SECONDS_UNTIL_HANG = 120;
    const std::regex wanted(numArguments > 1 ? arguments[1] : "");
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    int cases = 0;
    int failures = 0;
    for (const auto moment : {PlayedSave::Moment::BeforeTheWinningShot, PlayedSave::Moment::AmongObstacles}) {
        const PlayedSave played(moment);
        for (const SaveContents::Place& place : played.Contents().Places()) {
            if (!std::regex_search(place.Name(), wanted))
                continue;
            // For a flag, most damages are the same.
            std::set<std::string> tried{played.Contents().Serialize()};
            for (const Damage& damage : DAMAGES) {
                SaveContents save = played.Contents();
                save.Apply(damage, place.path);
                if (!tried.insert(save.Serialize()).second)
                    continue;
                std::printf("case %d, %s: %s\n", ++cases, place.Name().c_str(), damage.name);
                alarm(SECONDS_UNTIL_HANG);
                const std::string faults = played.FaultsWith(save, place.path.front());
                if (faults.empty())
                    continue;
                ++failures;
                std::printf("FAILED: %s\n", faults.c_str());
            }
        }
    }
    std::printf("%d of %d cases failed\n", failures, cases);
    return failures > 0 || cases == 0;
}
