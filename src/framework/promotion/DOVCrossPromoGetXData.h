#pragma once

#include "framework/promotion/PromotedApp.h"
#include "platform/base/DateTime.h"

#include <optional>
#include <vector>

namespace vorpex
{

/// A burst offer: a message box that invites the player to try another app, once, between two dates.
struct DOVCrossPromoGetXData : PromotedApp {
    std::string id;
    std::string descriptionText;
    DateTime dateStart; // local time; both ends count
    DateTime dateEnd;
    std::string getButtonLabel; // empty: the game's own text
    std::string cancelButtonLabel;
    std::string vqxDismissUrl;
    std::string specialTags;

    /// Nothing for an entry that lacks a required value or has an unreadable date.
    static std::optional<DOVCrossPromoGetXData> Parse(const Json& entry);
    /// The valid offers of a configuration, in order.
    static std::vector<DOVCrossPromoGetXData> AllIn(const Json& config);

    /// Ignores the attribution parameters that change with every download.
    bool HasSignificantDifference(const DOVCrossPromoGetXData& other) const;
    std::string ToString() const;
};

} // namespace vorpex
