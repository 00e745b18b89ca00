#pragma once

#include "platform/base/Listener.h"

#include <algorithm>
#include <atomic>
#include <memory>
#include <vector>

namespace vorpex
{

/// A plain list of callbacks that any thread may change and call. Called in the order added; one that was
/// added twice is called twice. Removing takes the last one added. A call uses the list as it was when the
/// call began.
template <class... Args> class CallbackList
{
public:
    using ListenerType = Listener<Args...>;

    CallbackList& operator+=(const ListenerType& listener)
    {
        Change([&](std::vector<ListenerType>& list) { list.push_back(listener); });
        return *this;
    }
    CallbackList& operator-=(const ListenerType& listener)
    {
        Change([&](std::vector<ListenerType>& list) {
            const auto last = std::find(list.rbegin(), list.rend(), listener);
            if (last != list.rend())
                list.erase(std::next(last).base());
        });
        return *this;
    }
    void Clear() { listeners.store(nullptr); }
    bool IsEmpty() const
    {
        const auto list = listeners.load();
        return !list || list->empty();
    }
    explicit operator bool() const { return !IsEmpty(); }
    void operator()(Args... args) const
    {
        const auto list = listeners.load();
        if (!list)
            return;
        for (const ListenerType& listener : *list)
            listener(args...);
    }

private:
    using List = std::vector<ListenerType>;

    /// Copy on write: edits a copy and swaps it in, retrying if another thread changed the list meanwhile.
    template <class Edit> void Change(const Edit& edit)
    {
        std::shared_ptr<const List> old = listeners.load();
        std::shared_ptr<const List> changed;
        do {
            auto copy = old ? std::make_shared<List>(*old) : std::make_shared<List>();
            edit(*copy);
            changed = std::move(copy);
        } while (!listeners.compare_exchange_weak(old, changed));
    }

    std::atomic<std::shared_ptr<const List>> listeners;
};

} // namespace vorpex
