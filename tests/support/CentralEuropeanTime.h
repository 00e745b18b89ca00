// The device's time zone as long as it lives: UTC+1, and UTC+2 from the last Sunday of March to that of
// October.
#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

namespace vorpex
{

class CentralEuropeanTime
{
public:
    CentralEuropeanTime()
    {
        if (const char* zone = std::getenv("TZ"))
            previous = zone;
        setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
        tzset();
    }
    ~CentralEuropeanTime()
    {
        previous ? setenv("TZ", previous->c_str(), 1) : unsetenv("TZ");
        tzset();
    }
    CentralEuropeanTime(const CentralEuropeanTime&) = delete;

private:
    std::optional<std::string> previous;
};

} // namespace vorpex
