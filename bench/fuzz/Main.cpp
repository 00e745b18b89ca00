// libFuzzer's side: it calls the functions at the end of this file.
#include "Entrance.h"

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Random.h"

#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <map>
#include <stdexcept>

using namespace vorpex;

// libFuzzer's own mutation of bytes. It works in place and returns the new size, which is at most
// maximumSize.
extern "C" std::size_t LLVMFuzzerMutate(std::uint8_t* data, std::size_t size, std::size_t maximumSize);

namespace
{

// Set by LLVMFuzzerInitialize, which libFuzzer calls before it runs an input.
const Entrance* entrance = nullptr;

Json AnyValue(Random& random)
{
    // Limits of the 32-bit and 64-bit integers, a number too large for either, empty containers
    // and texts: values that readers of numbers, lists and formats are likely to meet unprepared.
    static const Json VALUES[] = {0,
                                  -1,
                                  1,
                                  11,
                                  1000,
                                  2147483647,
                                  -2147483648LL,
                                  9223372036854775807LL,
                                  1e300,
                                  -0.5,
                                  true,
                                  Json(),
                                  "",
                                  "{0}",
                                  "\xED\xA0\x80",
                                  JsonArray(),
                                  JsonObject(),
                                  JsonArray{-1, 40}};
    return VALUES[random.Range(0, static_cast<int>(std::size(VALUES)))];
}

std::string DamageText(std::string text)
{
    // The mutation can only grow a text inside the buffer it gets. A text of 10 characters is 74
    // long meanwhile and is then cut to the size returned, so it gains 64 at most.
    constexpr std::size_t ROOM = 64;
    const std::size_t size = text.size();
    text.resize(size + ROOM);
    text.resize(LLVMFuzzerMutate(reinterpret_cast<std::uint8_t*>(text.data()), size, text.size()));
    return text;
}

/// Replaces, removes or repeats one value somewhere inside, also in JSON that texts hold.
void DamageValue(Json& json, Random& random)
{
    // Nine times in ten the walk goes one level deeper. Otherwise, and for empty containers,
    // numbers, booleans and null, the last branch replaces the whole value.
    if (JsonObject* object = json.AsObject(); object && !object->empty() && random.Range(0, 10) > 0) {
        auto& [key, value] = object->begin()[random.Range(0, static_cast<int>(object->size()))];
        // One time in twenty the entry goes. The key is copied for that, because it is a reference
        // into the entry being erased.
        if (random.Range(0, 20) == 0)
            object->erase(std::string(key));
        else
            DamageValue(value, random);
    } else if (JsonArray* array = json.AsArray(); array && !array->empty() && random.Range(0, 10) > 0) {
        Json& value = (*array)[random.Range(0, static_cast<int>(array->size()))];
        // Appends 1 to 39 copies of the chosen element, since the upper end of Range is excluded.
        if (random.Range(0, 20) == 0)
            array->insert(array->end(), random.Range(1, 40), Json(value));
        else
            DamageValue(value, random);
    } else if (const std::string* text = json.AsText(); text && random.Range(0, 5) > 0) {
        std::optional<Json> inner = Json::TryParse(*text);
        // Only objects and arrays inside a text are walked into. The text "12" parses too, but as
        // a number, so its characters are damaged instead.
        if (inner && (inner->AsObject() || inner->AsArray())) {
            DamageValue(*inner, random);
            // Written back as a text, so the outer JSON stays well formed however the inner one
            // was changed.
            json = inner->Write();
        } else {
            json = DamageText(*text);
        }
    } else {
        json = AnyValue(random);
    }
}

} // namespace

// The address sanitizer looks for a function of this name when the program starts and reads its
// options from the result.
extern "C" const char* __asan_default_options()
{
    return "detect_leaks=0"; // the game's own at its end are what ./test --sanitizers looks for
}

extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    static const std::map<std::string, const Entrance*> ENTRANCES{
        {"levels", &levels},
        {"links", &links},
        {"pictures", &pictures},
        {"promotions", &promotions},
        {"remote-values", &remoteValues},
        {"saves", &saves},
        {"templates", &templates},
    };
    // FUZZ_ENTRANCE must hold one of the names above; at() throws for another.
    entrance = ENTRANCES.at(std::getenv("FUZZ_ENTRANCE"));
    if (const char* folder = std::getenv("FUZZ_SEEDS")) {
        int number = 0;
        // The files are named 1, 2, 3 and so on, in the order of the seeds.
        for (const std::string& seed : entrance->makeSeeds())
            WriteFileAtomically(Path(folder) / std::to_string(++number), seed);
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    // An exception that leaves take ends the run as a crash, which is how the entrances report a
    // broken rule.
    entrance->take({reinterpret_cast<const char*>(data), size});
    return 0;
}

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t maximumSize,
                                               unsigned seed)
{
    Random random(seed);
    std::optional<Json> json;
    // One time in four even valid JSON is mutated as plain bytes, so that the parser itself gets
    // broken input. What doesn't parse takes that way each time.
    if (random.Range(0, 4) > 0)
        json = Json::TryParse({reinterpret_cast<const char*>(data), size});
    if (!json)
        return LLVMFuzzerMutate(data, size, maximumSize);
    for (int i = random.Range(1, 4); i > 0; --i)
        DamageValue(*json, random);
    const std::string text = json->Write();
    // The buffer holds maximumSize bytes. A longer text is cut there and may then be incomplete
    // JSON.
    const std::size_t newSize = std::min(text.size(), maximumSize);
    std::memcpy(data, text.data(), newSize);
    return newSize;
}
