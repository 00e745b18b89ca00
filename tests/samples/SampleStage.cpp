#include "samples/SampleStage.h"

#include "core/audio/KESAudioManager.h"
#include "platform/audio/AudioSource.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/ScrollView.h"

#include <set>

namespace vorpex
{
namespace
{
constexpr float STAGE_FRAME_SECONDS = 1.0f / 30;

struct SampleAssets : testing::Environment {
    void SetUp() override { SampleStage::AddSampleAssets(); }
};
const auto* const sampleAssets = testing::AddGlobalTestEnvironment(new SampleAssets);

SceneObject& TouchableRoot()
{
    auto* view = dynamic_cast<Component*>(SampleStage::ui().GetTopDisplayedView());
    return view ? view->Object() : SampleStage::Interface();
}

const TextLabel* FindLabel(const SceneObject& root, std::string_view text)
{
    for (const TextLabel* label : root.GetComponentsInChildren<TextLabel>())
        if (label->IsActive() && label->Text() == text && CanvasGroup::AlphaAt(label->Object()) > 0)
            return label;
    return nullptr;
}
} // namespace

void SampleStage::AddSampleAssets()
{
    std::vector<Path> folders = AssetFolders();
    folders.push_back(SourceFolder() / "samples/assets");
    SetAssetFolders(folders);
}

SampleStage::SampleStage(std::string argName, const Screen::Facts& screen)
    : WatchableScene(std::move(argName), screen)
{
    SwitchOffOwnObjects();
    Settings::Shared().Set("sample.announcesEvents", false); // else prompts would depend on the day
    world.BeforeFrames(Bind<&MainThread::RunPosted>());
    world.AfterFrames([] { AudioMixer::Update(World::Current().Time().seconds); });
    Start();
}

void SampleStage::Start()
{
    if (!world.LoadScene("Sample"))
        throw std::runtime_error("The sample's scene can't be read.");
    interfaceCamera = ui().GetUiCamera();
    Until([] { return KESAppManager::instance->FirstUpdatePerformed(); }, 1);
    Frames(2);
}

void SampleStage::Restart(const std::function<void()>& meanwhile)
{
    KESAppManager::instance->SaveApplicationState(SaveTime::Now);
    world.UnloadScene("Sample");
    Frames();
    meanwhile();
    Start();
}

void SampleStage::TapOn(std::string_view argName)
{
    Tap(ShownPart(TouchableRoot(), argName));
}

void SampleStage::TapOnText(std::string_view text)
{
    const TextLabel* label = FindLabel(TouchableRoot(), text);
    if (!label)
        throw std::runtime_error("Nothing shows \"" + std::string(text) + "\".");
    ScrollView* const list = label->Object().GetComponentInParents<ScrollView>();
    if (list && !WorldRectOf(list->Viewport()).Contains(WorldRectOf(label->GetRectTransform()).Center()))
        list->SetNormalizedPosition(Axis::Vertical, 0); // no list is longer than two screens
    Tap(label->Object());
}

bool SampleStage::ShowsText(std::string_view text) const
{
    return FindLabel(Interface(), text) != nullptr;
}

void SampleStage::Until(const std::function<bool()>& condition, float seconds)
{
    for (float passed = 0; !condition(); passed += STAGE_FRAME_SECONDS) {
        if (passed > seconds)
            throw std::runtime_error("The sample didn't get there in time.");
        Frames(1, STAGE_FRAME_SECONDS);
    }
}

void SampleStage::UntilViewsRest()
{
    Until([] { return !ui().IsViewAnimating(); });
    Pass(0.35f); // the dimmer takes touches a little longer
}

void SampleStage::UntilNextDeal()
{
    SkipUntil([] { return deal().IsInProgress() && !ui().IsViewDisplayed(); });
}

void SampleStage::SkipUntil(const std::function<bool()>& condition)
{
    for (int attempts = 0; !condition(); ++attempts) {
        if (attempts > 100)
            throw std::runtime_error("Skipping doesn't lead there.");
        const Ref<KESIPresentableUIView> view = ui().GetTopDisplayedView();
        if (view)
            Key("Escape");
        else
            deal().SkipEnding();
        UntilViewsRest();
        // A view that ignores the back key is left by its last button.
        if (view && view.Get() == ui().GetTopDisplayedView())
            if (const auto buttons = TouchableRoot().GetComponentsInChildren<Button>(); !buttons.empty())
                Tap(buttons.back()->Object());
    }
    UntilViewsRest();
}

std::vector<std::string> SampleStage::SoundsUntil(std::string_view folder,
                                                  const std::function<bool()>& condition)
{
    std::vector<std::string> heard;
    std::set<std::pair<const AudioSource*, std::string>> playing;
    Until([&] {
        const auto before = std::exchange(playing, {});
        for (const AudioSource* source :
             KESAudioManager::instance->Object().GetComponentsInChildren<AudioSource>())
            if (source->IsPlaying() && source->Clip()->AssetPath().starts_with(folder))
                if (!before.contains(*playing.emplace(source, source->Clip()->AssetName()).first))
                    heard.push_back(source->Clip()->AssetName());
        return condition();
    });
    return heard;
}

void SampleStage::Pass(float seconds)
{
    Frames(static_cast<int>(std::ceil(seconds / STAGE_FRAME_SECONDS)), STAGE_FRAME_SECONDS);
}

} // namespace vorpex
