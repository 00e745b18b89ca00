// What a player would complain about. Each watcher is one such complaint.
#pragma once

#include "Senses.h"
#include "platform/base/Json.h"

#include <memory>

namespace vorpex
{

/// Looks at the game after each frame, from outside: at what shows, what was touched, what was logged.
class Watcher
{
public:
    virtual ~Watcher() = default;
    /// The complaint in one sentence; empty when there is none.
    virtual std::string Watch(const Senses& senses) = 0;

    // What it remembers over the end of the program.

    virtual Json Remember() const { return {}; }
    virtual void Recall(const Json&) {}
};

using Watchers = std::vector<std::unique_ptr<Watcher>>;

template <class... Kinds> Watchers MakeWatchers()
{
    Watchers watchers;
    (watchers.push_back(std::make_unique<Kinds>()), ...);
    return watchers;
}

/// Those that suit any of our games.
Watchers MakeCommonWatchers();

} // namespace vorpex
