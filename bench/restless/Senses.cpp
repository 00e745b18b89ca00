/*
 * Records what a player could see, hear and touch in the running game. Before a frame,
 * FollowTouches() matches the touches with the controls, the screen name and the cover as the
 * player last had them. Take() then renews that picture: analytics events gathered since the last
 * call, ads, views, controls and sounds. The halves meet in `lastPressed`: touches set it, and
 * views and controls use it to tell what the player asked for from what came by itself. Times are
 * in game seconds, except for the expected end of an ad.
 */
#include "Senses.h"

#include "core/audio/KESAudioManager.h"
#include "core/audio/KESMusicManager.h"
#include "core/ui/KESUIManager.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "platform/audio/AudioSource.h"
#include "platform/device/Screen.h"
#include "platform/device/Settings.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/services/Services.h"
#include "platform/services/ads/LocalAds.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Selectable.h"

namespace vorpex
{
namespace
{

/// Asks the base class, since the library may claim to show an ad when it doesn't.
bool IsAdOnScreen()
{
    // The qualified name skips any override. With a service that isn't a LocalAds the cast throws.
    return dynamic_cast<const LocalAds&>(*Services::Current().ads).LocalAds::IsShowing();
}

/// What lies over the whole screen, so that no touch is meant for what is beneath.
std::string Cover()
{
    // The order decides when several lie over each other: an ad hides the loading screen, which
    // hides a view. Empty means that nothing covers the screen.
    if (IsAdOnScreen())
        return "ad";
    if (DOVLoadingScreenController::instance)
        return "loading";
    const Ref<KESUIManager> ui = KESUIManager::instance;
    const auto* view = ui ? dynamic_cast<const Component*>(ui->GetTopmostUI()) : nullptr;
    return view ? view->Object().Name() : "";
}

/// The first one is the title.
std::string TextIn(const SceneObject& view, std::size_t place)
{
    const auto texts = view.GetComponentsInChildren<TextLabel>();
    return place < texts.size() ? texts[place]->Text() : "";
}

} // namespace

Senses::Senses(World& argWorld) : world(argWorld)
{
    // Before the game's own listeners, which may change what lies under the finger.
    argWorld.BeforeFrames({*this, [this] { FollowTouches(); }});
    previousObserver = SetAnalyticsObserver([this](const KESIAnalyticsEvent& event) {
        Event& logged = eventsToCome.emplace_back(Event{BreadcrumbNameOf(event), {}});
        if (const auto* reported = dynamic_cast<const KESIFlurryEvent*>(&event))
            reported->FillFlurryParameters(logged.parameters);
    });
}

Senses::~Senses()
{
    // The observer holds `this`, so it must not outlive the object.
    SetAnalyticsObserver(previousObserver);
}

// "level" finds "level" or "parameter_level", whichever comes first. A missing parameter reads
// like an empty one.
std::string Senses::Event::operator[](const std::string& key) const
{
    for (const auto& [name, value] : parameters)
        if (name == key || name == "parameter_" + key)
            return value;
    return {};
}

void Senses::Take(const std::string& screenName, std::vector<std::string> pages)
{
    now = world.Time().gameSinceStart;
    screen = screenName;
    openedPages = std::move(pages);
    events = std::exchange(eventsToCome, {});
    // Only a press that began at this very time is cleared; if its cover goes later, the press
    // keeps it.
    for (Press& press : presses)
        if (press.began == now && !press.cover.empty() && Cover().empty())
            press.cover = press.target = ""; // they went in the same frame, before the game took the touch
    LookAtAds();
    LookAtViews();
    FollowControls();
    Listen();
}

int Senses::Day() const
{
    // Takes out the error that the player gave the clock: 30 days ahead on day 1030, the result is
    // 1000.
    return static_cast<int>((Clock::LocalNow() - clockError).Ticks() / TimeSpan::TICKS_PER_DAY);
}

// Touches.

void Senses::FollowTouches()
{
    now = world.Time().gameSinceStart;
    // Lifted presses stay until the next frame begins, so that they can still be looked at after
    // the frame in which they ended.
    std::erase_if(presses, [](const Press& press) { return press.lifted.has_value(); });
    for (const Touch& touch : Input::Touches()) {
        if (touch.phase == TouchPhase::Began) {
            presses.push_back(Begin(touch));
            // A second finger makes both presses not alone, and they stay so after one of them
            // lifts.
            for (Press& press : presses)
                press.wasAlone = presses.size() == 1;
        }
        const auto press = std::ranges::find(presses, touch.id, &Press::finger);
        if (press == presses.end())
            continue;
        press->way = touch.position - press->place;
        constexpr float PIXELS_OF_A_DRAG = 40;
        // Measured from where the finger came down, so two steps of 25 pixels in one direction
        // make a drag.
        if (press->way.Length() > PIXELS_OF_A_DRAG)
            lastDragged = now;
        press->isCancelled = touch.phase == TouchPhase::Cancelled;
        if (press->isCancelled || touch.phase == TouchPhase::Ended) {
            press->lifted = now;
            lastPress = *press;
            if (!press->target.empty())
                lastPressed = now;
        }
        lastTouched = now;
    }
    // The back key counts as a press, so what it opens or moves passes for asked for.
    if (Input::IsDown("Escape"))
        lastPressed = lastTouched = now;
    if (Input::WheelDelta() != 0)
        lastDragged = lastTouched = now;
}

Press Senses::Begin(const Touch& touch) const
{
    Press press{
        .finger = touch.id, .place = touch.position, .began = now, .screen = screen, .cover = Cover()};
    const SceneObject* target = EventSystem::ObjectAt(touch.position);
    if (!target)
        return press;
    press.target = target->FullPath();
    // The touch may hit a label or picture inside a button, so the nearest known control above it
    // counts.
    for (; target; target = target->Parent()) {
        if (const auto control = controls.find(target); control != controls.end()) {
            constexpr double SECONDS_TO_SEE_WHAT_CAME_BY_ITSELF = 0.5;
            const Rest& rest = control->second;
            press.isOnControl = true;
            press.targetRested = now - rest.since;
            // A button that came by itself 0.3 seconds ago counts as not seen yet; after a press
            // of the player's own, it does.
            press.wasSeen = press.targetRested > (rest.wasAsked ? 0 : SECONDS_TO_SEE_WHAT_CAME_BY_ITSELF);
            break;
        }
    }
    return press;
}

void Senses::FollowControls()
{
    const Vector2 size{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    if (size != std::exchange(screenSize, size))
        lastPressed = now; // whoever turns the device expects everything to move
    constexpr double SECONDS_TO_COME = 1;
    const bool wasAsked = now - lastPressed < SECONDS_TO_COME;
    for (const Canvas* canvas : Canvas::All()) {
        const Camera* camera = canvas->SeenBy();
        for (const Selectable* control : canvas->Object().GetComponentsInChildren<Selectable>()) {
            const Vector2 place =
                camera ? ScreenRectOf(control->GetRectTransform(), *camera).Center() : Vector2();
            Rest& rest =
                controls.try_emplace(&control->Object(), Rest{place, now, now, wasAsked}).first->second;
            // `place` changes only when the rest starts anew, so slow movement adds up: at 1.5
            // pixels a frame, the second frame is 3 away and restarts it.
            if (Distance(rest.place, place) > 2 || rest.seen < controlsSeen) // pixels
                rest = {place, now, now, wasAsked};
            rest.seen = now;
        }
    }
    // Hidden controls lose their rest and start a new one on return. It also drops the pointers of
    // destroyed objects, which are compared but not followed.
    std::erase_if(controls, [this](const auto& entry) { return entry.second.seen < now; });
    controlsSeen = now;
}

// Popups.

void Senses::LookAtViews()
{
    std::vector<View> found;
    if (const Ref<KESUIManager> ui = KESUIManager::instance) {
        for (const auto& view : ui->DisplayedViews()) {
            const auto* component = dynamic_cast<const Component*>(view.Get());
            if (!component)
                continue;
            SceneObject& object = component->Object();
            const auto known = std::ranges::find_if(
                views, [&object](const View& earlier) { return earlier.object.Get() == &object; });
            // A known view keeps its first record, texts included. One that was leaving and is
            // displayed again counts as newly opened.
            View seen = known != views.end() && !(known->isLeaving && ui->IsViewDisplayed(*view))
                            ? *known
                            : View{Ref<SceneObject>(object), object.Name(), TextIn(object, 0),
                                   TextIn(object, 1),        now,           now - lastPressed};
            // True only when the view turns from staying to leaving, so `closed` keeps the time of
            // the first look that found it leaving.
            if (!std::exchange(seen.isLeaving, !ui->IsViewDisplayed(*view)) && seen.isLeaving)
                seen.closed = now;
            found.push_back(std::move(seen));
        }
    }
    views = std::move(found);
}

// Ads.

void Senses::LookAtAds()
{
    const int videos = Services::Current().ads->GetTotals(AdService::AdType::Rewarded).displayed;
    const bool isVideo = videos > std::exchange(videosBefore, videos);
    videosWatched += isVideo;
    if (!IsAdShowing() && IsAdOnScreen()) {
        ad = Ad{.isVideo = isVideo, .began = now};
        adIsOver = world.Time().sinceStart + Settings::Shared().Float("services.ads.seconds");
    } else if (IsAdShowing() && !IsAdOnScreen()) {
        ad->ended = now;
        constexpr double SECONDS_OF_A_FRAME = 0.2;
        // For an ad due to end at 105.0, being gone at 104.9 is long enough, at 104.5 not.
        const bool wasLong = world.Time().sinceStart > adIsOver - SECONDS_OF_A_FRAME;
        ad->wasWatched = wasLong && !IsTouched();
        // The video was counted when it appeared; one that ended early is taken back.
        videosWatched -= ad->isVideo && !wasLong;
    }
}

// Sounds.

void Senses::Listen()
{
    const auto sourcesOf = [](const auto& manager) {
        return manager ? manager->Object().template GetComponentsInChildren<AudioSource>()
                       : std::vector<AudioSource*>();
    };
    newSounds.clear();
    songs.clear();
    const auto before = std::exchange(playing, {});
    for (const AudioSource* source : sourcesOf(KESAudioManager::instance)) {
        if (source->IsPlaying() && source->Clip()) {
            const std::string& clip = source->Clip()->AssetPath();
            playing.emplace(source, clip);
            // A lasting sound is new only once, but another clip on the same source, or the same
            // clip on another source, is new again.
            if (!before.contains({source, clip}))
                newSounds.push_back(clip);
        }
    }
    // While one song fades into another both are listed; one at a volume of 0.05 or less is not.
    for (const AudioSource* source : sourcesOf(KESMusicManager::instance))
        if (source->IsPlaying() && source->Volume() > 0.05f &&
            source->Clip()->AssetPath().starts_with("music/"))
            songs.insert(source->Clip()->AssetPath());
}

} // namespace vorpex
