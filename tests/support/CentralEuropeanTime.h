// Each is the device's time zone as long as it lives.
#pragma once

#include "support/EnvironmentVariable.h"

#include <ctime>

namespace vorpex
{

class TimeZone
{
public:
    /// Written as the TZ variable wants it: UTC-8 is "PST8".
    explicit TimeZone(const std::string& rule) : variable(std::in_place, "TZ", rule) { tzset(); }
    ~TimeZone()
    {
        variable.reset();
        tzset();
    }
    TimeZone(const TimeZone&) = delete;

private:
    std::optional<EnvironmentVariable> variable;
};

/// UTC+1, and UTC+2 from the last Sunday of March to that of October.
struct CentralEuropeanTime : TimeZone {
    CentralEuropeanTime() : TimeZone("CET-1CEST,M3.5.0,M10.5.0/3") {}
};

} // namespace vorpex
