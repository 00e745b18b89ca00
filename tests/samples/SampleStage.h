// The whole sample, played frame by frame with scripted touches.
#pragma once

#include "platform/audio/AudioMixer.h"
#include "platform/base/AssetFiles.h"
#include "platform/device/MainThread.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleUIManager.h"
#include "support/Folders.h"
#include "support/Restored.h"
#include "support/ShownParts.h"
#include "support/TemporaryDataFolder.h"
#include "support/WatchableScene.h"

namespace vorpex
{

/// Begins as a new player in the first deal. Clock, settings and device facts are put back afterwards.
/// The data folder comes first, so that it outlasts the world, which ends with its last saves.
class SampleStage : ChangeableDevice, TemporaryDataFolder, public WatchableScene
{
public:
    static constexpr Screen::Facts PHONE{
        .width = 540, .height = 1080, .dotsPerInch = 210, .insetTop = 50, .insetBottom = 24};
    static constexpr Screen::Facts TABLET{.width = 1024, .height = 768, .dotsPerInch = 132, .isTablet = true};

    /// Once, before the first stage. Test programs do it by themselves.
    static void AddSampleAssets();
    explicit SampleStage(std::string argName, const Screen::Facts& screen = PHONE);
    /// Quits, and starts again with what was saved.
    void Restart(const std::function<void()>& meanwhile = [] {});

    static SampleUIManager& ui() { return SampleUIManager::Get(); }
    static SampleDeal& deal() { return *SampleDeal::instance; }
    static SceneObject& Interface() { return ui().GetUiRoot()->Object(); }
    template <class Feature> static Feature& FeatureOf()
    {
        return *SampleAppManager::Get().Object().GetComponentInChildren<Feature>();
    }

    /// Taps what is shown under this name: in the top view, or anywhere when there is none. The table has
    /// "Score", "Win", "Lose" and "NextDay", the toolbar "FarLeft" to "FarRight", the header "Left" and
    /// "Right".
    void TapOn(std::string_view argName);
    /// The same by the text that it shows.
    void TapOnText(std::string_view text);
    bool ShowsText(std::string_view text) const;

    /// These draw nothing, and throw when it takes too long.
    void Until(const std::function<bool()>& condition, float seconds = 20);
    void UntilViewsRest();
    template <class View> View& UntilShown()
    {
        Until([] { return dynamic_cast<View*>(ui().GetTopDisplayedView()) && !ui().IsViewAnimating(); });
        return *ui().GetShowingUI<View>();
    }
    /// Skips and closes whatever follows a deal, until the next one can be played.
    void UntilNextDeal();
    void SkipUntil(const std::function<bool()>& condition);
    void Pass(float seconds);
    /// Names the sounds of this folder that play until then, in the order of their starts.
    std::vector<std::string> SoundsUntil(std::string_view folder, const std::function<bool()>& condition);

private:
    void Start();
};

} // namespace vorpex
