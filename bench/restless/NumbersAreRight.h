#pragma once

#include "Watcher.h"

#include <functional>

namespace vorpex
{

/// What counters show is what they count. "The number runs to and fro", or it stays wrong.
class NumbersAreRight : public Watcher
{
public:
    struct Number {
        std::string name;
        std::function<std::optional<int>()> shown; // nothing while it can't be seen
        std::function<int()> truth;
    };
    /// They may lag behind for as long as something is busy.
    explicit NumbersAreRight(
        std::vector<Number> argNumbers, std::function<bool()> argIsBusy = [] { return false; });
    std::string Watch(const Senses& senses) override;

    /// The digits in the first text at or below that part, if it can be seen.
    static std::optional<int> In(const SceneObject& root, std::string_view part);

private:
    struct Memory : Number {
        std::optional<int> lastShown;
        int lastTruth = 0;
        double since = 0; // the last reason to be behind
    };
    std::function<bool()> isBusy;
    std::vector<Memory> numbers;
};

} // namespace vorpex
