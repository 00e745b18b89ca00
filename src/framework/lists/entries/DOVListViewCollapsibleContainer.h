#pragma once

#include "core/tween/Forward.h"
#include "core/ui/Animate.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>
#include <string>

namespace vorpex
{

/// Holds the entries of one section of a list, and folds them away.
class DOVListViewCollapsibleContainer : public Component
{
public:
    static constexpr float COLLAPSE_TWEEN_DURATION = 0.3f;
    static constexpr float ARROW_EXPANDED = 0; // degrees
    static constexpr float ARROW_COLLAPSED = 180;

    /// Empty, at the end of the list's content. It turns the arrow of its header.
    static DOVListViewCollapsibleContainer& Create(std::string name, ScrollView& argList,
                                                   Transform& argArrow);

    void Collapse(Animate animate);
    void Expand(Animate animate);
    /// Call it after an entry was shown or hidden.
    void RecalculateContainerHeight();
    bool isTweenInProgress() const { return tweener != nullptr; }

private:
    void MoveTo(float openness, Animate animate);
    /// From 0, folded away, to 1.
    void ShowOpenness(float openness);
    void FinishMoving();
    float HeightOfEntries() const;
    void KeepInViewWhileGrowing();

    Ref<LayoutElement> layoutElement;
    Ref<CanvasGroup> canvasGroup;
    Ref<Transform> arrow;
    Ref<ScrollView> list;
    bool isCollapsed = false;
    std::shared_ptr<KESTweenerBase> tweener; // while it moves
};

} // namespace vorpex
