#pragma once

#include <cstddef>
#include <deque>
#include <utility>

namespace vorpex
{

/// What waits for a service, oldest first. A full queue drops its oldest entry for a new one.
template <class Entry, std::size_t Capacity> class WaitingQueue
{
public:
    bool IsEmpty() const { return entries.empty(); }
    const Entry& Oldest() const { return entries.front(); }

    void Add(Entry entry)
    {
        if (entries.size() == Capacity)
            entries.pop_front();
        entries.push_back(std::move(entry));
    }
    Entry TakeOldest()
    {
        Entry oldest = std::move(entries.front());
        entries.pop_front();
        return oldest;
    }

private:
    std::deque<Entry> entries;
};

} // namespace vorpex
