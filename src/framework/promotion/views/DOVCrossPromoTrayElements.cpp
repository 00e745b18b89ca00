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

void DOVCrossPromoTrayElements::Init(Listener<> argOnChanged, Listener<> argOnClosed)
{
    onTrayChanged = std::move(argOnChanged);
    onTrayClosed = std::move(argOnClosed);
    ToggleCrossPromoTray(0);
    for (const auto& button : crossPromoButtons) {
        button->buttonReady += Bind<&DOVCrossPromoTrayElements::HandleButtonReady>(*this);
        button->Init();
    }
}

void DOVCrossPromoTrayElements::HandleButtonReady()
{
    if (!IsCrossPromoTrayReady() && !IsTrayClosed())
        ToggleCrossPromoTray(0);
    onTrayChanged();
}

bool DOVCrossPromoTrayElements::IsCrossPromoTrayReady() const
{
    return std::ranges::all_of(crossPromoButtons,
                               [](const auto& button) { return button->IsCrossPromoButtonReady(); });
}

void DOVCrossPromoTrayElements::ToggleCrossPromoTray(float argDuration)
{
    if (!IsTrayOpen()) {
        trayContentContainer->SetActive(true);
        OnTrayWillOpen();
    }
    if (IsTrayClosed()) // or closing, and turns back
        ShieldFromTouches(argDuration);
    if (std::exchange(tweening, true)) {
        trayTweener->Remove(false, false);
        opened = !opened;
    }

    const Ref<CanvasGroup> group = Object().GetOrAddComponent<CanvasGroup>();
    // The target is read in every frame, as a change of layout may move it.
    const auto move = [this, group, from = GetRectTransform().AnchoredPosition(),
                       fromAlpha = group->alpha](float factor) {
        GetRectTransform().SetAnchoredPosition(Lerp(from, opened ? closedPosition : openedPosition,
                                                    KESTweenerBase::EaseValue(TweenEasing::QuadOut, factor)));
        group->alpha = Lerp(fromAlpha, opened ? 0.0f : 1.0f,
                            KESTweenerBase::EaseValue(TweenEasing::IOSEaseInOut, factor));
    };
    if (argDuration <= 0) {
        move(1);
        return TweenFinished();
    }
    trayTweener = KESGenericTweener::Create(
        Listener<float>(*this, move),
        {.duration = argDuration, .onComplete = Bind<&DOVCrossPromoTrayElements::TweenFinished>(*this)});
    trayTweener->Start();
}

void DOVCrossPromoTrayElements::ShieldFromTouches(float argSecondsOfMovement)
{
    TouchShield::Raise(*trayContentContainer)
        .DestroyAfter(argSecondsOfMovement + TouchShield::SECONDS_TO_SEE_IT);
}

void DOVCrossPromoTrayElements::TweenFinished()
{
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

bool DOVCrossPromoTrayElements::IsScreenPointOnTray(Vector2 argPoint) const
{
    return IsTrayOpen() && KESUIManager::instance->IsPointInRectTransform(argPoint, *trayContentRect);
}

void DOVCrossPromoTrayElements::SetTrayOpenPosition(Vector2 argPosition)
{
    openedPosition = argPosition;
    if (IsTrayOpen())
        GetRectTransform().SetAnchoredPosition(argPosition);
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
