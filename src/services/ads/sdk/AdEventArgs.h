// What the advertising library's reports bring along.
#pragma once

#include <string>

namespace vorpex
{

struct AdRewardEventArgs {
    int errCode = 0; // 0: rewarded
};

struct AdCrashDataEventArgs {
    std::string value;
    std::string key;
};

struct AdDataEventArgs {
    std::string json;
};

struct EventEventArgs {
    std::string eventName;
    std::string json;
};

struct AdClickEventArgs {
    std::string adSource;
    std::string adNet;
    std::string placement;
};

struct OfferwallCreditsEventArgs {
    int credits = 0;
    int totalCredits = 0;
};

struct VQIDRecievedEventArgs {
    std::string vqid;
};

// The same, as the ad manager passes them on.
using KESAdClickEventArgs = AdClickEventArgs;
using KESAdCrashDataEventArgs = AdCrashDataEventArgs;
using KESAdEventEventArgs = EventEventArgs;

} // namespace vorpex
