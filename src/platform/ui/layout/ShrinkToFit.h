#pragma once

#include "platform/ui/layout/LayoutGroup.h"

namespace vorpex
{

/// Lets one design serve screens of every shape. Centres its children, and scales itself down until they fit
/// into its unscaled rectangle. The children keep their sizes and scales, so they can be animated. The
/// padding shrinks with them: it is the room for what reaches beyond a child, such as a panel's ribbon.
class ShrinkToFit : public LayoutGroup
{
public:
    SizeWish GetSizeWish(Axis) const override { return {}; }
    void Arrange(Axis axis) override;
};

} // namespace vorpex
