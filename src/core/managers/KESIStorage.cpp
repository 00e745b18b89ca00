/*
 * Reads numbers from the save through the reader's own getters and replaces those outside the
 * caller's range with the default.
 */
#include "core/managers/KESIStorage.h"

#include "core/containers/KESLogger.h"

namespace vorpex
{

template <class Number>
static Number CheckedAgainstRange(std::string_view key, Number value, Number defaultValue, Number lowest,
                                  Number highest)
{
    // The default passes even outside the range: with default -1 and range 0 to 10, -1 is returned
    // silently, while 11 is logged and becomes -1. NaN fails every comparison, so it ends as the
    // default too.
    if (value == defaultValue || (value >= lowest && value <= highest)) // NaN is neither
        return value;
    KESLogger::LogErrorFormat("The saved value \"{0}\" is ignored: {1} isn't between {2} and {3}.", key,
                              value, lowest, highest);
    return defaultValue;
}

int KESIStorageReader::GetIntInRange(std::string_view key, int defaultValue, int lowest, int highest)
{
    return CheckedAgainstRange(key, GetInt(key, defaultValue), defaultValue, lowest, highest);
}

float KESIStorageReader::GetFloatInRange(std::string_view key, float defaultValue, float lowest,
                                         float highest)
{
    return CheckedAgainstRange(key, GetFloat(key, defaultValue), defaultValue, lowest, highest);
}

} // namespace vorpex
