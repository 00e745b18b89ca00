#include "tools/scenes/common/WorkHistory.h"

#include "core/util/KESUtilData.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/KeyValueStore.h"

#include <algorithm>

namespace vorpex
{

static std::string Pack(const WorkHistory::State& state)
{
    const Json record = JsonObject{{"work", state.work},
                                   {"file", state.file.path.string()},
                                   {"digest", state.file.digest},
                                   {"level", state.level}};
    return KESUtil::CompressStringToBase64String(record.Write());
}

static WorkHistory::State Unpack(std::string_view packed)
{
    const Json record = Json::TryParse(KESUtil::DecompressStringFromBase64String(packed)).value_or(Json());
    WorkHistory::State state;
    state.work = record["work"];
    state.file.path = record["file"].TextOr("");
    state.file.digest = record["digest"].TextOr("");
    state.level = record["level"].IntOr(0);
    return state;
}

void WorkHistory::Add(State state)
{
    if (present.work.IsNull()) { // the very first one
        present = std::move(state);
        return;
    }
    packed[place] = Pack(present);
    const auto entry = packed.begin() + static_cast<std::ptrdiff_t>(place);
    std::rotate(entry, entry + 1, packed.end());
    if (packed.size() == UNDO_HISTORY_SIZE)
        packed.erase(packed.begin());
    place = packed.size();
    packed.emplace_back();
    present = std::move(state);
}

WorkHistory::State& WorkHistory::GoBack()
{
    packed[place] = Pack(present);
    present = Unpack(packed[--place]);
    return present;
}

/// The stored form of a history from before the states were packed.
static std::string PackAll(const Json& older)
{
    int newestLevel = 0;
    std::string states;
    for (const Json& state : *older["states"].AsArray()) {
        newestLevel = std::max(newestLevel, state["level"].IntOr(0));
        states += " " + KESUtil::CompressStringToBase64String(state.Write());
    }
    return std::to_string(older["place"].IntOr(0)) + " " + std::to_string(newestLevel) + states;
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
    place = std::clamp<std::size_t>(ParseInt(parts[0]).value_or(0), 0, parts.size() - 3);
    newestLevel = ParseInt(parts[1]).value_or(0);
    packed.assign(std::make_move_iterator(parts.begin() + 2), std::make_move_iterator(parts.end()));
    present = Unpack(packed[place]);
}

void WorkHistory::Store(std::string_view key) const
{
    std::vector<std::string> parts = packed;
    parts[place] = Pack(present);
    parts.insert(parts.begin(), {std::to_string(place), std::to_string(newestLevel)});
    KeyValueStore::Shared().SetText(key, Join(parts, " "));
}

} // namespace vorpex
