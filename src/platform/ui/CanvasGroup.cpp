/*
 * Combines the opacity and interactability of nested groups by walking from an object up through
 * its ancestors whenever someone asks, so the children hold no copy that could go stale. Changing
 * the interactable flag, or switching a locked group on or off, makes the controls below show
 * their state again.
 */
#include "platform/ui/CanvasGroup.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

VORPEX_COMPONENT(CanvasGroup);

/// Visits the enabled groups from the object upwards, until one stands alone or the visitor has seen enough.
template <class Visit> static void ForEachGroupAbove(const SceneObject& object, Visit goesOn)
{
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        const auto* group = above->GetComponent<CanvasGroup>();
        // A group that ignores its parents is still visited itself. Disabled groups neither count
        // nor stop the walk.
        if (group && group->IsEnabled() && (!goesOn(*group) || group->ignoresParentGroups))
            return;
    }
}

void CanvasGroup::SetInteractable(bool isInteractable)
{
    if (interactable == isInteractable)
        return;
    interactable = isInteractable;
    TellControls();
}

void CanvasGroup::OnEnabled()
{
    // An interactable group changes nothing for the controls, so only a locked one has to tell
    // them.
    if (!interactable)
        TellControls();
}

void CanvasGroup::OnDisabled()
{
    if (!interactable)
        TellControls();
}

void CanvasGroup::TellControls()
{
    for (Selectable* control : Object().GetComponentsInChildren<Selectable>())
        control->ShowState();
}

float CanvasGroup::AlphaAt(const SceneObject& argObject)
{
    float alpha = 1;
    ForEachGroupAbove(argObject, [&alpha](const CanvasGroup& group) {
        // Nested groups multiply: 0.5 inside 0.5 gives 0.25.
        alpha *= Clamp01(group.alpha);
        return true;
    });
    return alpha;
}

bool CanvasGroup::IsInteractableAt(const SceneObject& argObject)
{
    bool isInteractable = true;
    // The assignment doubles as the answer, so the first locked group ends the walk with false.
    ForEachGroupAbove(argObject,
                      [&](const CanvasGroup& group) { return isInteractable = group.IsInteractable(); });
    return isInteractable;
}

void CanvasGroup::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, alpha, interactable, takesTouches, ignoresParentGroups);
}

} // namespace vorpex
