// What the leagues report. No event has parameters of its own.
#pragma once

#include "services/analytics/KESAnalyticsEventBases.h"

namespace vorpex::DOVLeaguesAnalyticsEvents
{

struct DOVLeaguesAdvanceEvent : KESTreasureDataEventBase {
    static constexpr const char* EVENT_NAME = "LeaguesAdvance";
    DOVLeaguesAdvanceEvent() : KESTreasureDataEventBase(EVENT_NAME) {}
};

struct DOVLeaguesHubShowEvent : KESFlurryTdEventBase {
    static constexpr const char* EVENT_NAME = "LeaguesHubShow";
    DOVLeaguesHubShowEvent() : KESFlurryTdEventBase(EVENT_NAME) {}
};

struct DOVLeaguesFTUEShowEvent : KESFlurryTdEventBase {
    static constexpr const char* EVENT_NAME = "LeaguesFTUEShow";
    DOVLeaguesFTUEShowEvent() : KESFlurryTdEventBase(EVENT_NAME) {}
};

struct DOVLeaguesLevelUpShownEvent : KESFlurryTdEventBase {
    static constexpr const char* EVENT_NAME = "LeaguesLevelUpShown";
    DOVLeaguesLevelUpShownEvent() : KESFlurryTdEventBase(EVENT_NAME) {}
};

struct DOVLeaguesLevelUpClickEvent : KESFlurryTdEventBase {
    static constexpr const char* EVENT_NAME = "LeaguesLevelUpClick";
    DOVLeaguesLevelUpClickEvent() : KESFlurryTdEventBase(EVENT_NAME) {}
};

} // namespace vorpex::DOVLeaguesAnalyticsEvents
