#pragma once

namespace vorpex
{

/// What the level session tells the level map about the player's progress.
class SessionMap
{
public:
    virtual ~SessionMap() = default;

    virtual void UpdateStarsCountText(int totalStars) = 0;
    virtual void RefreshSagaMap() = 0;
};

} // namespace vorpex
