/*
 * Runs the game's own scene for tests that act like a player: they tap on names or texts, let
 * frames pass and wait for conditions. Starting loads the scene and steps it until the app manager
 * has done its first update; a restart saves, unloads and goes through the same start again.
 * Waiting is built on one loop with a fixed frame length and a time limit.
 */
#include "support/FrameworkGameStage.h"

#include "core/app/KESAppManager.h"
#include "core/audio/KESAudioManager.h"
#include "platform/audio/AudioMixer.h"
#include "platform/audio/AudioSource.h"
#include "platform/device/MainThread.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/ScrollView.h"

#include <set>

namespace vorpex
{
namespace
{

constexpr float STAGE_FRAME_SECONDS = 1.0f / 30;

const TextLabel* FindShownText(const SceneObject& root, std::string_view text)
{
    // The whole text must match, and a label that its canvas groups make fully transparent doesn't
    // count as shown.
    for (const TextLabel* label : root.GetComponentsInChildren<TextLabel>())
        if (label->IsActive() && label->Text() == text && CanvasGroup::AlphaAt(label->Object()) > 0)
            return label;
    return nullptr;
}

} // namespace

FrameworkGameStage::FrameworkGameStage(std::string argName, std::string argGameScene,
                                       const Screen::Facts& screen, const std::function<void()>& beforeStart)
    : WatchableScene(std::move(argName), screen), gameScene(std::move(argGameScene))
{
    SwitchOffOwnObjects();
    world.BeforeFrames(Bind<&MainThread::RunPosted>());
    world.AfterFrames([] { AudioMixer::Update(World::Current().Time().seconds); });
    // Runs before the scene is loaded, so what it sets is there when the game's objects start.
    beforeStart();
    Start();
}

void FrameworkGameStage::Start()
{
    if (!world.LoadScene(gameScene))
        throw std::runtime_error("The game's scene can't be read.");
    // Fetched at each start, because a restart unloads the scene that the earlier one came from.
    interfaceCamera = ui().GetUiCamera();
    Until([] { return KESAppManager::instance->FirstUpdatePerformed(); }, 1);
    Frames(2);
}

void FrameworkGameStage::Restart(const std::function<void()>& meanwhile)
{
    // Saved while the managers still exist. `meanwhile` then runs between the two lives of the
    // scene and can change what the next one finds.
    KESAppManager::instance->SaveApplicationState(SaveTime::Now);
    world.UnloadScene(gameScene);
    Frames();
    meanwhile();
    Start();
}

SceneObject& FrameworkGameStage::TouchableRoot()
{
    // Limits taps to the topmost view. Without one, or if it is no component, the cast gives null
    // and the whole interface is searched.
    auto* view = dynamic_cast<Component*>(ui().GetTopDisplayedView());
    return view ? view->Object() : Interface();
}

void FrameworkGameStage::TapOn(std::string_view objectName)
{
    Tap(ShownPart(TouchableRoot(), objectName));
}

void FrameworkGameStage::TapOnText(std::string_view text)
{
    const TextLabel* label = FindShownText(TouchableRoot(), text);
    if (!label)
        throw std::runtime_error("Nothing shows \"" + std::string(text) + "\".");
    ScrollView* const list = label->Object().GetComponentInParents<ScrollView>();
    // A label whose centre lies outside the viewport has to be scrolled into sight before the tap.
    if (list && !WorldRectOf(list->Viewport()).Contains(WorldRectOf(label->GetRectTransform()).Center()))
        list->SetNormalizedPosition(Axis::Vertical, 0); // no list is longer than two screens
    Tap(label->Object());
}

bool FrameworkGameStage::ShowsText(std::string_view text) const
{
    return FindShownText(Interface(), text) != nullptr;
}

void FrameworkGameStage::Until(const std::function<bool()>& condition, float seconds)
{
    // The condition is tested before each frame, so one that already holds costs no frame. Time is
    // counted in frames of 1/30 second, not by a real clock.
    for (float passed = 0; !condition(); passed += STAGE_FRAME_SECONDS) {
        if (passed > seconds)
            throw std::runtime_error("The game didn't get there in time.");
        Frames(1, STAGE_FRAME_SECONDS);
    }
}

void FrameworkGameStage::UntilViewsRest()
{
    Until([] { return !ui().IsViewAnimating(); });
    Pass(0.35f); // the dimmer takes touches a little longer
}

void FrameworkGameStage::Pass(float seconds)
{
    // Rounds up to whole frames: 0.35 seconds are 10.5 frames, so 11 are run.
    Frames(static_cast<int>(std::ceil(seconds / STAGE_FRAME_SECONDS)), STAGE_FRAME_SECONDS);
}

std::vector<std::string> FrameworkGameStage::SoundsUntil(std::string_view folder,
                                                         const std::function<bool()>& condition)
{
    std::vector<std::string> heard;
    std::set<std::pair<const AudioSource*, std::string>> playing;
    Until([&] {
        // Keeps what played at the last look. A pair of source and clip is heard only if it is
        // missing there, so a long sound counts once, while two sources with the same clip count
        // twice.
        const auto before = std::exchange(playing, {});
        for (const AudioSource* source :
             KESAudioManager::instance->Object().GetComponentsInChildren<AudioSource>())
            if (source->IsPlaying() && source->Clip()->AssetPath().starts_with(folder))
                if (!before.contains(*playing.emplace(source, source->Clip()->AssetName()).first))
                    heard.push_back(source->Clip()->AssetName());
        // Asked after the look at the sources, so sounds that start in the last frame are still
        // included.
        return condition();
    });
    return heard;
}

} // namespace vorpex
