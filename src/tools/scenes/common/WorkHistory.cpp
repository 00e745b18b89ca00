/*
 * Keeps a tool's states as packed texts in one line and moves a position along it. A new state
 * goes to the end, right after the present one, while going back only unpacks an earlier text.
 * Beside the line, a map holds each level's file and last shown state, which going back leaves as
 * they are.
 */
#include "tools/scenes/common/WorkHistory.h"

#include "core/util/KESUtilData.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/KeyValueStore.h"
#include "tools/files/DesignFolders.h"

#include <algorithm>

namespace vorpex
{

static std::string Pack(const WorkHistory::State& state)
{
    const Json record = JsonObject{{"work", state.work}, {"level", state.level}};
    // Base64 has no blanks, so Store can join the packed states with them and Load can split them
    // again.
    return KESUtil::CompressStringToBase64String(record.Write());
}

static Json Unpack(std::string_view packed)
{
    return Json::TryParse(KESUtil::DecompressStringFromBase64String(packed)).value_or(Json());
}

static WorkFile FileIn(const Json& record)
{
    WorkFile file = WorkFile::Unseen(DesignFolders::FromStoredName(record["file"].TextOr("")));
    file.digest = record["digest"].TextOr("");
    return file;
}

void WorkHistory::Add(State state)
{
    if (!present.work.IsNull()) { // else it is the very first one
        const auto entry = packed.begin() + static_cast<std::ptrdiff_t>(place);
        // From A B C at place 0 this makes B C A, and the new state D gets place 3. At full
        // length, the first state then makes room.
        std::rotate(entry, entry + 1, packed.end());
        if (packed.size() == UNDO_HISTORY_SIZE)
            packed.erase(packed.begin());
        place = packed.size();
        packed.emplace_back();
    }
    // Set before Update, which files the packed state under this level and adds the level if it is
    // new.
    present.level = state.level;
    Update(std::move(state.work));
}

void WorkHistory::Update(Json work)
{
    present.work = std::move(work);
    packed[place] = levels[present.level].lastShown = Pack(present);
}

// An entry for the state's level is added only if there is none, so a known level keeps its file
// and last shown state.
void WorkHistory::GoTo(std::size_t argPlace)
{
    place = argPlace;
    const Json record = Unpack(packed[place]);
    present = {record["work"], record["level"].IntOr(0)};
    // Older versions kept the file with each state, and no levels.
    levels.try_emplace(present.level, Level{FileIn(record), packed[place]});
}

Json WorkHistory::LastShown() const
{
    return Unpack(levels.at(present.level).lastShown)["work"];
}

/// The stored form of a history from before the states were packed.
static std::string PackAll(const Json& older)
{
    // NewLevel counts on from this number, so it must be the highest in use.
    int newestLevel = 0;
    std::string states;
    for (const Json& state : *older["states"].AsArray()) {
        newestLevel = std::max(newestLevel, state["level"].IntOr(0));
        states += " " + KESUtil::CompressStringToBase64String(state.Write());
    }
    return std::to_string(older["place"].IntOr(0)) + " " + std::to_string(newestLevel) + states;
}

static std::string LevelsKeyOf(std::string_view key)
{
    return Format("{0} LEVELS", key);
}

void WorkHistory::Load(std::string_view key)
{
    std::string stored = KeyValueStore::Shared().GetText(key);
    if (const auto older = Json::TryParse(stored); older && (*older)["states"].AsArray())
        stored = PackAll(*older);
    // The place, the newest level's number, and the states.
    std::vector<std::string> parts = Split(stored, ' ');
    if (parts.size() < 3)
        return;
    newestLevel = ParseInt(parts[1]).value_or(0);
    packed.assign(std::make_move_iterator(parts.begin() + 2), std::make_move_iterator(parts.end()));
    // This has to come before GoTo, which may add an entry for the present level: LoadLevels
    // clears the map and would remove it.
    LoadLevels(LevelsKeyOf(key));
    // A place past the end becomes the last one: 7 with three states gives 2.
    GoTo(std::clamp<std::size_t>(ParseInt(parts[0]).value_or(0), 0, packed.size() - 1));
}

void WorkHistory::Store(std::string_view key) const
{
    std::vector<std::string> parts = packed;
    parts.insert(parts.begin(), {std::to_string(place), std::to_string(newestLevel)});
    KeyValueStore::Shared().SetText(key, Join(parts, " "));
    StoreLevels(LevelsKeyOf(key));
}

void WorkHistory::LoadLevels(std::string_view key)
{
    const Json stored = Json::TryParse(KeyValueStore::Shared().GetText(key)).value_or(JsonObject());
    levels.clear();
    if (const JsonObject* records = stored.AsObject())
        for (const auto& [number, record] : *records)
            levels[ParseInt(number).value_or(0)] = {FileIn(record), record["lastShown"].TextOr("")};
    // The map is sorted by number and NewLevel counts upwards, so the first entry is the oldest.
    while (levels.size() > UNDO_HISTORY_SIZE) // the oldest have no state any more
        levels.erase(levels.begin());
}

void WorkHistory::StoreLevels(std::string_view key) const
{
    std::vector<JsonObject::Member> records;
    for (const auto& [number, level] : levels)
        records.emplace_back(std::to_string(number),
                             JsonObject{{"file", DesignFolders::ToStoredName(level.file.path)},
                                        {"digest", level.file.digest},
                                        {"lastShown", level.lastShown}});
    KeyValueStore::Shared().SetText(key, Json(JsonObject(std::move(records))).Write());
}

} // namespace vorpex
