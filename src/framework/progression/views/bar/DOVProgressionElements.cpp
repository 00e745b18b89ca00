/*
 * Draws one layout of the experience bar: its texts, fill, badge, touch handling and sizes.
 * ReloadViewData pulls the values from the data source, in Init and whenever the component is
 * enabled, while a running award writes its own numbers through ShowLevel and ShowXp. Init has to
 * come before the sizes are fitted, because UpdateSizesForSafeArea starts from the designed sizes
 * recorded there.
 */
#include "framework/progression/views/bar/DOVProgressionElements.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocalizeText.h"
#include "core/ui/KESUIManager.h"
#include "core/ui/widgets/KESHorizontalFill.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/bar/DOVProgressionParticles.h"
#include "framework/progression/views/bar/DOVTitleScrollList.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVProgressionElements);

static bool HasNewTitles()
{
    return DOVProgressionManager::instance && DOVProgressionManager::instance->GetNumNewTitles() > 0;
}

void DOVProgressionElements::Init(DOVIProgressionElementsDataSource& argDataSource)
{
    dataSource = Ref<DOVIProgressionElementsDataSource>(argDataSource);
    // Done once. The copy lets this bar change its stripes without touching the shared material.
    // The sizes must be read before UpdateSizesForSafeArea alters them; reading them again in a
    // second Init would take the enlarged bar for the designed one.
    if (!editableProgressMaterial) {
        editableProgressMaterial = progressBarMaterial->Copy();
        sliderXP->ApplyMaterialToBar(editableProgressMaterial);
        designed.height = presentationTarget->Size().y;
        if (landscapeContentSafeArea) {
            designed.left = landscapeContentSafeArea->OffsetMin().x;
            designed.right = landscapeContentSafeArea->OffsetMax().x;
        }
    }
    // Connected before the reload, which may unfold the list and set it scrolling.
    ConnectTitleList();
    ReloadViewData();
}

void DOVProgressionElements::ReloadViewData()
{
    // The component can be enabled before Init has supplied a data source.
    if (!dataSource)
        return;
    TriggerNewTitlesAwarded();
    ShowLevel(dataSource->GetCurrentLevel());
    ShowXp(dataSource->GetXpSinceLevel(), dataSource->GetXpToNextLevel());
    // The open state is shared by the layouts, so a layout that has just come up unfolds the list
    // if it was open in the previous one.
    if (dataSource->IsTitlePopupVisible())
        ShowTitlesView(false);
    else
        HideTitlesView(false);
    // Comes after HideTitlesView, which may mark titles as seen, so that the badge is worked out
    // from those that are still new.
    SetInteractable(dataSource->CanTitleBeChanged());
}

void DOVProgressionElements::TriggerNewTitlesAwarded()
{
    if (dataSource)
        textCurrentTitle->SetText(dataSource->GetCurrentTitle());
}

void DOVProgressionElements::ShowLevel(std::uint32_t level)
{
    barLvlLabel->SetOverrideId(LocKey::DOV_PROGRESSION_BAR_LEVEL, level);
}

void DOVProgressionElements::ShowXp(std::uint32_t xp, std::uint32_t xpToNextLevel)
{
    barXPLabel->SetOverrideId(LocKey::DOV_PROGRESSION_BAR_XP, xp, xpToNextLevel);
    // 150 of 600 fills a quarter of the bar. When there is nothing to reach, the bar stays empty
    // instead of dividing by zero.
    sliderXP->SetFillAmount(xpToNextLevel > 0 ? static_cast<float>(xp) / static_cast<float>(xpToNextLevel)
                                              : 0);
}

void DOVProgressionElements::SetInteractable(bool isInteractable)
{
    for (const Ref<Image>& image : interactableGraphics)
        image->SetEnabled(isInteractable);
    // The badge invites a tap, so it needs both a new title and a bar that reacts.
    SetBadgeShown(isInteractable && HasNewTitles());
    showHideCanvasGroup->SetInteractable(isInteractable);
    showHideCanvasGroup->takesTouches = isInteractable; // a tap on it may be meant to skip the award
}

void DOVProgressionElements::SetBadgeShown(bool isShown)
{
    if (titleBadge)
        titleBadge->SetActive(isShown);
}

void DOVProgressionElements::ToggleVisibility(bool isVisible)
{
    // When this changes the state, it has effects of its own: switching on reloads the data
    // through OnEnabled, switching off cancels a running award through OnDisabled.
    Object().SetActive(isVisible);
    showHideCanvasGroup->alpha = isVisible ? 1 : 0;
    UpdateSizesForSafeArea();
    // Back to the resting place, also when hiding; Slide sets its own starting point.
    presentationTarget->SetAnchoredPosition({});
}

void DOVProgressionElements::OnDisabled()
{
    // Cancelling puts the state back to Done, by which the controller's DoUpdate sees that the
    // award is over.
    if (isAnimating()) // its clips would never end
        CancelAnimations();
}

float DOVProgressionElements::GetHeight() const
{
    return barContainer->Size().y;
}

void DOVProgressionElements::UpdateSizesForSafeArea()
{
    using enum RectTransform::Axis;
    const Vector2 canvas = KESUIManager::instance->GetCanvasSize();
    const Rect safeArea = KESUIManager::instance->GetSafeAreaInUISpace();
    // Adds the strip above the safe area to the designed height: 120 designed, a canvas of 1000
    // and a safe area ending at 950 give 170. Starting from the designed value keeps repeated
    // calls from adding up.
    presentationTarget->SetSizeAlong(Vertical, designed.height + canvas.y - safeArea.Max().y);
    if (landscapeContentSafeArea) {
        RectTransform& content = *landscapeContentSafeArea;
        // Moves both edges inwards by the unsafe margins. On a canvas 2000 wide with a safe area
        // from 100 to 1900, designed offsets of 20 and -20 become 120 and -120.
        content.SetOffsetMin({designed.left + safeArea.x, content.OffsetMin().y});
        content.SetOffsetMax({designed.right - (canvas.x - safeArea.Max().x), content.OffsetMax().y});
        RectTransform& list = titleList->GetRectTransform();
        list.SetOffsetMin({designed.left + safeArea.x, list.OffsetMin().y});
    }
    if (titlesDarkeningBG) {
        RectTransform& darkening = titlesDarkeningBG->GetRectTransform();
        // Covers the canvas below the bar: with a canvas 1000 high and a bar container of 170, it
        // is moved down by 170 and made 830 high.
        darkening.SetAnchoredPosition({0, -GetHeight()});
        darkening.SetSizeAlong(Vertical, canvas.y - GetHeight());
    }
}

void DOVProgressionElements::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_REQUIRED_FIELDS(fields, showHideCanvasGroup, presentationTarget, barContainer, barButton,
                           textCurrentTitle, barLvlLabel, barXPLabel, sliderXP, progressBarMaterial);
    VORPEX_REQUIRED_FIELDS(fields, experienceParticles, levelUpAnim, xpProgressCoinIcon, xpCoinAnimation,
                           titlesCanvasGroup, titleList);
    VORPEX_FIELDS(fields, showHideYOffset, landscapeContentSafeArea, titleBadge, interactableGraphics,
                  progressBarFadeAnimation, progressBarFadeDurationSeconds);
    VORPEX_FIELDS(fields, titlesShowHideDuration, titlesShowHideAlphaTween, titlesDarkeningBG);
}

} // namespace vorpex
