#include "framework/ui/header/DOVHeaderController.h"

#include "framework/ui/DOVStandardUIManager.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVHeaderController);

void DOVHeaderController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    KESMultiLayoutUI::Init(argCurrentLayout, argSupportedLayouts);
    SetStatsContainerVisiblity(false, false);
}

void DOVHeaderController::DoFirstUpdate()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    const Listener<> updateBanner = Bind<&DOVHeaderController::UpdateBannerAdVisibility>(*this);
    ui.onViewBlocked += updateBanner;
    ui.onLastViewPopped += updateBanner;
    if (const Ref<KESAdManager> ads = KESAdManager::instance) {
        ads->RegisterOnAdParamsReadyCB(updateBanner);
        ads->onBannerAdReady += Bind<&DOVHeaderController::HideInternalBannerAd>(*this);
    }
}

// Buttons.

void DOVHeaderController::SetButtonVisible(HeaderButton argButton, bool argIsVisible)
{
    ForEachLayout(&Elements::SetButtonVisible, argButton, argIsVisible);
}

void DOVHeaderController::SetButtonCallback(HeaderButton argButton, Listener<> argAction)
{
    ForEachLayout(&Elements::SetButtonCallback, argButton, argAction);
}

void DOVHeaderController::SetButtonSprite(HeaderButton argButton, std::shared_ptr<Sprite> argSprite)
{
    ForEachLayout(&Elements::SetButtonImage, argButton, argSprite);
}

void DOVHeaderController::AttachButtonBadge(HeaderButton argButton,
                                            const std::shared_ptr<Template>& argBadgePrefab)
{
    ForEachLayout(&Elements::AttachButtonBadge, argButton, argBadgePrefab);
}

void DOVHeaderController::RemoveButtonBadge(HeaderButton argButton)
{
    ForEachLayout(&Elements::RemoveButtonBadge, argButton);
}

void DOVHeaderController::SetAllButtonsInteractable(bool argAllow)
{
    ForEachLayout(&Elements::SetAllButtonsInteractable, argAllow);
}

Button* DOVHeaderController::GetButton(HeaderButton argButton) const
{
    return DisplayedLayout().GetButton(argButton);
}

void DOVHeaderController::SwapPortraitButtonPositions()
{
    ForEachLayout([](Elements& elements) {
        if (elements.layoutType().orientation == KESLayout::LayoutOrientations::Portrait)
            elements.SwapHeaderButtonLocations();
    });
}

void DOVHeaderController::SetFloatingButtonPosition(Vector3 argWorldPosition, PivotPreset argPivot)
{
    DisplayedLayout().SetFloatingButtonPosition(argWorldPosition, argPivot);
    onFloatingButtonRepositioned.Trigger();
}

// Statistics.

void DOVHeaderController::AddField(int argId, const std::string& argName, const std::string& argValue)
{
    ForEachLayout(&Elements::AddField, argId, argName, argValue);
}

void DOVHeaderController::SetFieldValue(int argId, const std::string& argValue)
{
    ForEachLayout(&Elements::SetFieldValue, argId, argValue);
}

void DOVHeaderController::SetFieldVisibility(int argId, bool argIsVisible)
{
    ForEachLayout(&Elements::SetFieldVisibility, argId, argIsVisible);
}

void DOVHeaderController::SetStatsContainerVisiblity(bool argShow, bool argAnimated)
{
    ForEachLayout(&Elements::SetStatsVisible, argShow, argAnimated);
}

void DOVHeaderController::SetHeaderContentMode(HeaderContentMode argMode)
{
    currentHeaderContentMode = argMode;
    ForEachLayout(&Elements::SetHeaderContentMode, argMode);
}

// The advertising banner.

void DOVHeaderController::UpdateBannerAdVisibility()
{
    DisplayedLayout().UpdateBannerAdVisibility();
}

void DOVHeaderController::HideInternalBannerAd()
{
    DisplayedLayout().HideInternalBannerAd();
}

// The whole bar.

void DOVHeaderController::SetVisibility(bool argShow, bool argAnimated, const Listener<>& argOnComplete)
{
    ForEachLayout(&Elements::SetVisibility, argShow, argAnimated, argOnComplete);
}

bool DOVHeaderController::BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const
{
    return DisplayedLayout().BlocksScreenPoint(argScreenPoint, argUICamera);
}

void DOVHeaderController::HandleLayoutChanged(const KESLayout& argLayout)
{
    KESMultiLayoutUI::HandleLayoutChanged(argLayout);
    ForEachLayout(&Elements::HandleLayoutChanged, argLayout);
}

void DOVHeaderController::HandleHandednessChanged(KESHandedness argHandedness)
{
    ForEachLayout(&Elements::HandleHandednessChanged, argHandedness);
}

} // namespace vorpex
