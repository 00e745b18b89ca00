#pragma once

#include "game/session/stage/Asking.h"
#include "platform/base/Listener.h"

#include <map>

namespace vorpex
{

/// The queue of popups that open by themselves, one at a time. Popups wait here until no other one is open
/// and nothing moves. What the player opens with a tap doesn't wait, and neither does what belongs to an open
/// popup.
class AskingQueue
{
public:
    /// `open` opens the popup, unless it is no longer due when its turn comes. A newer one of the same
    /// kind takes the place of one that still waits.
    void Add(Asking what, Listener<> open) { waiting.insert_or_assign(what, std::move(open)); }
    bool IsEmpty() const { return waiting.empty(); }
    bool IsWaiting(Asking what) const { return waiting.contains(what); }

    void OpenNext()
    {
        if (!waiting.empty())
            waiting.extract(waiting.begin()).mapped()();
    }

private:
    std::map<Asking, Listener<>> waiting;
};

} // namespace vorpex
