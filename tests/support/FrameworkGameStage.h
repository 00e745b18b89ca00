#pragma once

#include "framework/ui/DOVStandardUIManager.h"
#include "support/Restored.h"
#include "support/ShownParts.h"
#include "support/TemporaryDataFolder.h"
#include "support/WatchableScene.h"

namespace vorpex
{

/// Any game on the frameworks, played frame by frame with scripted touches. Begins as a new player. Clock,
/// settings and device facts are put back afterwards. The data folder comes first, so that it outlasts the
/// world, which ends with its last saves.
class FrameworkGameStage : ChangeableDevice, TemporaryDataFolder, public WatchableScene
{
public:
    static constexpr Screen::Facts PHONE{
        .width = 540, .height = 1080, .dotsPerInch = 210, .insetTop = 50, .insetBottom = 24};
    static constexpr Screen::Facts TABLET{.width = 1024, .height = 768, .dotsPerInch = 132, .isTablet = true};

    /// `name` is that of the pictures, `gameScene` the file in the game's assets/scenes.
    FrameworkGameStage(
        std::string argName, std::string argGameScene, const Screen::Facts& screen = PHONE,
        const std::function<void()>& beforeStart = [] {});
    /// Quits, and starts again with what was saved.
    void Restart(const std::function<void()>& meanwhile = [] {});

    static DOVStandardUIManager& ui() { return *DOVStandardUIManager::dovInstance(); }
    static SceneObject& Interface() { return ui().GetUiRoot()->Object(); }

    /// Taps what is shown under this name: in the top view, or anywhere when there is none.
    void TapOn(std::string_view objectName);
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
    void Pass(float seconds);
    /// Names the sounds of this folder that play until then, in the order of their starts.
    std::vector<std::string> SoundsUntil(std::string_view folder, const std::function<bool()>& condition);

protected:
    /// The top view, or the whole interface.
    static SceneObject& TouchableRoot();

private:
    void Start();

    std::string gameScene;
};

} // namespace vorpex
