#include "game/app/BubbleLoadingScreen.h"

#include "core/localization/LocString.h"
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
    // The first level's end needs a cross-fade's targets, a preview and the popups' pictures.
    constexpr std::size_t screensAhead = 4;
    PrepareMemory(screensAhead * Screen::Width() * Screen::Height() * sizeof(Color32));
    AssetLibrary::Shared().DropUnused(); // the consent popups' templates would keep the large background
    for (const Ref<Image>& image : loadingScreenSprites) {
        AssetLibrary::Shared().Drop(*image->GetSprite()->texture);
        AssetLibrary::Shared().Drop(*image->GetSprite());
    }
    ForcePortraitOnPhones();
    BubbleUIManager::gameInstance()->TryToShowGameplayScreenBannerAd();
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
