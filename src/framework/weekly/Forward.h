/*
 * Declares the weekly event classes by name, so that headers can use pointers and references to
 * them, and the shared pointer alias for goals, without including the full definitions; code that
 * creates these objects or calls their members still has to include the class's own header.
 */
#pragma once

#include <memory>

namespace vorpex
{

class DOVDealObjective;
class DOVObjectiveGoal;
class DOVObjectiveHeaderTheme;
class DOVWeeklyEventDefinition;
class DOVWeeklyEventResources;
class DOVWeeklyEventsData;
class DOVWeeklyEventsManager;
class DOVWeeklyEventsWeekArchive;
using DOVObjectiveGoalPtr = std::shared_ptr<DOVObjectiveGoal>;

// Views.
class DOVEventBadgeWidget;
class DOVObjectiveHeaderDisplayBaseSO;
class DOVObjectiveHeaderElements;
class DOVWeeklyEventsBadgesScreenController;
class DOVWeeklyEventsPlayfieldButtonController;

// The event map.
class DOVEventMapTheme;
class DOVSagaMapBlocker;
class DOVSagaMapBlockerTheme;
class DOVSagaMapDefinitions;
class DOVSagaMapLevelMarker;
class DOVSagaMapLevelNode;
class DOVSagaMapPathSegment;
class DOVSagaMapScreenController;
class DOVSagaMapScrollerElement;
class DOVSagaMapWeeklyEventsConfigData;
class DOVSagaMapWorldSpaceController;
class DOVSagaMapWorldSpaceScrollView;

} // namespace vorpex
