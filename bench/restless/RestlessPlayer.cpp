/*
 * Plays one start of the game with choices that come from the numbers of the case and the start.
 * The constructor restores the clock and the event count from the diary, and Play then recalls the
 * watchers' memories, loads the first scene and plays events in bursts. Time passes in Frames,
 * which advances the game, turns logged faults into exceptions and shows each frame to the
 * watchers. Their complaints are only counted, while an exception ends the start as failed. Both
 * ways out, Quit and Kill, lead to End, which writes the diary for the next start.
 */
#include "RestlessPlayer.h"

#include "BadDisk.h"
#include "core/app/KESAppManager.h"
#include "core/ui/KESUIManager.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/SceneObject.h"
#include "platform/services/Services.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Selectable.h"
#include "support/DrawnWorld.h"

#include <cxxabi.h>
#include <unistd.h>

#include <atomic>
#include <climits>
#include <filesystem>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace vorpex
{

static std::atomic<int> numFaults; // in the log, which outlives the player
/// The game may tell of damaged files when it touches them, and of anything in them as it loads.
static std::atomic<bool> hasDamagedFiles, isLoading;

// Excuses nothing until damage was noted. The flag travels in the diary, because a damaged file
// may be touched only in a later start.
static bool TellsOfDamage(std::string_view error)
{
    const bool isUnreadable = error.starts_with("Unable to decrypt") || error.find("Base64") != error.npos;
    const bool isUnwritable = error == "All attempts to save have failed!" ||
                              error.starts_with("Can't write " + DataFolder().string());
    return hasDamagedFiles && (isLoading || isUnreadable || isUnwritable || TellsOfPlayersFile(error));
}

/// Without its namespaces.
static std::string NameOf(const Watcher& watcher)
{
    // The demangled name is allocated with malloc, so it must go back through free.
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(watcher).name(), nullptr, nullptr, &status), std::free);
    const std::string text = name.get();
    // The names are the keys of the memories in the diary, so two watchers in use must not share
    // one. Without a colon, npos + 1 is 0, and the whole name stays.
    return text.substr(text.rfind(':') + 1);
}

// Start 2 of case 3 has the seed 3002. Seeds differ between cases as long as none needs 1000
// starts.
RestlessPlayer::RestlessPlayer(RestlessRun& argRun, std::string argFirstScene)
    : run(argRun), chance(argRun.caseNumber * 1000ull + argRun.startNumber),
      firstScene(std::move(argFirstScene)), surroundings(argRun.caseNumber, argRun.startNumber),
      numEvents(argRun.diary["eventCount"].IntOr(0))
{
    SetDataFolder(argRun.folder / "data");
    hasDamagedFiles = argRun.diary["hasDamagedFiles"].BoolOr(false);
    isLoading = true;
    AudioMixer::SetPaused(!IsSeenAndHeard());
    // Starts 0, 3, 6 read without trouble, starts 1, 4, 7 are refused once, and starts 2, 5, 8
    // twice.
    refusalsOfDisk = argRun.startNumber % 3;
    Random::Shared().Seed(chance.Next());
    // Matters only while the diary has no clock, but it is drawn in every start.
    const DateTime installation = DateTime(2025, 1, 1) + TimeSpan::FromDays(chance.Range(0.0f, 730.0f));
    Clock::Set(DateTime(argRun.diary["clock"].LongOr(installation.Ticks())));
    // The time between two starts: five seconds in half of the draws, else ten minutes or a day.
    Clock::Advance(TimeSpan::FromSeconds(chance.OneOf({5, 5, 600, 86'400})));
    senses.clockError = {argRun.diary["clock error"].LongOr(0)};
    for (int changes = chance.Range(0, 5); changes > 0; --changes)
        ChangeService();
    // The sink copies isTraced and otherwise uses static state, so it needs no player when
    // something is logged after his end.
    SetLogSink([isTraced = argRun.isTraced](LogLevel level, std::string_view text) {
        const bool isFault =
            level == LogLevel::Error && !Surroundings::IsExpectedError(text) && !TellsOfDamage(text);
        numFaults += isFault;
        if (isTraced || isFault)
            std::printf("%s\n", std::string(text).c_str());
    });
}

bool RestlessPlayer::Play()
{
    try {
        // Must come before the first frame, in which the watchers already compare with what they
        // remember.
        for (const auto* watchers : {&commonWatchers, &gameWatchers})
            for (const auto& watcher : *watchers)
                watcher->Recall(run.diary["memories"][NameOf(*watcher)]);
        if (chance.OneIn(5)) // the clock is wrong, as after an empty battery
            Clock::Advance(ChooseClockError());
        // The flag was left by the End of the start before, and tells that both save files hold
        // the same, as DamageOneFile demands.
        if (run.diary["isSavedTwice"].BoolOr(false) && chance.OneIn(2))
            NoteDamage(DamageOneFile(chance));
        ChooseWayIn();
        if (!world.LoadScene(firstScene))
            throw std::runtime_error("the first scene can't be read");
        PlayBursts();
        End(Ending::Quit);
    } catch (const std::exception& fault) {
        Report(fault.what());
        return false;
    }
    // Catches errors that were logged after the last frame, such as while quitting.
    return numFaults == 0;
}

// Starts the game while its save can't be read, and wants it to ask for its end instead of going
// on as if newly installed. No diary is kept, so the next start doesn't know of this one.
bool RestlessPlayer::StartInVain()
{
    constexpr int MOST_FRAMES = 1000;
    const std::filesystem::recursive_directory_iterator files(DataFolder());
    const bool hasSave = std::any_of(begin(files), end(files), [](const auto& file) {
        return file.path().filename().string().starts_with("KESPlayerPrefs");
    });
    if (!hasSave)
        return true; // the start before was too short
    // More refusals than the game can use up in these frames. The errors that follow are expected,
    // so the log is silenced.
    refusalsOfDisk = INT_MAX;
    SetLogSink([](LogLevel, std::string_view) {});
    world.LoadScene(firstScene);
    for (int frame = 0; frame < MOST_FRAMES && !FrameLoop::IsQuitRequested(); ++frame)
        FrameLoop::Advance(world, SLOW_FRAME_SECONDS);
    world.Quit();
    if (!FrameLoop::IsQuitRequested())
        std::puts("the game started without its save");
    return FrameLoop::IsQuitRequested();
}

void RestlessPlayer::ChooseWayIn()
{
    DeviceFacts& device = DeviceFacts::Current();
    if (chance.OneIn(6)) {
        // Comes by a made-up reminder, or in half of the cases by one that is still scheduled, if
        // there is any.
        device.launchData = R"({"isNewGoalsReminder": true})";
        const auto reminders = Services::Current().notifications->Scheduled();
        if (!reminders.empty() && chance.OneIn(2))
            device.launchData = chance.OneOf(reminders).userData;
        Trace("comes by a reminder, " + device.launchData);
    } else if (chance.OneIn(run.startNumber == 0 ? 2 : 10)) {
        // Of those who don't come by a reminder, half follow a link in the first start, and a
        // tenth later.
        device.launchUrl = LinkToFollow();
        Trace("comes by the link " + device.launchUrl);
    }
}

void RestlessPlayer::PlayBursts()
{
    while (!hasQuit && !run.diary["isFinished"].BoolOr(false)) {
        // The number of checked bursts is in the diary, so a burst may stretch over several
        // starts. When the game is left in the last event of a burst, the next start begins with
        // the check.
        if (numEvents < (run.diary["burstsChecked"].IntOr(0) + 1) * EVENTS_IN_BURST) {
            PlayEvent();
            continue;
        }
        Trace("the burst is over");
        LiftFingers();
        CheckThatItCanBePlayed();
        run.diary["burstsChecked"] = numEvents / EVENTS_IN_BURST;
        // The check comes exactly at the multiples of EVENTS_IN_BURST, so EVENTS_IN_CASE must be
        // one of them, or the case never finishes.
        run.diary["isFinished"] = numEvents == EVENTS_IN_CASE;
    }
}

bool RestlessPlayer::IsTimeToLeave()
{
    constexpr int EVENTS_ON_A_NEW_POPUP = 40;
    // A popup that opened in this very frame is not left yet.
    if (!TopView() || senses.views.back().opened == senses.now)
        return false;
    const std::string& popup = TopView()->Name();
    const int times = run.diary["left from"][popup].IntOr(0);
    // The odds are 1 in 40 for a popup not left before, then 1 in 80, 1 in 360 and 1 in 1120, so
    // that the events aren't spent on starting again from the same one.
    if (!chance.OneIn(EVENTS_ON_A_NEW_POPUP * (1 + times * times * times)))
        return false;
    // Counted before leaving, since Kill writes the diary and doesn't return.
    Count("left from", popup);
    return true;
}

void RestlessPlayer::PlayEvent()
{
    constexpr int EVENTS_ON_A_WRONG_POPUP = 30;
    // The disk's trouble lasts until a certain number of events, not for a time.
    if (diskMends && numEvents >= *diskMends)
        EndDiskTrouble();
    if (!senses.IsClockRight() && TopView() && chance.OneIn(EVENTS_ON_A_WRONG_POPUP))
        ChangeClock(); // what the popup says may hold no more
    if (IsTimeToLeave()) {
        Trace("leaves from a popup");
        // Leaving like this is not counted as an event.
        return chance.OneIn(2) ? Kill() : Quit();
    }
    const Event& event = ChooseEvent();
    // All of this comes before the event is played, because an event that kills the game keeps the
    // diary and never comes back here.
    ++numEvents;
    Count("events", event.name);
    Count("places", TopView() ? TopView()->Name() : ScreenName());
    Trace(event.name);
    (this->*event.play)();
}

void RestlessPlayer::End(Ending ending)
{
    // The disk must work first, or the saves below would be lost and the next start blamed for it.
    EndDiskTrouble();
    const bool isSavedTwice = chance.OneIn(3) && SaveTwice();
    if (ending == Ending::Quit)
        world.Quit();
    NoteEnding(ending);
    run.diary["isSavedTwice"] = isSavedTwice;
    run.diary["clock"] = Clock::UtcNow().Ticks();
    run.diary["clock error"] = senses.clockError.ticks;
    run.diary["eventCount"] = numEvents;
    JsonObject memories;
    for (const auto* watchers : {&commonWatchers, &gameWatchers})
        for (const auto& watcher : *watchers)
            memories[NameOf(*watcher)] = watcher->Remember();
    run.diary["memories"] = memories;
    // Comes last, as nothing noted later would reach the next start.
    run.KeepDiary();
}

void RestlessPlayer::NoteDamage(const std::string& damage)
{
    run.diary["hasDamagedFiles"] = hasDamagedFiles = true;
    Trace("  " + damage);
}

void RestlessPlayer::EndDiskTrouble()
{
    // Clears the time as it asks for it, so a second call, such as from End, does nothing.
    if (!std::exchange(diskMends, std::nullopt))
        return;
    Trace("  the disk works again");
    MendDisk();
    SaveTwice();
}

// Saves once for each of the two files, so that both hold the same. Returns false when there is no
// app or it hasn't had its first update, and then no file may be damaged before the next start.
bool RestlessPlayer::SaveTwice()
{
    const Ref<KESAppManager> app = KESAppManager::instance;
    for (int file = 0; file < 2 && app; ++file)
        app->SaveApplicationState(SaveTime::Now);
    return app && app->FirstUpdatePerformed();
}

void RestlessPlayer::Quit()
{
    // Only a wish: PlayBursts stops after the current event, and Play then calls End.
    hasQuit = true;
}

void RestlessPlayer::Kill()
{
    if (chance.OneIn(2)) { // in the background, as phones do it
        world.Focus(false);
        world.Pause(true);
    }
    End(Ending::Kill);
#ifdef __SANITIZE_ADDRESS__
    // The usual leak check runs at a normal exit, which _exit skips.
    __lsan_do_leak_check();
#endif
    // Leaves without destructors or exit handlers, as a real kill does. The exit code still tells
    // the parent whether the start was sound.
    _exit(numFaults == 0 ? EXIT_SUCCESS : EXIT_FAILURE);
}

// Frames.

void RestlessPlayer::Frames(int count, float seconds)
{
    constexpr int FRAMES_FOR_ONE_DRAWN = 50;
    for (int frame = 0; frame < count; ++frame) {
        Clock::Advance(TimeSpan::FromSeconds(seconds));
        FrameLoop::Advance(world, seconds);
        // Drawing one frame in 50 still runs the drawing code without slowing down the play much.
        if (IsSeenAndHeard() && world.Time().numFrames % FRAMES_FOR_ONE_DRAWN == 0)
            Camera::RenderAll(); // no window is open: everything but the driver's work
        // The sink only counts, and the start fails here, after the frame in which the error came.
        if (numFaults > 0)
            throw std::runtime_error("an error was logged");
        CheckThatNoViewStandsTwice();
        CheckFrame();
        // Must come before the watchers, who all judge the same senses.
        senses.Take(ScreenName(), surroundings.TakeOpenedPages());
        TraceSenses();
        LetWatch(commonWatchers);
        if (!IsLoaded())
            continue;
        // From the first loaded frame on, damage excuses only errors that speak of files, and the
        // game's own watchers look on as well.
        isLoading = false;
        LetWatch(gameWatchers);
    }
}

void RestlessPlayer::LetWatch(const Watchers& watchers)
{
    for (const auto& watcher : watchers)
        if (const std::string sentence = watcher->Watch(senses); !sentence.empty())
            Complain(Format("{0}: {1}", NameOf(*watcher), sentence));
}

void RestlessPlayer::Until(std::string_view what, const std::function<bool()>& condition,
                           const std::function<void()>& step, float seconds)
{
    Trace(Format("waiting for {0}", what));
    // The condition is asked before each frame, so one that already holds costs no time.
    for (double end = world.Time().sinceStart + seconds; !condition(); Frames(1, SLOW_FRAME_SECONDS)) {
        if (senses.IsAdShowing()) {
            const double began = world.Time().sinceStart;
            WatchAd();
            // An ad doesn't use up the patience: after one of 30 seconds the end lies 30 seconds
            // later.
            end += world.Time().sinceStart - began;
        }
        if (world.Time().sinceStart > end)
            throw std::runtime_error(Format("waited in vain for {0}", what));
        constexpr double SECONDS_OF_PATIENCE = 15; // then the player taps to test the game
        if (senses.SecondsLeftAlone() > SECONDS_OF_PATIENCE)
            Tap({Screen::Width() / 2.0f, Screen::Height() / 2.0f});
        step();
    }
}

void RestlessPlayer::WatchAd()
{
    constexpr float FRAME_SECONDS = 0.2f;
    constexpr int LONGEST = 150; // seconds
    LiftFingers();
    for (int frame = 0; senses.IsAdShowing(); ++frame) {
        // 150 seconds in steps of 0.2 are 750 frames.
        if (frame > LONGEST / FRAME_SECONDS)
            throw std::runtime_error("an ad doesn't end");
        Frames(1, FRAME_SECONDS);
    }
}

// What is on the screen.

SceneObject* RestlessPlayer::TopView()
{
    const Ref<KESUIManager> ui = KESUIManager::instance;
    const auto* view = ui ? dynamic_cast<const Component*>(ui->GetTopDisplayedView()) : nullptr;
    return view ? &view->Object() : nullptr;
}

void RestlessPlayer::CheckThatNoViewStandsTwice()
{
    const SceneObject* top = TopView();
    // Lists and message boxes are used for many things, and may well follow each other.
    if (!top || top->Name() == "ListView" || top->Name() == "MessageBox")
        return;
    // TopView has found a view, so there is an instance.
    const KESUIManager& ui = *KESUIManager::instance;
    // One that is still animating may be leaving while another of its name comes, and is let pass.
    for (const auto& view : ui.DisplayedViews())
        if (const auto* other = dynamic_cast<const Component*>(view.Get());
            other && &other->Object() != top && other->Object().Name() == top->Name() &&
            !ui.IsViewAnimating(*view))
            throw std::runtime_error("a view was opened twice");
}

Vector2 RestlessPlayer::MiddleOf(const SceneObject& control)
{
    const Camera* camera = Canvas::Of(control)->SeenBy();
    return camera ? ScreenRectOf(*control.GetRectTransform(), *camera).Center() : Vector2();
}

Vector2 RestlessPlayer::AnyControl()
{
    std::vector<Selectable*> controls;
    // Four of five touches go for the popup on top. The rest go for any control on any canvas,
    // even a covered one, which tests whether the popup keeps touches away.
    if (TopView() && !chance.OneIn(5))
        controls = TopView()->GetComponentsInChildren<Selectable>();
    else
        for (const Canvas* canvas : Canvas::All())
            std::ranges::copy(canvas->Object().GetComponentsInChildren<Selectable>(),
                              std::back_inserter(controls));
    if (controls.empty())
        return AnyPlace();
    const Vector2 place = MiddleOf(chance.OneOf(controls)->Object());
    // No finger reaches one that has slid off the screen.
    return {std::clamp(place.x, 1.0f, Screen::Width() - 1.0f),
            std::clamp(place.y, 1.0f, Screen::Height() - 1.0f)};
}

// Reports.

void RestlessPlayer::Count(const char* table, const std::string& name)
{
    // A table is made at its first entry. PlayRestlessCases relies on this, as it takes a case for
    // content when there is no table of complaints.
    if (run.diary[table].IsNull())
        run.diary[table] = JsonObject();
    Json& count = (*run.diary[table].AsObject())[name];
    count = count.IntOr(0) + 1;
}

std::string RestlessPlayer::DescribeViews() const
{
    std::string text = ScreenName();
    if (KESUIManager::instance)
        for (const auto& view : KESUIManager::instance->DisplayedViews())
            if (const auto* component = dynamic_cast<const Component*>(view.Get()))
                text += " > " + component->Object().Name();
    return text;
}

void RestlessPlayer::Trace(const std::string& text)
{
    constexpr std::size_t TRACES_BEFORE_A_COMPLAINT = 14;
    lastTraces.push_back(
        Format("{0} at {1:0.00} s, {2}: {3}", numEvents, world.Time().gameSinceStart, DescribeViews(), text));
    // The last 14 are kept even when nothing is traced, so that a complaint can show what led to
    // it.
    if (lastTraces.size() > TRACES_BEFORE_A_COMPLAINT)
        lastTraces.pop_front();
    if (run.isTraced)
        std::puts(lastTraces.back().c_str());
}

void RestlessPlayer::TraceSenses()
{
    // The time of opening equals the current time in one frame, so each view is traced once.
    for (const Senses::View& view : senses.views)
        if (view.opened == senses.now)
            Trace(Format("  {0} \"{1}\" opens {2:0.00} s after a press: {3}", view.name, view.title,
                         view.secondsAfterPress, view.message));
    for (const Senses::Event& event : senses.events) {
        std::vector<std::string> values;
        for (const auto& [key, value] : event.parameters)
            values.push_back(value);
        Trace(Format("  logs {0} {1}", event.name, Join(values, ", ")));
    }
    for (const std::string& page : senses.openedPages)
        Trace("  opens " + page);
    if (senses.ad && senses.ad->began == senses.now)
        Trace(senses.ad->isVideo ? "  a video begins" : "  an ad begins");
    if (senses.ad && senses.ad->ended == senses.now)
        Trace(senses.ad->wasWatched ? "  it has played to its end" : "  it was closed");
}

void RestlessPlayer::Complain(const std::string& complaint)
{
    constexpr int REPORTS_OF_ONE_KIND = 3;
    // LetWatch puts the watcher's name before the first colon, and complaints are counted by it.
    const std::string name = complaint.substr(0, complaint.find(':'));
    Count("complaints", name);
    // The count is in the diary, so this allows three reports of a kind for the whole case, not
    // for each start. Later ones are still counted.
    if (!run.isTraced && run.diary["complaints"][name].IntOr(0) > REPORTS_OF_ONE_KIND)
        return;
    std::puts(Format("case {0}, start {1}: {2}", run.caseNumber, run.startNumber, complaint).c_str());
    // A traced run has printed these lines already.
    for (const std::string& trace : run.isTraced ? std::deque<std::string>() : lastTraces)
        std::puts(("    " + trace).c_str());
}

void RestlessPlayer::Report(const std::string& fault) const
{
    // Comes before the picture, so the fault is told even if no window can be opened.
    std::puts(Format("after event {0}, on {1}: {2}", numEvents, DescribeViews(), fault).c_str());
    MendDisk(); // for the picture
    if (!RenderDevice::Open("Restless player", Screen::Width(), Screen::Height()))
        return;
    FrameLoop::Draw();
    DrawnWorld::Keep(RenderDevice::CaptureFrame(), Format("restless-{0}-{1}", firstScene, run.caseNumber));
}

} // namespace vorpex
