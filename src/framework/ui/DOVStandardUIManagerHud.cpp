// The part of the standard view stack that always stands around the playfield.
#include "framework/ui/DOVStandardUIManager.h"

#include "core/device/KESAppScreenManager.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"

namespace vorpex
{

void DOVStandardUIManager::CreateHeader()
{
    constexpr int HEADER_SIBLING_INDEX = 2;
    if (header)
        return;
    if (const auto source = PrefabDefs().headerPath.LoadFromResources<Template>())
        header = source->Instantiate<DOVHeaderController>(&uiRoot->Object());
    if (header)
        header->Object().SetSiblingIndex(HEADER_SIBLING_INDEX);
}

void DOVStandardUIManager::SetUpHeader()
{
    if (!header || header->currentlyDisplayedElement())
        return;
    header->Init(currentLayout, supportedLayouts);
    AddPersistentView(*header);
    header->DoFirstUpdate();
}

void DOVStandardUIManager::SetHUDVisible(bool argIsVisible)
{
    if (!header)
        return;
    if (argIsVisible) {
        header->SetVisibility(true, true); // first, because it completes a hiding that still runs
        header->Object().SetActive(true);
        AddPersistentView(*header);
        return;
    }
    if (!KESAppScreenManager::instance->isPortrait())
        header->SetStatsContainerVisiblity(false, true);
    const Listener<> putAway(*this, [this] {
        RemovePersistentView(*header);
        header->Object().SetActive(false);
    });
    header->SetVisibility(false, true, putAway);
}

void DOVStandardUIManager::SetHUDButtonsInteractable(bool argAllow)
{
    SetHeaderButtonsInteractable(argAllow);
}

void DOVStandardUIManager::SetHeaderButtonsInteractable(bool argAllow)
{
    if (header)
        header->SetAllButtonsInteractable(argAllow);
}

bool DOVStandardUIManager::IsScreenPointBlockedByUI(Vector2 argScreenPoint) const
{
    return header && header->BlocksScreenPoint(argScreenPoint, *uiCamera);
}

bool DOVStandardUIManager::ShouldCurrentLayoutEnableHeaderBannerAds() const
{
    return headerBannerAdConfig.BannerAdEnabledForLayout(currentLayout);
}

bool PlayfieldBannerAdsLayoutConfig::BannerAdEnabledForLayout(const KESLayout& argLayout) const
{
    const bool isPortrait = argLayout.IsOrientationMatch(KESLayout::LayoutOrientations::Portrait);
    if (argLayout.IsDeviceMatch(KESLayout::LayoutDevices::Phone))
        return isPortrait ? showBannerForPhonePortrait : showBannerForPhoneLandscape;
    return isPortrait ? showBannerForTabletPortrait : showBannerForTabletLandscape;
}

void PlayfieldBannerAdsLayoutConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, showBannerForPhonePortrait, showBannerForPhoneLandscape,
                  showBannerForTabletPortrait, showBannerForTabletLandscape);
}

} // namespace vorpex
