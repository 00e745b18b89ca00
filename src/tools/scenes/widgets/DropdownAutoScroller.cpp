/*
 * Gives a drop-down's list the height of its entries, up to a limit, and lifts it until it no
 * longer reaches below the canvas. It then scrolls to the first entry whose toggle is on. All of
 * this happens once, when the list starts, from the entries that exist by then.
 */
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/ScrollView.h"
#include "platform/ui/controls/Toggle.h"

#include <algorithm>

namespace vorpex
{

/// On a drop-down's list: when it opens, fits it into the window and scrolls it to the chosen entry.
class DropdownAutoScroller : public Component
{
protected:
    void OnStarted() override
    {
        ScrollView& view = *Object().GetComponentInChildren<ScrollView>();
        FitIntoWindow(view.content->Size().y);
        const std::vector<Toggle*> entries = Object().GetComponentsInChildren<Toggle>();
        const auto chosen = std::ranges::find_if(entries, &Toggle::IsOn);
        // A lone entry would divide by zero here, and perhaps no toggle is on. The first entry
        // gives 1 and the last 0: the second of five gives 1 - 1/4 = 0.75.
        if (entries.size() > 1 && chosen != entries.end())
            view.SetNormalizedPosition(Axis::Vertical, 1 - static_cast<float>(chosen - entries.begin()) /
                                                               static_cast<float>(entries.size() - 1));
    }

private:
    void FitIntoWindow(float contentHeight)
    {
        constexpr float GREATEST_HEIGHT = 420;
        RectTransform& list = GetRectTransform();
        list.SetSizeAlong(Axis::Vertical, std::min(contentHeight, GREATEST_HEIGHT));
        // With the canvas's edge at y 0 and the list's at -30, the overhang is 30 and the list
        // moves up by 30.
        const float overhang = WorldRectOf(Canvas::Of(Object())->GetRectTransform()).y - WorldRectOf(list).y;
        if (overhang > 0)
            list.SetPosition(list.Position() + Vector3{0, overhang, 0});
    }
};

VORPEX_COMPONENT(DropdownAutoScroller);

} // namespace vorpex
