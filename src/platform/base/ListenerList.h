#pragma once

#include "platform/base/Listener.h"

#include <algorithm>
#include <vector>

namespace vorpex
{

/// An event that any number of listeners may join. Calls its listeners in the order they were added. Adding
/// and removing during a call is safe: a removed listener is skipped, an added one is first called next time.
template <class... Args> class ListenerList
{
public:
    ListenerList& operator+=(Listener<Args...> listener)
    {
        listeners.push_back(std::move(listener));
        return *this;
    }
    /// Removes every listener equal to this one.
    ListenerList& operator-=(const Listener<Args...>& listener)
    {
        std::erase(listeners, listener);
        return *this;
    }
    /// Removes all others first.
    void Set(Listener<Args...> listener)
    {
        listeners.clear();
        *this += std::move(listener);
    }
    void Clear() { listeners.clear(); }
    bool IsEmpty() const { return listeners.empty(); }

    void operator()(Args... args)
    {
        std::erase_if(listeners, [](const auto& listener) { return listener.IsOrphan(); });
        const std::vector<Listener<Args...>> present = listeners;
        for (const auto& listener : present)
            if (std::find(listeners.begin(), listeners.end(), listener) != listeners.end())
                listener(args...);
    }

private:
    std::vector<Listener<Args...>> listeners;
};

} // namespace vorpex
