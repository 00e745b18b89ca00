/*
 * Declares container types by name only, so that headers can use pointers or references to them
 * without including their definitions.
 */
#pragma once

#include <cstdint>

namespace vorpex
{

class KESIWeightedItem;
class KESLogger;
class KESRandomGenerator;
template <class... Args> class KESEvent;
template <class Item1, class Item2> struct KESTuple;
template <class Item> class KESPool;
template <class Item> class KESWeightedList;
template <class Key, class Value> class KESEnumDictionary;
template <class Element> class KES2DArray;

} // namespace vorpex
