// The game's multicast event: owners trigger it, anyone may listen.
#pragma once

#include "platform/base/Format.h"
#include "platform/base/Listener.h"
#include "platform/base/Log.h"

#include <memory>
#include <unordered_map>
#include <vector>

namespace vorpex
{

/// Holds each listener once, in numbered slots. A new listener takes the most recently freed slot, or goes
/// last when none is free.
template <class... Args> class KESEventBase
{
public:
    using ListenerType = Listener<Args...>;

    KESEventBase() = default;
    KESEventBase(const KESEventBase&) = delete;
    KESEventBase& operator=(const KESEventBase&) = delete;

    /// Whether adding a listener that is there already writes a warning.
    bool logMultipleSubscribes = true;

    void Subscribe(const ListenerType& listener)
    {
        if (Contains(listener)) {
            if (logMultipleSubscribes)
                LogWarning("Unable to register event as listener was already added");
            return;
        }
        std::size_t index = places.size();
        if (vacated.empty()) {
            places.emplace_back();
        } else {
            index = vacated.back();
            vacated.pop_back();
        }
        places[index] = std::make_shared<const ListenerType>(listener);
        placeOf.emplace(places[index], index);
    }

    void Unsubscribe(const ListenerType& listener)
    {
        const auto found = placeOf.find(Unowned(listener));
        if (found == placeOf.end())
            return;
        const std::size_t index = found->second;
        placeOf.erase(found);
        places[index] = nullptr;
        vacated.push_back(index);
        if (placeOf.empty())
            ClearAll();
    }

    void ClearAll()
    {
        placeOf.clear();
        places.clear();
        vacated.clear();
    }

    bool Contains(const ListenerType& listener) const { return placeOf.count(Unowned(listener)) != 0; }

protected:
    using Entry = std::shared_ptr<const ListenerType>;

    /// The registered listeners in their order; false when there are none.
    bool PrepareForCall(std::vector<Entry>& delegatesToCall) const
    {
        delegatesToCall.clear();
        for (const Entry& entry : places)
            if (entry)
                delegatesToCall.push_back(entry);
        return !delegatesToCall.empty();
    }

private:
    struct Hash {
        std::size_t operator()(const Entry& entry) const { return entry->Hash(); }
    };
    struct Equal {
        bool operator()(const Entry& a, const Entry& b) const { return *a == *b; }
    };
    /// For looking up a listener without copying it.
    static Entry Unowned(const ListenerType& listener) { return Entry(std::shared_ptr<void>(), &listener); }

    std::vector<Entry> places;
    std::vector<std::size_t> vacated;
    std::unordered_map<Entry, std::size_t, Hash, Equal> placeOf;
};

/// `event += Bind<&Shop::Refresh>(*this);` and `event -= Bind<&Shop::Refresh>(*this);`
template <class... Args> class KESEvent : public KESEventBase<Args...>
{
public:
    using typename KESEventBase<Args...>::ListenerType;

    friend KESEvent& operator+(KESEvent& us, const ListenerType& newListener)
    {
        us.Subscribe(newListener);
        return us;
    }
    friend KESEvent& operator-(KESEvent& us, const ListenerType& removeListener)
    {
        us.Unsubscribe(removeListener);
        return us;
    }
    KESEvent& operator+=(const ListenerType& newListener) { return *this + newListener; }
    KESEvent& operator-=(const ListenerType& removeListener) { return *this - removeListener; }

    /// Calls everyone who is registered now. A listener that another one removes meanwhile is skipped; one
    /// that is added meanwhile waits for the next call. An exception ends the round.
    void Trigger(Args... args)
    {
        // The list is reused between calls, so that per-frame events allocate nothing. A nested call finds it
        // taken and allocates its own.
        std::vector<Entry> delegatesToCall = std::move(spareList);
        if (this->PrepareForCall(delegatesToCall))
            for (std::size_t i = 0; i < delegatesToCall.size(); ++i)
                Call(*delegatesToCall[i], i, args...);
        delegatesToCall.clear();
        spareList = std::move(delegatesToCall);
    }

private:
    using typename KESEventBase<Args...>::Entry;

    void Call(const ListenerType& listener, std::size_t index, Args&... args)
    {
        if (!listener) {
            LogWarning(Format("Invoking event with a null delegate [{0}]", index));
        } else if (!this->Contains(listener)) {
            return; // removed in this round, perhaps together with its object
        } else if (listener.IsOrphan()) {
            LogWarning("An event was invoked with a listener without target. Listeners must be unsubscribed "
                       "when their object is destroyed.");
            this->Unsubscribe(listener);
        } else {
            listener(args...);
        }
    }

    std::vector<Entry> spareList;
};

} // namespace vorpex
