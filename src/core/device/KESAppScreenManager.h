// Watches the screen's size, orientation and safe area, and answers questions of layout.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Geometry.h"
#include "platform/device/ScreenOrientation.h"

#include <optional>
#include <string>

namespace vorpex
{

class KESAppScreenManager : public KESSingletonManagerBehaviour<KESAppScreenManager>
{
public:
    enum class ScreenOrientationLock { Portrait, Landscape, Auto };
    static constexpr int MIN_ANDROID_SDK_LEVEL_FOR_IMMERSIVE_MODE = 19;

    /// Width and height in pixels: once in the first update, then after each change of size, orientation or,
    /// when reported by the system, safe area.
    KESEvent<int, int> onScreenSizeChanged;
    KESEvent<ScreenOrientation> onOrientationChanged;
    KESEvent<bool> onFullscreenChanged;

    ScreenOrientation currentOrientation() const { return lastScreenOrientation; }
    bool isPortrait() const { return lastScreenWidth < lastScreenHeight; }
    bool isLandscape() const { return lastScreenHeight < lastScreenWidth; } // a square is neither
    bool isTablet() const;        // doesn't change while the game runs
    Rect GetSafeAreaRect() const; // pixels
    bool DeviceHasSafeArea() const;
    /// The ratio of the longer side to the shorter.
    static float GetTargetScreenSizeFactor();
    static Vector2 GetScreenDimensionsInInches();

    void LockScreenOrientation(ScreenOrientationLock lockOption);
    void RememberScreenOrientationAndUnlock();
    void SetApplicationFullscreen(bool newFullscreen);
    bool ShouldShowAndroidFullscreenSetting() const;
    /// From the system, when notches or bars came or went.
    void AndroidWindowInsetsChanged(std::string_view windowInsets);

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

protected:
    void OnCreated() override;

private:
    void RecordScreen();
    void ReportChange();

    int lastScreenWidth = -1;
    int lastScreenHeight = -1;
    Rect lastSafeArea;
    ScreenOrientation lastScreenOrientation = ScreenOrientation::Portrait;
    ScreenOrientation rememberedScreenOrientation = ScreenOrientation::Portrait;
    std::optional<std::string> androidWindowInsets;
    mutable std::optional<bool> tabletAnswer;
};

/// The screen's size in pixels.
struct KESScreen {
    static int width();
    static int height();
};

} // namespace vorpex
