#include "tools/scenes/common/WorkHistory.h"

#include "platform/device/KeyValueStore.h"

#include <algorithm>

namespace vorpex
{

void WorkHistory::Add(State state)
{
    constexpr std::size_t MAX_STATES = 200;

    if (place + 1 < states.size()) {
        states.back().isLast = true;
        states.push_back(State(Present())); // the way back was a step, too
    }
    states.push_back(std::move(state));

    std::size_t numStrokes = 0;
    for (std::size_t i = states.size() - 1; i-- > 0;)
        if (states[i].level == states[i + 1].level && !states[i].isLast && ++numStrokes > UNDO_HISTORY_SIZE)
            states.erase(states.begin() + static_cast<std::ptrdiff_t>(i));
    while (states.size() > MAX_STATES)
        states.erase(states.begin());
    place = states.size() - 1;
}

unsigned WorkHistory::NewLevel() const
{
    return std::ranges::max_element(states, {}, &State::level)->level + 1;
}

void WorkHistory::Load(std::string_view key)
{
    const Json stored = Json::TryParse(KeyValueStore::Shared().GetText(key)).value_or(Json());
    const JsonArray* list = stored["states"].AsArray();
    if (!list || list->empty())
        return;
    states.clear();
    for (const Json& item : *list) {
        State& state = states.emplace_back();
        state.work = item["work"];
        state.file.path = item["file"].TextOr("");
        state.file.digest = item["digest"].TextOr("");
        state.level = static_cast<unsigned>(item["level"].IntOr(0));
        state.isLast = item["isLast"].BoolOr(false);
    }
    place = std::min<std::size_t>(stored["place"].IntOr(0), states.size() - 1);
}

void WorkHistory::Store(std::string_view key) const
{
    JsonArray list;
    for (const State& state : states)
        list.emplace_back(JsonObject{{"work", state.work},
                                     {"file", state.file.path.string()},
                                     {"digest", state.file.digest},
                                     {"level", state.level},
                                     {"isLast", state.isLast}});
    const Json stored = JsonObject{{"place", place}, {"states", std::move(list)}};
    KeyValueStore::Shared().SetText(key, stored.Write());
}

} // namespace vorpex
