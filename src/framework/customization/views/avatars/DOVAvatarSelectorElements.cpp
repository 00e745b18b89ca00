/*
 * Turns the position of a looping carousel into a chosen avatar and moves the carousel when the
 * choice is made elsewhere. lastKnownDataIndex is the choice, and -1 means none yet. While the
 * player scrolls, FollowCarousel sets it from the cell in the middle; for taps and jumps it is set
 * first and the carousel follows. A hidden carousel cannot move, so OnEnabled brings it back in
 * line later. Init must run after avatars is filled.
 */
#include "framework/customization/views/avatars/DOVAvatarSelectorElements.h"

#include "core/containers/KESLogger.h"
#include "core/time/KESTimerManager.h"
#include "core/ui/KESUIManager.h"
#include "framework/audio/DOVAudioManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVAvatarSelectorElements);

void DOVAvatarSelectorElements::Init(const Listener<int>& argOnLastKnownIndexChanged)
{
    onLastKnownIndexChanged = argOnLastKnownIndexChanged;
    doneButton->onClick += Bind<&DOVAvatarSelectorElements::HandleDoneButton>(*this);
    // The member is read at the press, so it may also be set after Init.
    editNameButton->onClick += {*this, [this] { onEditNameButtonPressed(); }};
    // This reloads the list at once, so the avatars must be in place by now.
    carousel->SetCarouselDelegate(*this);
    // The carousel does not snap by itself when a drag ends; this listener makes it do so.
    carousel->onDragEndedAction = Bind<&RecyclingList::Snap>(*carousel);
    carousel->onPointerClickAction = Bind<&DOVAvatarSelectorElements::HandleTap>(*this);
}

// Texts.

void DOVAvatarSelectorElements::SetTitleText(const std::string& text)
{
    if (titleText)
        titleText->SetText(text);
}

void DOVAvatarSelectorElements::SetHeaderText(const std::string& text)
{
    if (headerText)
        headerText->SetText(text);
}

void DOVAvatarSelectorElements::SetEditNameText(const std::string& name)
{
    editNameText->SetText(name);
}

void DOVAvatarSelectorElements::SetEditNameVisible(bool isVisible)
{
    if (editNameContainer)
        editNameContainer->SetActive(isVisible);
}

void DOVAvatarSelectorElements::DisablePlayerNameEditBox()
{
    editNameButtonContainer->SetActive(false);
}

// Cells.

RecyclingCell& DOVAvatarSelectorElements::CellFor(RecyclingList& list, int dataIndex, int)
{
    // Throws std::bad_cast for a cell of another type, and the next line throws std::out_of_range
    // for an index outside the avatars.
    auto& cell = dynamic_cast<DOVAvatarSelectorCell&>(list.GetCell(cellPrefab->Object()));
    cell.SetImage(avatars.at(dataIndex).GetAvatarSprite());
    return cell;
}

void DOVAvatarSelectorElements::DecorateCellView(RecyclingList&, RecyclingCell& cell, float distance, int,
                                                 int)
{
    auto* avatar = dynamic_cast<DOVAvatarSelectorCell*>(&cell);
    if (!avatar)
        return KESLogger::LogError("Invalid cell sent to DecorateCellView");
    // With the default curves a cell halfway to the edge, at distance 0.5, is drawn at half
    // opacity and half size.
    avatar->SetAlpha(cellAlphaCurve.Evaluate(distance));
    avatar->SetScale(cellScaleCurve.Evaluate(distance));
}

// The choice.

int DOVAvatarSelectorElements::Wrapped(int index) const
{
    // The index must not be negative, since % keeps the sign in C++: with 5 avatars 7 becomes 2,
    // but -1 stays -1. An empty list returns the index as it is, which avoids a division by zero.
    return avatars.empty() ? index : index % static_cast<int>(avatars.size());
}

int DOVAvatarSelectorElements::GetCurrDataIndexFromCarousel() const
{
    // Scrolled to 300 in a carousel 400 wide, the middle lies at 500, and the cell there is the
    // choice.
    const float middle = carousel->ScrollPosition() + carousel->GetRectTransform().Size().x / 2;
    return Wrapped(carousel->CellIndexAt(middle));
}

void DOVAvatarSelectorElements::SetLastKnownDataIndex(int index, Ticks ticks)
{
    const int wrapped = Wrapped(index);
    // Stored before the listener is called: the controller sends the index back to every layout,
    // and this comparison is what ends that round. It also limits the tick to real changes.
    if (std::exchange(lastKnownDataIndex, wrapped) == wrapped)
        return;
    onLastKnownIndexChanged(wrapped);
    if (ticks == Ticks::Audible && !avatars.empty())
        DOVAudioManager::Sounds().carouselScrollTick.Play();
}

void DOVAvatarSelectorElements::FollowCarousel()
{
    // Skipped during a tween, when the choice is already the target; otherwise the cells passed on
    // the way would replace it.
    if (IsCarouselShowing() && !carousel->IsTweening())
        SetLastKnownDataIndex(GetCurrDataIndexFromCarousel(), Ticks::Audible);
}

void DOVAvatarSelectorElements::HandleDoneButton()
{
    SnapImmediately();
    // Nothing is reported while no choice was made (-1) or the list is empty.
    if (lastKnownDataIndex >= 0 && lastKnownDataIndex < std::ssize(avatars))
        onDoneButtonPressed(avatars[lastKnownDataIndex].GetUniqueID());
}

// Moving the carousel.

void DOVAvatarSelectorElements::JumpToDataIndex(int index, float seconds, ListJump::Easing easing,
                                                Ticks ticks)
{
    // Comes before the visibility test, so that a hidden layout also takes the choice and can
    // catch up in OnEnabled.
    SetLastKnownDataIndex(index, Ticks::Silent);
    if (!IsCarouselShowing())
        return;
    const ListJump& snap = carousel->snapJump;
    carousel->JumpToDataIndex(
        lastKnownDataIndex,
        {.placeInWindow = snap.placeInWindow,
         .cellOffset = snap.placeInWindow,
         .countsSpacing = snap.countsSpacing,
         .easing = easing,
         .seconds = seconds,
         .onStep = ticks == Ticks::Audible ? GetScrollTickSoundUpdateCallback() : Listener<float>()});
}

Listener<float> DOVAvatarSelectorElements::GetScrollTickSoundUpdateCallback()
{
    // The last middle index is shared, so copies of this listener compare with the same value and
    // one crossing ticks once.
    return {*this, [this, middle = std::make_shared<int>(GetCurrDataIndexFromCarousel())](float) {
                const int now = GetCurrDataIndexFromCarousel();
                if (std::exchange(*middle, now) != now)
                    DOVAudioManager::Sounds().carouselScrollTick.Play();
            }};
}

void DOVAvatarSelectorElements::HandleTap(const PointerEvent& event)
{
    // The carousel also sends a click at the end of a drag; that must not move it a second time.
    if (event.isDragging)
        return;
    const Rect area = ScreenRectOf(carousel->GetRectTransform(), *KESUIManager::instance->GetUiCamera());
    // The tap's place as a share of the width. For a carousel at x 100 and 500 wide, a tap at 200
    // gives 0.2, which is below the default 0.3 and moves left; above 0.7 moves right, and between
    // them nothing happens.
    const float place = area.width > 0 ? (event.position.x - area.x) / area.width : 0;
    if (place < sideTouchAreaSizeRatio)
        OnMoveArrowTapped(MoveDirection::Left);
    else if (place > 1 - sideTouchAreaSizeRatio)
        OnMoveArrowTapped(MoveDirection::Right);
}

void DOVAvatarSelectorElements::OnMoveArrowTapped(MoveDirection direction)
{
    SlideCarouselToNextIndex(direction);
    DOVAudioManager::Sounds().carouselArrowTap.Play();
}

void DOVAvatarSelectorElements::SlideCarouselToNextIndex(MoveDirection direction)
{
    // Adding the size keeps the index from going negative before it is wrapped: with 5 avatars,
    // left from 0 gives 0 - 1 + 5 = 4, and right from 4 gives 10, which wraps to 0.
    JumpToDataIndex(lastKnownDataIndex + static_cast<int>(direction) + static_cast<int>(avatars.size()),
                    carouselSlideTweenTime, carouselSlideTweenType);
}

void DOVAvatarSelectorElements::SnapImmediately()
{
    // The easing is changed for this one snap and put back afterwards, so that snaps after a drag
    // keep their own.
    const ListJump::Easing easing = std::exchange(carousel->snapJump.easing, ListJump::Easing::Immediate);
    carousel->Snap();
    carousel->snapJump.easing = easing;
}

// After being hidden.

void DOVAvatarSelectorElements::OnEnabled()
{
    // No choice yet, as when the layout is enabled before its first jump.
    if (lastKnownDataIndex < 0)
        return;
    if (IsCarouselShowing())
        ResyncCarouselWithLastKnownDataIndex();
    else
        DelayResyncCarousel(1);
}

void DOVAvatarSelectorElements::DelayResyncCarousel(int frames)
{
    // A jump does nothing while the carousel has no visible size, so the resync waits for the
    // given frames. Until then the carousel is transparent, which hides its old position.
    CanvasGroup& group = carousel->Object().GetOrAddComponent<CanvasGroup>();
    group.alpha = 0;
    const Listener<> resync(*this, [this, &group] {
        ResyncCarouselWithLastKnownDataIndex();
        group.alpha = 1;
    });
    KESTimerManager::instance->StartFrameTimer(frames, resync);
}

void DOVAvatarSelectorElements::ResyncCarouselWithLastKnownDataIndex()
{
    // A running tween is left to finish, as it already heads for the choice or a snap.
    if (carousel->IsTweening() || lastKnownDataIndex < 0)
        return;
    JumpToDataIndex(lastKnownDataIndex);
    carousel->RefreshActiveCells();
}

void DOVAvatarSelectorElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, cellPrefab, carousel, editNameText, doneButton, editNameButtonContainer,
                           editNameButton);
    VORPEX_FIELDS(fields, titleText, headerText, editNameContainer, sideTouchAreaSizeRatio, cellScaleCurve,
                  cellAlphaCurve, carouselSlideTweenTime, carouselSlideTweenType);
}

} // namespace vorpex
