#pragma once

#include "platform/base/DateTime.h"

#include <string>

namespace vorpex
{

/// The present, the previous and the first session at the event-data service. Kept from run to run in the
/// key-value store. Dates are local; the default date means none.
struct TreasureDataSessions {
    std::string currentSessionID;
    std::string previousSessionID;
    DateTime firstSessionDate;
    DateTime currentSessionDate;
    DateTime previousSessionDate;

    /// Does nothing before the first session of this run.
    void KeepCurrentAsPrevious();
    void Begin(std::string sessionId);

    void Load();
    /// The next run reads the present session as its previous one. The key-value store is yet to be flushed,
    /// as every save does.
    void Save() const;
};

} // namespace vorpex
