/*
 * Puts a view's layout where its show animation would end, without playing it. A tweener is built
 * from the present parameters and sampled once at factor 1; without a target or parameters, the
 * layout's own anchored position is zeroed instead.
 */
#include "core/ui/KESMultiLayoutElementBase.h"

#include "core/tween/KESTweenerBase.h"
#include "core/ui/KESUIManager.h"

namespace vorpex
{

void KESMultiLayoutElementBase::ForceElementsToPresented()
{
    Transform* target = GetPresentationTarget();
    const auto params = GetPresentationParams();
    if (!target || !params) {
        GetRectTransform().SetAnchoredPosition({});
        return;
    }
    if (const auto tweener = KESUIManager::instance->CreateTweener(*target, params->presentParameters))
        tweener->SampleTween(1, true);
}

void KESMultiLayoutElementBase::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_FIELDS(fields, presentationTarget, presentationParams);
    fields("isCovering", _isCovering);
    fields("constrainToSafeArea", _constrainToSafeArea);
}

} // namespace vorpex
