/*
 * Picks the version of a view that fits the screen and switches when the layout changes. Init
 * sorts out the candidates, shows one and then subscribes to layout changes; each change runs the
 * same search again and jumps the chosen version to its presented state. The search deactivates
 * the other versions, and a chosen one that is a full element also decides whether the view fills
 * the safe area or the whole screen.
 */
#include "core/ui/KESMultiLayoutUI.h"

#include "core/device/KESAppScreenManager.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Ranges.h"

#include <algorithm>

namespace vorpex
{

// The interface gives no access to the scene object, so this casts across to Component; an element
// that is not one makes the cast throw std::bad_cast.
static SceneObject& ObjectOf(const KESIMultiLayoutElement& element)
{
    return dynamic_cast<const Component&>(element).Object();
}

void KESMultiLayoutUIBase::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    CreateElementsForLayout(supportedLayouts);
    ShowLayout(currentLayout);
    KESUIManager::instance->onLayoutChanged += Bind<&KESMultiLayoutUIBase::HandleLayoutChanged>(*this);
}

void KESMultiLayoutUIBase::CreateElementsForLayout(const KESLayout& supportedLayouts)
{
    std::erase(layoutPrefabs, nullptr);
    // Goes backwards, so the last fitting prefab comes first and wins in FindMatchingLayout.
    // Prefabs A and B are stored as B, A: B is taken if both match, and A if neither does.
    for (auto layout = layoutPrefabs.rbegin(); layout != layoutPrefabs.rend(); ++layout)
        if ((*layout)->layoutType().IsDeviceMatch(supportedLayouts.device))
            instancedElements.push_back(*layout);
    if (instancedElements.empty() && !layoutPrefabs.empty())
        instancedElements.push_back(layoutPrefabs.front()); // better another device's looks than none

    for (const Element& layout : layoutPrefabs)
        if (!Contains(instancedElements, layout))
            ObjectOf(*layout).Destroy();
}

KESMultiLayoutUIBase::Element KESMultiLayoutUIBase::FindMatchingLayout(const KESLayout& layout,
                                                                       Mismatches mismatches)
{
    if (instancedElements.empty())
        return nullptr;
    const auto match =
        std::find_if(instancedElements.begin(), instancedElements.end(), [&](const Element& element) {
            return KESLayout::IsMatch(element->layoutType(), layout);
        });
    const Element found = match != instancedElements.end() ? *match : instancedElements.back();
    if (mismatches == Mismatches::Hide)
        for (const Element& element : instancedElements)
            if (element != found)
                ObjectOf(*element).SetActive(false);
    return found;
}

void KESMultiLayoutUIBase::ShowLayout(const KESLayout& layout)
{
    displayedElement = FindMatchingLayout(layout, Mismatches::Hide);
    if (!displayedElement)
        return;
    if (auto* full = dynamic_cast<KESIMultiLayoutElementFull*>(displayedElement.Get()))
        UpdateRectTransformSize(*full);
    ObjectOf(*displayedElement).SetActive(true);
}

void KESMultiLayoutUIBase::HandleLayoutChanged(const KESLayout& layout)
{
    ShowLayout(layout);
    if (auto* element = dynamic_cast<KESMultiLayoutElementBase*>(displayedElement.Get()))
        element->ForceElementsToPresented();
}

void KESMultiLayoutUIBase::UpdateRectTransformSize(KESIMultiLayoutElementFull& element)
{
    RectTransform& rect = GetRectTransform();
    if (element.constrainToSafeArea()) {
        KESUIManager::instance->UpdateFullscreenRectTransformToSafeAreaSize(rect);
    } else {
        rect.SetAnchoredPosition({});
        rect.SetSizeDelta({});
    }
}

bool KESMultiLayoutUIBase::ShouldDoSafeAreaDim()
{
    // Stays null when nothing is displayed, which gives false below.
    const auto* full = dynamic_cast<KESIMultiLayoutElementFull*>(displayedElement.Get());
    if (!full || !full->isCovering() || !full->constrainToSafeArea() ||
        !dynamic_cast<KESIDimmableView*>(this))
        return false;
    const Rect safeArea = KESAppScreenManager::instance->GetSafeAreaRect();
    // One smaller side is enough: a safe area of 1000 by 1900 on a screen of 1000 by 2000 gives
    // true.
    return safeArea.width < static_cast<float>(KESScreen::width()) ||
           safeArea.height < static_cast<float>(KESScreen::height());
}

void KESMultiLayoutUIBase::OnDestroyed()
{
    // The manager may already be gone at this point. If it is still there, it must not keep a
    // handler bound to a destroyed view.
    if (KESUIManager::instance)
        KESUIManager::instance->onLayoutChanged -= Bind<&KESMultiLayoutUIBase::HandleLayoutChanged>(*this);
}

void KESMultiLayoutUIBase::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, layoutPrefabs);
}

} // namespace vorpex
