// The device's time zone as long as it lives: UTC+1, and UTC+2 from the last Sunday of March to that of
// October.
#pragma once

#include "support/EnvironmentVariable.h"

#include <ctime>

namespace vorpex
{

class CentralEuropeanTime
{
public:
    CentralEuropeanTime() { tzset(); }
    ~CentralEuropeanTime()
    {
        zone.reset();
        tzset();
    }
    CentralEuropeanTime(const CentralEuropeanTime&) = delete;

private:
    std::optional<EnvironmentVariable> zone{std::in_place, "TZ", "CET-1CEST,M3.5.0,M10.5.0/3"};
};

} // namespace vorpex
