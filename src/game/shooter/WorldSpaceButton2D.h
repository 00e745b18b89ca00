#pragma once

#include "framework/map/WorldSpaceButton.h"

namespace vorpex
{

/// A button in the game's world: the shooter's swap circle, the level map's nodes. Changes its colours as it
/// is touched.
class WorldSpaceButton2D : public WorldSpaceButton
{
protected:
    void FollowInteraction(ButtonState state) override;
};

} // namespace vorpex
