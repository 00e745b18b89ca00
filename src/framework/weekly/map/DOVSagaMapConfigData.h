// What the map shows of the running event. Levels are numbers from 1.
#pragma once

#include "framework/weekly/Forward.h"

#include <memory>
#include <vector>

namespace vorpex
{

// Its fields are const, so an object can't be assigned to or changed once built; different levels
// or badges need a new one.
class DOVSagaMapConfigData
{
public:
    DOVSagaMapConfigData(int argTotalNumLevels, std::vector<int> argBadgeObtainLevels,
                         std::shared_ptr<DOVSagaMapDefinitions> definitions)
        : totalNumLevels(argTotalNumLevels), badgeObtainLevels(std::move(argBadgeObtainLevels)),
          sagaMapDefinitions(std::move(definitions))
    {
    }
    // Virtual so that a derived config can be deleted through a pointer to this class.
    virtual ~DOVSagaMapConfigData() = default;

    const int totalNumLevels;
    const std::vector<int> badgeObtainLevels;
    const std::shared_ptr<DOVSagaMapDefinitions> sagaMapDefinitions;
};

// Adds the weekly event's own data to the general map settings.
class DOVSagaMapWeeklyEventsConfigData : public DOVSagaMapConfigData
{
public:
    // Lists and shared pointers are taken by value and moved into place, so a caller that passes
    // temporaries pays for no copy.
    DOVSagaMapWeeklyEventsConfigData(int argTotalNumLevels, std::vector<int> argBadgeObtainLevels,
                                     std::vector<int> decorationLevels,
                                     std::shared_ptr<DOVSagaMapDefinitions> definitions,
                                     const DOVWeeklyEventDefinition* eventDefinition,
                                     std::shared_ptr<DOVWeeklyEventResources> argEventResources)
        : DOVSagaMapConfigData(argTotalNumLevels, std::move(argBadgeObtainLevels), std::move(definitions)),
          weeklyEventDefinition(eventDefinition), eventResources(std::move(argEventResources)),
          decorationConfigs(std::move(decorationLevels))
    {
    }

    // In the manager's data; null in a week without an event.
    const DOVWeeklyEventDefinition* const weeklyEventDefinition;
    // Shared ownership keeps the resources alive, unlike the plain pointer above, whose target
    // must outlive this object.
    const std::shared_ptr<DOVWeeklyEventResources> eventResources;
    // Holds the decorationLevels argument: plain level numbers.
    const std::vector<int> decorationConfigs;
};

} // namespace vorpex
