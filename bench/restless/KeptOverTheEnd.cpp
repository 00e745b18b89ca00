/*
 * Keeps for each fact the range of values that may be on the disk, and hands it to the next start
 * through Remember and Recall. The first frame that is watched there compares the current values
 * with that range. After a quiet time without a save in progress, the range shrinks to the current
 * values; until then each change widens it.
 */
#include "KeptOverTheEnd.h"

#include "core/save/KESStorageManager.h"
#include "platform/base/Format.h"

namespace vorpex
{

std::string KeptOverTheEnd::Watch(const Senses& senses)
{
    constexpr double SECONDS_UNTIL_SAVED = 0.3;
    for (std::size_t index = 0; index < facts.size(); ++index) {
        // An open popup counts as a change, so the range of such a fact isn't narrowed to a choice
        // still being made.
        const bool isBeingChosen = facts[index].rule == Rule::Stays && !senses.views.empty();
        if (const int value = facts[index].value();
            value != std::exchange(now[index], value) || isBeingChosen)
            since = senses.now;
    }
    const std::string complaint = CompareWithLastStart();
    // Emptied, so that the comparison is made once in a start.
    recalled = {};
    // The thread that saves needs real time, and the game's time may run much faster.
    if (least.empty() ||
        (senses.now > since + SECONDS_UNTIL_SAVED && !KESStorageManager::IsWritingInBackground()))
        least = most = now;
    for (std::size_t index = 0; index < facts.size(); ++index) {
        least[index] = std::min(least[index], now[index]);
        most[index] = std::max(most[index], now[index]);
    }
    return complaint;
}

std::string KeptOverTheEnd::CompareWithLastStart() const
{
    for (std::size_t index = 0; index < facts.size(); ++index) {
        const auto& [name, value, rule] = facts[index];
        const Json& before = recalled[name];
        if (before.IsNull())
            continue;
        const int lowest = before["least"].IntOr(0);
        const int highest = before["most"].IntOr(0);
        // If 5 was saved and 8 came shortly before the end, 5 to 8 are all accepted, and 4 is
        // less.
        const bool isLess = now[index] < lowest;
        const bool isMore = now[index] > highest;
        if ((isLess && rule != Rule::NeverMore) || (isMore && rule != Rule::NeverLess))
            return Format("{0}: {1} before the end, and {2} after the next start", name,
                          isLess ? lowest : highest, now[index]);
    }
    return {};
}

Json KeptOverTheEnd::Remember() const
{
    if (least.empty())
        return recalled; // nothing was saved in this run
    JsonObject memory;
    for (std::size_t index = 0; index < facts.size(); ++index)
        memory[facts[index].name] = JsonObject{{"least", least[index]}, {"most", most[index]}};
    return memory;
}

} // namespace vorpex
