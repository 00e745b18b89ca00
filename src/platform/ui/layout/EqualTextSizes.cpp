/*
 * Gives a fixed set of labels one common font size. The set is gathered at creation; on later
 * frames the labels are measured again only after a text, a box or the set itself has changed.
 */
#include "platform/ui/layout/EqualTextSizes.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>
#include <limits>

namespace vorpex
{

VORPEX_COMPONENT(EqualTextSizes);

void EqualTextSizes::OnCreated()
{
    for (TextLabel* label : Object().GetComponentsInChildren<TextLabel>(SceneObject::Inactive::Include))
        if (label->Style().fitsSize)
            members.push_back({label, label->Style().maximumSize, {}, {}});
    RequestFrames();
}

bool EqualTextSizes::NoticeChanges()
{
    // Removes destroyed labels before the loop dereferences them. This counts as a change, since
    // the lost label may have been the smallest.
    bool isChanged = std::erase_if(members, [](const Member& member) { return !member.label; }) > 0;
    for (Member& member : members) {
        const TextLabel& label = *member.label;
        const std::string_view text = label.IsActive() ? label.Text() : std::string_view();
        const Vector2 box = label.GetRectTransform().Size();
        if (text == member.text && box == member.box)
            continue;
        member.text = text;
        member.box = box;
        isChanged = true;
    }
    return isChanged;
}

void EqualTextSizes::OnFrame(float /*seconds*/)
{
    if (!NoticeChanges())
        return;
    float smallest = std::numeric_limits<float>::max();
    for (const Member& member : members) {
        // Lifts the previous cap before measuring; otherwise the labels could shrink but never
        // grow back.
        member.label->ChangeStyle().maximumSize = member.ownMaximumSize;
        if (!member.text.empty())
            smallest = std::min(smallest, member.label->Layout().FontSize());
    }
    for (const Member& member : members)
        member.label->ChangeStyle().maximumSize = std::min(smallest, member.ownMaximumSize);
}

} // namespace vorpex
