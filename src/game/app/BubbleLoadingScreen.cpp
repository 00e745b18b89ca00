#include "game/app/BubbleLoadingScreen.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/save/KESPlayerPrefs.h"
#include "game/session/BubbleUserSettings.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/base/LargePages.h"
#include "platform/device/Screen.h"
#include "platform/device/ScreenOrientation.h"
#include "platform/draw/Texture.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleLoadingScreen);

std::string BubbleLoadingScreen::GetAppName() const
{
    return LocStringExtentions::Get(LocKey::APP_NAME);
}

/// A player who has moved to a country with other rules is asked again, and has a save.
bool BubbleLoadingScreen::WereSoundsEnabled() const
{
    BubbleUserSettings settings;
    try {
        KESPlayerPrefs save(KESUtil::GetPersistentDataPath());
        save.LoadPrefs();
        settings.LoadMyData(save);
    } catch (const UnreadableSave&) {
        KESAppManager::EndWithoutSave(); // rather than ask for consent first
    }
    return settings.areSoundsEnabled;
}

void BubbleLoadingScreen::OnStarted()
{
    ForcePortraitOnPhones();
    DOVLoadingScreenController::OnStarted();
}

void BubbleLoadingScreen::DoAnimateLoadingScreen()
{
    DOVLoadingScreenController::DoAnimateLoadingScreen();
    ForcePortraitOnPhones();
}

void BubbleLoadingScreen::OnLoadingScreenDismissed()
{
    // What play adds, by bench/MemoryBudget: sounds, and by the screen's size targets and the popups'
    // pictures.
    const std::size_t screenBytes = sizeof(Color32) * Screen::Width() * Screen::Height();
    PrepareMemory((10 << 20) + 3 * screenBytes);
    AssetLibrary::Shared().DropUnused(); // the consent popups' templates would keep the large background
    for (const Ref<Image>& image : loadingScreenSprites) {
        AssetLibrary::Shared().Drop(*image->GetSprite()->texture);
        AssetLibrary::Shared().Drop(*image->GetSprite());
    }
    ForcePortraitOnPhones();
    BubbleUIManager::gameInstance()->TryToShowGameplayScreenBannerAd();
    BubbleUIManager::gameInstance()->ShowCrossPromoTrayIfAble();
    DOVLoadingScreenController::OnLoadingScreenDismissed();
}

void BubbleLoadingScreen::ForcePortraitOnPhones() const
{
    if (isTablet())
        return;
    const ScreenOrientation held = ScreenRotation::Current();
    if (held == ScreenOrientation::LandscapeLeft || held == ScreenOrientation::LandscapeRight)
        ScreenRotation::Turn(ScreenOrientation::Portrait);
    ScreenRotation::SetAllowed({.landscapeLeft = false, .landscapeRight = false});
}

void BubbleLoadingScreen::Describe(FieldVisitor& fields)
{
    DOVLoadingScreenController::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, loadingScreenSprites);
}

} // namespace vorpex
