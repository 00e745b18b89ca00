// The fixed orders in which managers are updated, saved and loaded.
#pragma once

#include "core/managers/KESISaveable.h"
#include "core/managers/KESIUpdatable.h"
#include "platform/base/TypeName.h"

#include <set>
#include <span>

namespace vorpex
{

/// One row of an order table. A manager that isn't in the scene is passed over, so that tests need only those
/// that they use; a game refuses to start without one, see FindMissing.
struct ManagerSlot {
    KESIUpdatable* (*updatable)();
    KESISaveable* (*saveable)();
    const std::type_info* type = nullptr; // of a manager that stands in the scene
};

template <class Manager>
inline constexpr ManagerSlot SLOT_OF{[]() -> KESIUpdatable* { return Manager::instance.Get(); },
                                     []() -> KESISaveable* { return Manager::instance.Get(); },
                                     &typeid(Manager)};

using ManagerOrder = std::span<const ManagerSlot>;

inline void FindMissing(ManagerOrder order, std::set<std::string>& names)
{
    for (const ManagerSlot& slot : order)
        if (slot.type && !slot.updatable())
            names.insert(TypeName(*slot.type));
}

inline void DoFirstUpdates(ManagerOrder order)
{
    for (const ManagerSlot& slot : order)
        if (KESIUpdatable* manager = slot.updatable())
            manager->DoFirstUpdate();
}

inline void DoUpdates(ManagerOrder order, const KESTimeVals& timeVals)
{
    for (const ManagerSlot& slot : order)
        if (KESIUpdatable* manager = slot.updatable())
            manager->DoUpdate(timeVals);
}

inline void SaveAll(ManagerOrder order, KESIStorageWriter& writer)
{
    for (const ManagerSlot& slot : order)
        if (KESISaveable* manager = slot.saveable())
            manager->SaveMyData(writer);
}

inline void LoadAll(ManagerOrder order, KESIStorageReader& reader)
{
    for (const ManagerSlot& slot : order)
        if (KESISaveable* manager = slot.saveable())
            manager->LoadMyData(reader);
}

} // namespace vorpex
