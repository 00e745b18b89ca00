#pragma once

#include "Cases.h"
#include "Surroundings.h"
#include "Watcher.h"
#include "platform/scene/Forward.h"
#include "platform/scene/World.h"

#include <deque>

namespace vorpex
{

/// Plays any of our games as nobody should: fingers everywhere, buttons pressed while their popups move,
/// turns, pauses and hitches, days that change, services that fail, and kills. Events come in bursts. After
/// each burst the game's own subclass proves that the game can still be played. An error in the log is a
/// fault, and so is any exception. What the watchers complain about is told with the last events before it,
/// and the case goes on.
class RestlessPlayer
{
public:
    static constexpr int EVENTS_IN_BURST = 500;
    static constexpr int EVENTS_IN_CASE = 10 * EVENTS_IN_BURST;

    RestlessPlayer(RestlessRun& argRun, std::string argFirstScene);
    virtual ~RestlessPlayer() = default;

    /// Until the program quits or the case ends; a kill ends the process. False after a fault, which it
    /// prints and keeps a picture of.
    bool Play();
    /// In place of playing: a start on a disk that refuses to read. True when the program ends by itself.
    bool StartInVain();

protected:
    /// Does what takes the game further, so that the events meet all its screens. No ad shows.
    virtual void MakeProgress() = 0;
    virtual void CheckFrame() = 0;
    /// The watchers of the game look on from then on.
    virtual bool IsLoaded() const = 0;
    virtual void CheckThatItCanBePlayed() = 0;
    enum class Ending { Quit, Kill };
    /// Writes into the diary what the next start may find.
    virtual void NoteEnding(Ending ending) = 0;
    /// What shows when no view does.
    virtual std::string ScreenName() const = 0;
    /// One that the game understands; empty without any.
    virtual std::string LinkToFollow() { return {}; }

    static constexpr float QUICK_FRAME_SECONDS = 1.0f / 60;
    static constexpr float SLOW_FRAME_SECONDS = 1.0f / 20; // while waiting, to save time
    void Frames(int count = 1, float seconds = QUICK_FRAME_SECONDS);
    /// Calls `step` before each frame. Throws when the condition doesn't come to hold in so much game time.
    void Until(
        std::string_view what, const std::function<bool()>& condition,
        const std::function<void()>& step = [] {}, float seconds = 90);
    /// Waits until the ad has ended.
    void WatchAd();
    void Tap(Vector2 place);
    void PressBackKey();
    void FollowLink();
    /// From the support desk, for a player who has lost the progress.
    static std::string RestoreLink(int level);
    /// Mostly of the top view; also one that is covered, coming or leaving.
    Vector2 AnyControl();
    static Vector2 MiddleOf(const SceneObject& control);
    /// Null when there is none.
    static SceneObject* TopView();

    RestlessRun& run;
    Chance chance;
    Watchers gameWatchers;

private:
    /// Pictures and sound take half the time, so only every fourth case has them.
    bool IsSeenAndHeard() const { return run.caseNumber % 4 == 0; }
    /// By its icon, by one of its reminders or by a link.
    void ChooseWayIn();
    void PlayBursts();
    void PlayEvent();
    /// So that the game is closed and started again from every popup.
    bool IsTimeToLeave();
    static void CheckThatNoViewStandsTwice();
    void LetWatch(const Watchers& watchers);
    void Complain(const std::string& complaint);
    void Count(const char* table, const std::string& name);
    /// Kept for the next complaint, and printed when the run is traced.
    void Trace(const std::string& text);
    void TraceSenses();
    std::string DescribeViews() const;
    void Report(const std::string& fault) const;
    void End(Ending ending);

    // Events, in RestlessPlayerEvents.cpp.
    struct Event {
        const char* name;
        int weight;
        void (RestlessPlayer::*play)();
    };
    const Event& ChooseEvent();
    void TapControl();
    void TapAnywhere();
    void TapTwice();
    void TapWithTwoFingers();
    void TapWithBackKey();
    void HoldControl();
    void MoveFinger();
    void Swipe();
    void TurnWheel();
    void Type();
    void Wait();
    void Hitch();
    void Turn();
    void Resize();
    void Pause();
    void LeaveAlone();
    void ChangeDay();
    void ChangeClock();
    void ChangeService();
    void ChangeDisk();
    void GoOn();
    void Quit();
    void Kill();

    Vector2 AnyPlace();
    void Touch(int finger, TouchPhase phase, Vector2 place);
    /// Lifts it first, if it is down.
    void Press(int finger, Vector2 place);
    void LiftFingers();
    void StayAway(TimeSpan span);
    /// Chooses how wrong the clock is from now on: by days, by years or not at all. Returns how far it must
    /// jump.
    TimeSpan ChooseClockError();
    /// Saves into both files, so that either can be lost.
    bool SaveTwice();
    void NoteDamage(const std::string& damage);
    /// Also lets the game save, so that it has no excuse for a loss.
    void EndDiskTrouble();

    std::string firstScene;
    Surroundings surroundings;
    World world;
    Senses senses{world};
    Watchers commonWatchers = MakeCommonWatchers();
    std::deque<std::string> lastTraces;
    std::optional<Vector2> fingers[3]; // where those are that are down
    int numEvents = 0;                 // in the whole case
    std::optional<int> diskMends;      // at that event
    bool hasQuit = false;
};

} // namespace vorpex
