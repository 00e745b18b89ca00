/*
 * Arranges and measures one layout's header: its buttons, its background and the room for a
 * banner. Describe ties the parts to the names that templates use, and nearly every method checks
 * for a part that is left out. Buttons are children of anchors, and UpdateButtonPositions chooses
 * the anchor of each from what is shown and from the player's hand. Whatever changes one of these
 * must call it again. The bar's and the statistics' wanted visibility are remembered, so that
 * HandleLayoutChanged can restore them on a new screen.
 */
#include "framework/ui/header/DOVHeaderElements.h"

#include "core/containers/KESLogger.h"
#include "core/ui/KESUIManager.h"
#include "core/ui/badges/KESBadge.h"
#include "core/ui/widgets/KESToggleableContainer.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderElements.h"
#include "platform/base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/layout/LayoutElement.h"
#include "platform/ui/layout/LayoutGroup.h"
#include "services/ads/views/KESBannerAd.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVHeaderElements);

namespace
{

/// As templates name them, in the order of HeaderButton.
constexpr const char* BUTTON_FIELDS[] = {"leftButton", "rightButton", "midLeftButton", "midRightButton"};
// Same order as the names above, because Describe pairs button and anchor by index.
constexpr const char* POSITION_FIELDS[] = {"leftButtonPosition", "rightButtonPosition",
                                           "midLeftButtonPosition", "midRightButtonPosition"};

// Reflects a rectangle about its parent's vertical middle line. Anchors from 0.1 to 0.3, pivot 0
// and x = 20 become anchors from 0.7 to 0.9, pivot 1 and x = -20. The minimum comes from the old
// maximum, which keeps the two in order; y stays as it is.
void MirrorInParent(RectTransform& rect)
{
    const Vector2 min = rect.AnchorMin();
    const Vector2 max = rect.AnchorMax();
    const Vector2 position = rect.AnchoredPosition();
    rect.SetAnchors({1 - max.x, min.y}, {1 - min.x, max.y});
    rect.SetPivot({1 - rect.Pivot().x, rect.Pivot().y});
    rect.SetAnchoredPosition({-position.x, position.y});
}

} // namespace

// Buttons.

Button* DOVHeaderElements::GetButton(HeaderButton button) const
{
    // A negative value turns into a huge index and fails this check too. A valid button that the
    // template lacks gives null without a warning.
    if (const auto index = static_cast<std::size_t>(button); index < buttons.size())
        return buttons[index].Get();
    LogWarning(Format("Tried to get an invalid header button: {0}.", static_cast<int>(button)));
    return nullptr;
}

void DOVHeaderElements::SetButtonVisible(HeaderButton button, bool isVisible)
{
    if (Button* shown = GetButton(button)) {
        shown->Object().SetActive(isVisible);
        // Showing or hiding one button can move the others.
        UpdateButtonPositions();
    }
}

void DOVHeaderElements::SetButtonCallback(HeaderButton button, Listener<> action)
{
    if (Button* shown = GetButton(button))
        shown->onClick.Set(std::move(action));
}

void DOVHeaderElements::SetButtonImage(HeaderButton button, std::shared_ptr<Sprite> sprite)
{
    const Button* shown = GetButton(button);
    // A target graphic that isn't an Image is left alone.
    if (auto* image = shown ? dynamic_cast<Image*>(shown->targetGraphic.Get()) : nullptr)
        image->SetSprite(std::move(sprite));
}

void DOVHeaderElements::AttachButtonBadge(HeaderButton button, const std::shared_ptr<Template>& badgePrefab)
{
    KESBadge::Attach(badgePrefab, GetButton(button));
}

void DOVHeaderElements::RemoveButtonBadge(HeaderButton button)
{
    KESBadge::Remove(GetButton(button));
}

void DOVHeaderElements::SetAllButtonsInteractable(bool allow)
{
    for (const Ref<Button>& button : buttons)
        if (button)
            button->SetInteractable(allow);
}

// Hidden buttons are placed as well, so each pair always fills both of its anchors and a button is
// in place when it is shown again.
void DOVHeaderElements::UpdateButtonPositions()
{
    if (!buttonsSwapWithHandedness)
        return;
    using enum HeaderButton;
    const auto isShown = [this](HeaderButton button) {
        return GetButton(button) && GetButton(button)->Object().IsSwitchedOn();
    };
    const auto place = [this](HeaderButton button, HeaderButton position) {
        const Ref<RectTransform>& anchor = positions[static_cast<std::size_t>(position)];
        if (!GetButton(button) || !anchor)
            return;
        // The button keeps its local scale and rotation; the zero position then puts it right on
        // the anchor. Without an anchor it stays where it was.
        GetButton(button)->Object().SetParent(&anchor->Object(), SceneObject::Pose::KeepLocal);
        GetButton(button)->GetTransform().SetLocalPosition({});
    };
    const bool isRightHanded = currentHandedness == KESHandedness::Right;
    const HeaderButton near = isRightHanded ? Right : Left;
    const HeaderButton far = isRightHanded ? Left : Right;
    // A single outer button stands at the far side; the middle ones trade places while both may show.
    place(Left, isShown(Left) ? far : near);
    // For a right-handed player with both shown, Left stands at the left anchor and Right at the
    // right one. With Left hidden, Right moves to the left anchor. For a left-handed player the
    // sides are reversed.
    place(Right, isShown(Left) ? near : far);
    // The hand plays no part here: only whether MidLeft is shown decides.
    place(MidLeft, isShown(MidLeft) ? MidRight : MidLeft);
    place(MidRight, isShown(MidLeft) ? MidLeft : MidRight);
}

void DOVHeaderElements::SwapHeaderButtonLocations()
{
    // Both outer anchors are required before any is moved, so the bar is never mirrored by half;
    // the middle ones are optional.
    if (!positions[static_cast<int>(HeaderButton::Left)] ||
        !positions[static_cast<int>(HeaderButton::Right)]) {
        KESLogger::LogError("SwapHeaderButtonLocations: one or both buttons positions are null");
        return;
    }
    for (const Ref<RectTransform>& anchor : positions)
        if (anchor)
            MirrorInParent(*anchor);
}

void DOVHeaderElements::SetFloatingButtonPosition(Vector3 worldPosition, PivotPreset pivot)
{
    if (!floatingButtonsContainer)
        return;
    // The pivot comes first, since the position that follows is that of the pivot. The container
    // keeps its own depth.
    RectTransformExtensions::SetPivot(*floatingButtonsContainer, pivot);
    floatingButtonsContainer->SetPosition(
        {worldPosition.x, worldPosition.y, floatingButtonsContainer->Position().z});
    UpdateButtonPositions();
}

// The whole bar.

void DOVHeaderElements::SetVisibility(bool show, Animate animate, const Listener<>& onComplete)
{
    // Without a container the bar itself can't be hidden, but the wanted state is still recorded
    // and the banner updated.
    if (headerToggleContainer)
        headerToggleContainer->SetVisibility(show, animate, onComplete);
    else
        onComplete();
    isBarShown = show;
    UpdateBannerAdVisibility();
}

// The banner's room plus the highest part: a room of 50 with parts of 80, 100 and 90 gives 150.
// Missing parts count as 0, and the middle buttons don't count. SizeDelta is the height only while
// a part's anchors don't stretch vertically.
float DOVHeaderElements::GetHeight() const
{
    const auto heightOf = [](const Component* part) {
        return part ? part->GetRectTransform().SizeDelta().y : 0;
    };
    return GetBannerSpaceHeight() +
           std::max({0.0f, heightOf(sizeTransform.Get()), heightOf(bannerBG.Get()),
                     heightOf(GetButton(HeaderButton::Left)), heightOf(GetButton(HeaderButton::Right))});
}

float DOVHeaderElements::GetWidth() const
{
    return bannerBG ? bannerBG->GetRectTransform().Size().x : 0;
}

float DOVHeaderElements::GetTopPanelSize() const
{
    // The offset is negative where the safe area begins below the top edge: a height of 100 and an
    // offset of -40 give 140.
    return GetHeight() - GetRectTransform().OffsetMax().y;
}

float DOVHeaderElements::GetLeftPanelSize() const
{
    return GetRectTransform().OffsetMin().x;
}

float DOVHeaderElements::GetRightPanelSize() const
{
    // Negated because a right edge that lies inside the screen has a negative offset.
    return -GetRectTransform().OffsetMax().x;
}

bool DOVHeaderElements::BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const
{
    // Inactive parts let the point through, but a button that is merely not interactable still
    // blocks it.
    const auto isHit = [&](const auto& part) {
        return part && part->IsActive() &&
               RectangleContainsScreenPoint(part->GetRectTransform(), screenPoint, uiCamera);
    };
    return isHit(bannerBG) || std::any_of(buttons.begin(), buttons.end(), isHit);
}

void DOVHeaderElements::HandleLayoutChanged(const KESLayout&)
{
    // The safe area comes first, so that the steps below work with the new size.
    KESUIManager::instance->UpdateFullscreenRectTransformToSafeAreaSize(GetRectTransform());
    if (headerToggleContainer) // a running slide would end at the place for the old layout
        headerToggleContainer->SetVisibility(isBarShown, Animate::No);
    UpdateBannerAdVisibility();
    UpdateBannerSpacer();
    // Applies the remembered state again, without animation, for the new size.
    SetStatsVisible(toggleStatsVisible, Animate::No);
    UpdateButtonPositions();
    if (objectiveHeaderElements)
        objectiveHeaderElements->HandleScreenSizeChanged();
}

void DOVHeaderElements::HandleHandednessChanged(KESHandedness handedness)
{
    // The hand starts as Right, so a first report of Right moves nothing.
    if (currentHandedness == handedness)
        return;
    currentHandedness = handedness;
    UpdateButtonPositions();
}

void DOVHeaderElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    // Array elements have no member names of their own, so they are described in a loop with the
    // names from the tables above.
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        fields(BUTTON_FIELDS[i], buttons[i]);
        fields(POSITION_FIELDS[i], positions[i]);
    }
    VORPEX_FIELDS(fields, floatingButtonsContainer, buttonsSwapWithHandedness, bannerBG, sizeTransform,
                  headerToggleContainer, objectiveHeaderElements);
    VORPEX_FIELDS(fields, statsContainer, statsToggleContainer, fieldTemplate,
                  visibleLabelsForVerticalTextLayout, horizontalSpacing, labelHorizontalValueSpacing,
                  labelToValueHorizontal, labelToValueVertical, secondToThirdHorizontalFudgeSpacing);
    VORPEX_FIELDS(fields, bannerAd, bannerAdSpacer, bannerAdBackground, headerVerticalLayoutGroup);
}

} // namespace vorpex
