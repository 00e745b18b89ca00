/*
 * Compares what each counter shows with the true value in every frame. A counter may lag for some
 * seconds after the truth changes or while the game is busy, but it may not move away from an
 * unchanged truth.
 */
#include "NumbersAreRight.h"

#include "platform/base/Format.h"
#include "platform/text/WorldText.h"
#include "platform/ui/CanvasGroup.h"
#include "support/ShownParts.h"

#include <cstdlib>

namespace vorpex
{

NumbersAreRight::NumbersAreRight(std::vector<Number> argNumbers, std::function<bool()> argIsBusy)
    : isBusy(std::move(argIsBusy))
{
    for (Number& number : argNumbers)
        numbers.push_back({std::move(number)});
}

std::string NumbersAreRight::Watch(const Senses& senses)
{
    constexpr double SECONDS_TO_COUNT = 7;
    for (Memory& number : numbers) {
        const std::optional<int> shown = number.shown();
        const int truth = shown ? number.truth() : 0;
        const std::optional<int> before = std::exchange(number.lastShown, shown);
        // A first sight, a hidden counter or a new truth starts the waiting time anew, and there
        // is nothing to compare with yet.
        if (truth != std::exchange(number.lastTruth, truth) || !before || !shown) {
            number.since = senses.now;
            continue;
        }
        // The maximum matters after a complaint, when this time lies 60 seconds ahead and must not
        // be pulled back.
        if (isBusy())
            number.since = std::max(number.since, senses.now);
        // With a truth of 10, going from 7 to 8 is counting, but going from 7 to 5 raises the
        // distance from 3 to 5.
        if (std::abs(*shown - truth) > std::abs(*before - truth))
            return Format("the {0} went from {1} to {2}, but should be {3}", number.name, *before, *shown,
                          truth);
        if (*shown != truth && senses.now > number.since + SECONDS_TO_COUNT) {
            number.since = senses.now + 60; // told once in a while
            return Format("the {0} stayed at {1}, but should be {2}", number.name, *shown, truth);
        }
    }
    return {};
}

std::optional<int> NumbersAreRight::In(const SceneObject& root, std::string_view part)
{
    const SceneObject* found = FindShown(root, part);
    if (!found || CanvasGroup::AlphaAt(*found) < 0.1f)
        return std::nullopt;
    std::string text;
    if (const auto* label = found->GetComponentInChildren<TextLabel>())
        text = label->Text();
    else if (const auto* sign = found->GetComponentInChildren<WorldText>())
        text = sign->Text();
    // Separators and words go, so "1,250" is read as 1250. A text without digits counts as not
    // shown.
    std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
    return text.empty() ? std::nullopt : std::optional(std::atoi(text.c_str()));
}

} // namespace vorpex
