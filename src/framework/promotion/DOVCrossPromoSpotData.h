#pragma once

#include "framework/promotion/PromotedApp.h"

#include <optional>
#include <vector>

namespace vorpex
{

/// The promotion on one button of a tray.
struct DOVCrossPromoSpotData : PromotedApp {
    std::string androidAppUrl; // opens the installed app
    bool sortToBackWhenInstalled = false;
    bool appIsAlreadyInstalledOnClient = false; // when it was read

    /// Nothing for an entry that lacks a required value.
    static std::optional<DOVCrossPromoSpotData> Parse(const Json& entry);

    bool IsSortedToBack() const { return sortToBackWhenInstalled && appIsAlreadyInstalledOnClient; }
    /// False when only the store would do and there is no network.
    bool OpenAppOrNavigateToStorePage() const;
    std::string ToString() const;
};

} // namespace vorpex
