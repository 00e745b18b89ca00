/*
 * Slides a row of promotion buttons between two anchored positions, fading it on the way, and
 * tells its owner when the row has closed or its buttons have changed. Two flags hold the state:
 * opened says where the tray rests or where its move began, tweening says that it moves.
 * ToggleCrossPromoTray starts a move or reverses it, and TweenFinished settles the flags before it
 * calls the hooks for subclasses. Init has to come first, as it stores the listeners that these
 * paths call.
 */
#include "framework/promotion/views/DOVCrossPromoTrayElements.h"

#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "core/ui/widgets/TouchShield.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/promotion/views/DOVCrossPromoButton.h"
#include "platform/ui/CanvasGroup.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVCrossPromoTrayElements);

void DOVCrossPromoTrayElements::Init(Listener<> onChanged, Listener<> onClosed)
{
    onTrayChanged = std::move(onChanged);
    onTrayClosed = std::move(onClosed);
    // opened starts as true, so this toggle closes the tray at once. It already calls
    // onTrayClosed, which is why the listeners are stored before it.
    ToggleCrossPromoTray(0);
    for (const auto& button : crossPromoButtons) {
        // Bound before the button's Init, so that a signal raised during Init isn't missed.
        button->buttonReady += Bind<&DOVCrossPromoTrayElements::HandleButtonReady>(*this);
        button->Init();
    }
}

void DOVCrossPromoTrayElements::HandleButtonReady()
{
    // An opening tray is turned back and closed here too. The listener is called afterwards and so
    // finds the tray closed.
    if (!IsCrossPromoTrayReady() && !IsTrayClosed())
        ToggleCrossPromoTray(0);
    onTrayChanged();
}

bool DOVCrossPromoTrayElements::IsCrossPromoTrayReady() const
{
    return std::ranges::all_of(crossPromoButtons,
                               [](const auto& button) { return button->IsCrossPromoButtonReady(); });
}

void DOVCrossPromoTrayElements::ToggleCrossPromoTray(float duration)
{
    if (!IsTrayOpen()) {
        trayContentContainer->SetActive(true);
        OnTrayWillOpen();
    }
    if (IsTrayClosed()) // or closing, and turns back
        ShieldFromTouches(duration);
    // Closing is opened and tweening both true; clearing opened makes the same pair mean opening.
    // tweening outlasts a call only when a tweener was started, so there is one to remove.
    if (std::exchange(tweening, true)) {
        trayTweener->Remove();
        opened = !opened;
    }

    const Ref<CanvasGroup> group = Object().GetOrAddComponent<CanvasGroup>();
    // The target is read in every frame, as a change of layout may move it.
    const auto move = [this, group, from = GetRectTransform().AnchoredPosition(),
                       fromAlpha = group->alpha](float factor) {
        // opened names the start of the move, so the target is the other position. Starting from
        // the current place and alpha keeps a reversed move from jumping.
        GetRectTransform().SetAnchoredPosition(Lerp(from, opened ? closedPosition : openedPosition,
                                                    KESTweenerBase::EaseValue(TweenEasing::QuadOut, factor)));
        group->alpha = Lerp(fromAlpha, opened ? 0.0f : 1.0f,
                            KESTweenerBase::EaseValue(TweenEasing::IOSEaseInOut, factor));
    };
    if (duration <= 0) {
        move(1);
        return TweenFinished();
    }
    trayTweener = KESGenericTweener::Create(
        Listener<float>(*this, move),
        {.duration = duration, .onComplete = Bind<&DOVCrossPromoTrayElements::TweenFinished>(*this)});
    trayTweener->Start();
}

void DOVCrossPromoTrayElements::ShieldFromTouches(float secondsOfMovement)
{
    TouchShield::Raise(*trayContentContainer)
        .DestroyAfter(secondsOfMovement + TouchShield::SECONDS_TO_SEE_IT);
}

void DOVCrossPromoTrayElements::TweenFinished()
{
    // Both flags are settled before any hook runs, so IsTrayInteractable is already true when the
    // impressions are counted.
    tweening = false;
    opened = !opened;
    if (!opened) {
        trayContentContainer->SetActive(false);
        OnTrayClose();
        onTrayClosed();
    } else if (Object().IsActiveInScene()) {
        ReportTrayImpression();
        TriggerImpressionOnVisibleButtons();
        OnTrayOpen();
    }
}

void DOVCrossPromoTrayElements::ForceCrossPromoTrayClosed()
{
    if (!IsTrayClosed())
        ToggleCrossPromoTray(TOGGLE_SECONDS);
}

void DOVCrossPromoTrayElements::ReportTrayImpression()
{
    DOVCrossPromoManager::instance->TrayOpenImpression();
}

void DOVCrossPromoTrayElements::TriggerImpressionOnVisibleButtons()
{
    for (const auto& button : crossPromoButtons)
        button->ImpressionAction();
}

bool DOVCrossPromoTrayElements::IsScreenPointOnTray(Vector2 point) const
{
    return IsTrayOpen() && KESUIManager::instance->IsPointInRectTransform(point, *trayContentRect);
}

void DOVCrossPromoTrayElements::SetTrayOpenPosition(Vector2 position)
{
    // A closed tray only stores the position, and its next opening heads there.
    openedPosition = position;
    if (IsTrayOpen())
        GetRectTransform().SetAnchoredPosition(position);
}

float DOVCrossPromoTrayElements::GetHeightOfTray() const
{
    return trayRootContainer->Size().y;
}

RectTransform& DOVCrossPromoTrayElements::GetBlockingUIRectTransform() const
{
    return *trayContentContainer->GetRectTransform();
}

void DOVCrossPromoTrayElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_FIELDS(fields, crossPromoButtons, closedPosition, openedPosition);
    VORPEX_REQUIRED_FIELDS(fields, trayRootContainer, trayContentContainer, trayContentRect);
}

} // namespace vorpex
