#pragma once

#include "platform/scene/Forward.h"

namespace vorpex
{

/// Up to three stars below a level's node. The number that a level has earned decides their layout: one
/// stands in the middle, two stand closer together than three.
struct NodeStars {
    static constexpr int MOST = 3;
    SceneObject& left;
    SceneObject& center;
    SceneObject& right;

    /// Null for a star that this layout doesn't have.
    SceneObject* StarAt(int index, int earned) const;
    /// Shows the layout's first `count` stars. From 3 on it shows all three, whatever was earned; any other
    /// count that the layout doesn't have changes nothing.
    void Show(int count, int earned) const;
};

} // namespace vorpex
