// Random choices from lists, drawn from the engine's own random source so that seeded games replay.
#pragma once

#include "engine/EngineHost.h"

#include <utility>
#include <vector>

namespace vorpex
{

/// Any element, each as likely; a value-initialised one for an empty list.
template <class Element> Element SelectRandom(const std::vector<Element>& list)
{
    if (list.empty())
        return Element{};
    return list[EngineHost::Current().random.Range(0, static_cast<int>(list.size()))];
}

/// Every order is equally likely.
template <class Element> void Shuffle(std::vector<Element>& ts)
{
    const int count = static_cast<int>(ts.size());
    for (int i = 0; i < count - 1; ++i)
        std::swap(ts[i], ts[EngineHost::Current().random.Range(i, count)]);
}

} // namespace vorpex
