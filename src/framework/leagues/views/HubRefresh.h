#pragma once

namespace vorpex
{

/// How the hub is filled anew: `RefreshHub({.shouldScrollToPlayer = true})`.
struct HubRefresh {
    bool shouldScrollToPlayer = false;
    /// The rows stand as before the player's climb.
    bool needsToPlayRankAnimation = false;
};

} // namespace vorpex
