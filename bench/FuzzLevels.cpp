// Damages level texts in many ways, loads them and plays on whatever came of them:
//     FuzzLevels [cases] [first case]
//
// Build it with the sanitizers (the debug preset). When a case crashes or hangs, its number is the last thing
// printed; that number alone brings it back. Keep what broke as an example in LevelTextTest.
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "platform/base/Log.h"
#include "support/Folders.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include <csignal>
#include <unistd.h>

// Every finding of the sanitizers ends in a signal, which reports the case.
extern "C" const char* __asan_default_options()
{
    // Faults must reach ReportCase, so ASan is told to leave SIGSEGV and SIGABRT alone. With the
    // last option, a request for too much memory fails as it would in an ordinary program instead
    // of ending the run.
    return "abort_on_error=1:handle_abort=0:handle_segv=0:allocator_may_return_null=1";
}
extern "C" const char* __ubsan_default_options()
{
    return "abort_on_error=1:print_stacktrace=1";
}

using namespace vorpex;

namespace
{

// Written by the loop in main and read by ReportCase, which can interrupt that loop anywhere. A
// handler is given nothing but the signal number, so the case has to be global.
std::atomic<long> currentCase = 0;

void ReportCase(int signalNumber)
{
    char line[80];
    const int length =
        std::snprintf(line, sizeof line, "case %ld: signal %d\n", currentCase.load(), signalNumber);
    [[maybe_unused]] const auto written = write(STDERR_FILENO, line, length);
    // Leaves without destructors or exit handlers, since they could trip over whatever the failing
    // case left behind.
    _exit(1);
}

std::vector<std::string> LoadTexts()
{
    std::vector<std::string> texts;
    for (const auto& file : std::filesystem::directory_iterator(SourceFolder() / "assets/levels"))
        if (file.path().filename().string().starts_with("level-"))
            texts.push_back(ReadFile(file.path()).value_or(""));
    // Folders are listed in no fixed order, but a case picks its text by index. Sorting keeps a
    // case number tied to the same text, as long as no level file is added or removed.
    std::ranges::sort(texts);
    // The form in which boards are stored has more keys.
    for (std::size_t i = 0; i < 30; ++i) {
        // Needs at least 30 level files. With exactly 30, indices 0 to 29 hold the files and 30 to
        // 59 the same boards as saved. An undamaged file that doesn't load ends the run at once.
        BubbleBoard board;
        if (!LoadDataFromJson(board, texts[i]))
            std::exit(1);
        texts.push_back(SaveDataToJson(board));
    }
    return texts;
}

Json AnyValue(Random& random)
{
    // Values at the edges of what a reader expects: the lowest and highest 32-bit int and one past
    // it, fractions, wrong types, and texts that themselves parse as JSON.
    const Json values[] = {0,
                           -1,
                           1,
                           11,
                           12,
                           1000,
                           2147483647,
                           -2147483648LL,
                           2147483648LL,
                           1e300,
                           -0.5,
                           6.5f,
                           true,
                           Json(),
                           "",
                           "BubbleBasic",
                           "BubbleEffectorFirefly",
                           "BulletFireball",
                           "AAAA",
                           "{}",
                           "[1,2]",
                           JsonArray(),
                           JsonObject(),
                           JsonArray{-1, 40}};
    return values[random.Range(0, std::size(values))];
}

/// Replaces, removes or repeats one value somewhere inside.
void DamageValue(Json& json, Random& random)
{
    // Goes one level deeper seven times in eight. Otherwise, or when the object is empty, the
    // later branches don't apply either and the whole object is replaced by AnyValue.
    if (JsonObject* object = json.AsObject(); object && !object->empty() && random.Range(0, 8) > 0) {
        auto& [key, value] = object->begin()[random.Range(0, static_cast<int>(object->size()))];
        // The key is copied because the original lives inside the member being erased.
        if (random.Range(0, 12) == 0)
            object->erase(std::string(key));
        else
            DamageValue(value, random);
    } else if (JsonArray* array = json.AsArray(); array && !array->empty() && random.Range(0, 8) > 0) {
        Json& value = (*array)[random.Range(0, static_cast<int>(array->size()))];
        // Adds 1 to 39 copies at the end. The value is copied first, as the array may move its
        // elements while it grows.
        if (random.Range(0, 12) == 0)
            array->insert(array->end(), random.Range(1, 40), Json(value));
        else
            DamageValue(value, random);
    } else if (const std::string* text = json.AsText(); text && random.Range(0, 4) > 0) {
        // Texts inside the text hold records too.
        std::optional<Json> inner = Json::TryParse(*text);
        // A text that parses to a lone value isn't a record and is damaged as letters below.
        if (inner && (inner->AsObject() || inner->AsArray())) {
            DamageValue(*inner, random);
            json = inner->Write();
        } else {
            // Repeats up to 29 of the first letters somewhere in the text: "abc" with place 3 and
            // two letters becomes "abcab". The + 1 allows the very end as a place, and keeps the
            // range valid for an empty text, which stays empty.
            std::string letters = *text;
            letters.insert(random.Range(0, static_cast<int>(letters.size()) + 1),
                           letters.substr(0, random.Range(0, 30)));
            json = std::move(letters);
        }
    } else {
        json = AnyValue(random);
    }
}

std::string DamageBytes(std::string text, Random& random)
{
    // One to four damages. An empty text stops the loop, because it has no place left to pick.
    for (int i = random.Range(1, 5); i > 0 && !text.empty(); --i) {
        const int place = random.Range(0, static_cast<int>(text.size()));
        const int kind = random.Range(0, 3);
        // Overwrites one byte with any value, cuts out up to 39 bytes, or repeats a piece of up to
        // 39 elsewhere. Pieces that reach past the end are simply cut short.
        if (kind == 0)
            text[place] = static_cast<char>(random.Range(0, 256));
        else if (kind == 1)
            text.erase(place, random.Range(1, 40));
        else
            text.insert(place,
                        text.substr(random.Range(0, static_cast<int>(text.size())), random.Range(1, 40)));
    }
    return text;
}

// One case in four gets damaged bytes, which may no longer parse; the others get one to five
// damaged values and are written out as JSON again. Every choice comes from the given generator,
// so an equal seed gives an equal text.
std::string TextOfCase(const std::vector<std::string>& texts, Random& random)
{
    const std::string& text = texts[random.Range(0, static_cast<int>(texts.size()))];
    if (random.Range(0, 4) == 0)
        return DamageBytes(text, random);
    Json json = Json::Parse(text);
    for (int i = random.Range(1, 6); i > 0; --i)
        DamageValue(json, random);
    return json.Write();
}

void PlayOn(BubbleBoard& board, Random& random)
{
    EngineHost& host = EngineHost::Current();
    for (int i = 0; i < 4; ++i) {
        const auto type = BulletBubbleType(random.Range(0, 8));
        BulletBubblePtr shot = BulletBubble::NewBulletOfBulletType(type);
        // A basic bullet needs a colour, so it is made anew with one that the board hands out.
        if (type == BulletBubbleType::Basic)
            shot = std::make_shared<BulletBubbleBasic>(board.GetNextBulletColor());
        // The type is captured by value, since the host keeps this function after the loop's
        // variables are gone.
        host.isLoadedShotFireball = [type] { return type == BulletBubbleType::Fireball; };
        const float angle = random.Range(-200.0f, 20.0f);
        // The result is dropped; the call is only there to be run with a blindly chosen place, -1
        // included.
        shot->GetAffectedArea(board, {random.Range(-1, 14), random.Range(-1, 12)}, angle);
        board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(shot, angle), MoveMode::Fire);
    }
}

void RunCase(const std::vector<std::string>& texts, long number)
{
    // Two generators start from the case number: this one for the damage and the shots, the host's
    // for what the engine draws. Nothing drawn in earlier cases carries over.
    Random random(number);
    EngineHost::Current().random.Seed(number);
    const std::string text = TextOfCase(texts, random);
    BubbleBoard board;
    // A refused text is no failure. The game goes on with whatever the board holds after the
    // attempt.
    LoadDataFromJson(board, text);
    PlayOn(board, random);
    BubbleBoard again;
    const std::string saved = SaveDataToJson(board);
    // Whatever a board has become, its saved form must load again. If not, the abort raises
    // SIGABRT and ReportCase names the case.
    if (!LoadDataFromJson(again, saved)) {
        std::fprintf(stderr, "%s\n", saved.c_str());
        std::abort();
    }
}

} // namespace

int main(int argc, char** argv)
{
    const long numCases = argc > 1 ? std::atol(argv[1]) : 100'000;
    const long firstCase = argc > 2 ? std::atol(argv[2]) : 1;
    // Drops the engine's log lines, which would bury the report of a case.
    SetLogSink([](LogLevel, std::string_view) {});
    for (const int signalNumber : {SIGSEGV, SIGABRT, SIGFPE, SIGALRM, SIGILL})
        std::signal(signalNumber, &ReportCase);
    EngineHost::Current().getFireballBounceLimit = [] { return 3; };
    const std::vector<std::string> texts = LoadTexts();
    // Asking for a single case also prints its text. A fresh generator with the same seed makes
    // the same draws as RunCase will, so "FuzzLevels 1 4711" shows the very text that case 4711
    // loads.
    if (numCases == 1) {
        Random random(firstCase);
        std::puts(TextOfCase(texts, random).c_str());
    }
    for (currentCase = firstCase; currentCase < firstCase + numCases; ++currentCase) {
        // Each call replaces the alarm still pending, so the five seconds start again with every
        // case. A case that hangs ends in SIGALRM and is reported like a crash.
        alarm(5); // seconds; a case takes less than a thousandth
        RunCase(texts, currentCase);
    }
    std::printf("%ld cases\n", numCases);
}
