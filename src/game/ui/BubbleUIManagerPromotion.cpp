// Where and when the game promotes the maker's other apps.
#include "game/ui/BubbleUIManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESTimerManager.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "framework/promotion/views/DOVCrossPromoTrayController.h"
#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/map/BubbleSagaMap.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/screens/BubbleScreenController.h"
#include "services/web/KESServerTimeManager.h"

namespace vorpex
{

void BubbleUIManager::CreateCrossPromoTrays()
{
    if (resultsScreenCrossPromoTray)
        resultsScreenCrossPromoTray->SetupCrossPromoResultsTray();
    crossPromoTray =
        InstantiateMultiLayoutUI<DOVCrossPromoTrayController>(bubblePrefabDefs().crossPromoTrayPrefab);
    if (!crossPromoTray)
        return;
    crossPromoTray->closeIfTouchedOutsideTray = false;
    crossPromoTray->Object().SetParent(&gameAreaContainer->Object(), SceneObject::Pose::KeepLocal);
    crossPromoTray->Object().SetActive(false);
    crossPromoTray->RegisterCallbackForWhenTrayIsReady(
        Bind<&BubbleUIManager::HandleCrossPromoTrayChanged>(*this));
}

// The map's tray.

bool BubbleUIManager::IsCrossPromoTrayReady() const
{
    return crossPromoTray && crossPromoTray->IsTrayReady();
}

void BubbleUIManager::HandleCrossPromoTrayChanged()
{
    crossPromoTray->Object().SetActive(true);
    BubbleSagaMap::instance()->UpdateScrollerSize();
    sagaMapFooterController->UpdateCurrentLevelButtonPosition();
    KESTimerManager::instance->StartFrameTimer(2, {*this, [this] { ShowCrossPromoTrayIfAble(); }});
}

bool BubbleUIManager::ShowCrossPromoTrayIfAble()
{
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    if (!IsCrossPromoTrayReady() || !screens.IsSagaMapCurrent() || IsViewDisplayed() ||
        screens.IsBetweenStates() || screens.IsPerformingPostScreenTransitionSequences())
        return false;
    if (crossPromoTray->IsTrayClosed())
        crossPromoTray->ToggleTrayVisible();
    return true;
}

void BubbleUIManager::HideCrossPromoTray()
{
    if (IsCrossPromoTrayReady() && !crossPromoTray->IsTrayClosed())
        crossPromoTray->ToggleTrayVisible();
}

float BubbleUIManager::GetCrossPromoTrayFixedHeight() const
{
    return crossPromoTray ? crossPromoTray->GetHeightOfCurrentTrayElement() : 0;
}

float BubbleUIManager::GetCrossPromoTrayOpenPosition() const
{
    return crossPromoTray ? crossPromoTray->GetOpenedPositionOfCurrentTrayElement().y : 0;
}

float BubbleUIManager::GetRoomForCrossPromoTray() const
{
    return IsCrossPromoTrayReady() ? GetCrossPromoTrayOpenPosition() + GetCrossPromoTrayFixedHeight() : 0;
}

bool BubbleUIManager::IsScreenPointBlockedByUI(Vector2 screenPoint) const
{
    return crossPromoTray && crossPromoTray->IsTrayBlockingInput(screenPoint);
}

// The results' tray, and the burst offer.

void BubbleUIManager::UpdateResultsScreenCrossPromoTrayLayout()
{
    if (!resultsScreenCrossPromoTray)
        return;
    RectTransform& holder = resultsScreenCrossPromoTray->GetRectTransform();
    UpdateFullscreenRectTransformToSafeAreaSize(holder);
    holder.SetSizeAlong(RectTransform::Axis::Horizontal, gameAreaContainer->Size().x);
}

bool BubbleUIManager::TryToShowBurstPromotion()
{
    const Ref<DOVCrossPromoManager> promotions = DOVCrossPromoManager::instance;
    return promotions && promotions->IsCpxBurstEnabled() &&
           KESDateTime::Since(KESAppSessionInfo::freshInstallDateTime).Days() >= 1 &&
           promotions->DisplayBurstPromotionForDate(KESServerTimeManager::instance->currentTime());
}

} // namespace vorpex
