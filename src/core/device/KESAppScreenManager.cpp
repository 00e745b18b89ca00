/*
 * Keeps a record of the screen's size, orientation and safe area, compares it with the live screen
 * in each later update, and tells listeners when they differ. DoFirstUpdate fills the record and
 * fires both events once; after that, differences reach listeners through ReportChange. A change
 * of the safe area alone first passes through AndroidWindowInsetsChanged, which can hold it back.
 * The orientation lock works from the same record, so it goes by the last recorded orientation,
 * not by a fresh reading.
 */
#include "core/device/KESAppScreenManager.h"

#include "core/device/KESUtilDevice.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Numbers.h"
#include "platform/device/Screen.h"
#include "platform/program/FrameLoop.h"
#include "platform/services/Services.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESAppScreenManager);

// A version text that can't be parsed counts as level 0, so the answer is then false.
static bool IsImmersiveModeKnown()
{
    return ParseInt(KESUtil::GetAndroidSDKVersion()).value_or(0) >=
           KESAppScreenManager::MIN_ANDROID_SDK_LEVEL_FOR_IMMERSIVE_MODE;
}

void KESAppScreenManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    lastScreenOrientation = rememberedScreenOrientation = ScreenRotation::Current();
}

void KESAppScreenManager::RecordScreen()
{
    lastScreenWidth = Screen::Width();
    lastScreenHeight = Screen::Height();
    lastScreenOrientation = ScreenRotation::Current();
    lastSafeArea = GetSafeAreaRect();
}

void KESAppScreenManager::DoFirstUpdate()
{
    // Below level 19, a device with a soft navigation bar leaves fullscreen, and does so before
    // the first record is taken.
    if (!IsImmersiveModeKnown() && KESUtil::IsAndroidSoftNavigationBar())
        SetApplicationFullscreen(false);
    RecordScreen();
    onScreenSizeChanged.Trigger(lastScreenWidth, lastScreenHeight);
    onOrientationChanged.Trigger(lastScreenOrientation);
}

void KESAppScreenManager::DoUpdate(const KESTimeVals&)
{
    if (lastScreenWidth != Screen::Width() || lastScreenHeight != Screen::Height() ||
        lastScreenOrientation != ScreenRotation::Current())
        ReportChange();
    else if (GetSafeAreaRect() != lastSafeArea)
        AndroidWindowInsetsChanged(KESUtil::GetAndroidWindowInsets());
}

void KESAppScreenManager::ReportChange()
{
    // Kept aside because RecordScreen overwrites it. The events fire only after the whole record
    // is renewed, so a listener that asks this object gets the new values.
    const ScreenOrientation before = lastScreenOrientation;
    RecordScreen();
    onScreenSizeChanged.Trigger(lastScreenWidth, lastScreenHeight);
    if (lastScreenOrientation != before)
        onOrientationChanged.Trigger(lastScreenOrientation);
}

bool KESAppScreenManager::isTablet() const
{
    // An empty optional means not asked yet, so an answer of false is cached too.
    if (!tabletAnswer)
        tabletAnswer = KESUtil::IsDeviceTablet();
    return *tabletAnswer;
}

Rect KESAppScreenManager::GetSafeAreaRect() const
{
    return Screen::SafeArea();
}

bool KESAppScreenManager::DeviceHasSafeArea() const
{
    // An area that starts at 0,0 and fills the screen counts as none. On a 1080 x 2400 screen, an
    // area 2320 high gives true.
    const Rect area = GetSafeAreaRect();
    const auto differs = [](float a, float b) { return !KESUtil::Approximately(a, b, 0.0001f); };
    return differs(area.x, 0) || differs(area.y, 0) ||
           differs(area.width, static_cast<float>(Screen::Width())) ||
           differs(area.height, static_cast<float>(Screen::Height()));
}

float KESAppScreenManager::GetTargetScreenSizeFactor()
{
    return KESUtil::GetScreenAspectRatio();
}

Vector2 KESAppScreenManager::GetScreenDimensionsInInches()
{
    return Vector2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())} /
           KESUtil::GetScreenDPI();
}

void KESAppScreenManager::LockScreenOrientation(ScreenOrientationLock lockOption)
{
    using enum ScreenOrientation;
    switch (lockOption) {
    case ScreenOrientationLock::Landscape: {
        ScreenRotation::SetAllowed({.portrait = false, .portraitUpsideDown = false});
        const bool wasLandscape =
            rememberedScreenOrientation == LandscapeLeft || rememberedScreenOrientation == LandscapeRight;
        // Returns to the remembered side if that was landscape: remembered LandscapeRight while in
        // Portrait turns to LandscapeRight, remembered Portrait turns to LandscapeLeft.
        if (lastScreenOrientation != LandscapeLeft)
            ScreenRotation::Turn(wasLandscape ? rememberedScreenOrientation : LandscapeLeft);
        break;
    }
    case ScreenOrientationLock::Auto:
        ScreenRotation::SetAllowed({});
        break;
    case ScreenOrientationLock::Portrait:
        ScreenRotation::SetAllowed({.landscapeLeft = false, .landscapeRight = false});
        if (lastScreenOrientation != Portrait)
            ScreenRotation::Turn(rememberedScreenOrientation == PortraitUpsideDown ? PortraitUpsideDown
                                                                                   : Portrait);
        break;
    }
    // Runs after each case: the turns above force one direction, and this hands control back to
    // rotation among the directions just allowed.
    ScreenRotation::Turn(AutoRotation);
}

void KESAppScreenManager::RememberScreenOrientationAndUnlock()
{
    rememberedScreenOrientation = lastScreenOrientation;
    LockScreenOrientation(ScreenOrientationLock::Auto);
}

void KESAppScreenManager::SetApplicationFullscreen(bool newFullscreen)
{
    FrameLoop::SetFullScreen(newFullscreen);
}

bool KESAppScreenManager::ShouldShowAndroidFullscreenSetting() const
{
    return IsImmersiveModeKnown() && KESUtil::IsAndroidSoftNavigationBar();
}

void KESAppScreenManager::AndroidWindowInsetsChanged(std::string_view windowInsets)
{
    // While an ad shows, the text isn't stored, so the same insets still count as new once the ad
    // is gone.
    if (Services::Current().ads->IsShowing() || androidWindowInsets == windowInsets)
        return;
    androidWindowInsets = windowInsets;
    if (GetSafeAreaRect() != lastSafeArea)
        ReportChange();
}

int KESScreen::width()
{
    return Screen::Width();
}

int KESScreen::height()
{
    return Screen::Height();
}

} // namespace vorpex
