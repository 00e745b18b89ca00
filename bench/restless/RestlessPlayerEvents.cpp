// What a restless player does, and what happens to the device meanwhile.
#include "RestlessPlayer.h"

#include "BadDisk.h"
#include "platform/base/Format.h"
#include "platform/device/Crypto.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Screen.h"
#include "platform/device/Settings.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/EventSystem.h"

namespace vorpex
{

// Draws in proportion to the weights, which add up to 6234: about one event in four is a tap on a
// control. The table is static, so the returned reference stays good.
const RestlessPlayer::Event& RestlessPlayer::ChooseEvent()
{
    using Self = RestlessPlayer;
    static constexpr Event EVENTS[] = {
        {"tap on a control", 1500, &Self::TapControl},
        {"tap anywhere", 750, &Self::TapAnywhere},
        {"double tap", 240, &Self::TapTwice},
        {"two fingers", 360, &Self::TapWithTwoFingers},
        {"tap with back key", 90, &Self::TapWithBackKey},
        {"long press", 18, &Self::HoldControl},
        {"finger", 1500, &Self::MoveFinger},
        {"swipe", 180, &Self::Swipe},
        {"wheel", 30, &Self::TurnWheel},
        {"typing", 30, &Self::Type},
        {"back key", 270, &Self::PressBackKey},
        {"wait", 300, &Self::Wait},
        {"hitch", 240, &Self::Hitch},
        {"turn", 60, &Self::Turn},
        {"resize", 30, &Self::Resize},
        {"pause", 60, &Self::Pause},
        {"leave alone", 9, &Self::LeaveAlone},
        {"link", 3, &Self::FollowLink},
        {"day change", 18, &Self::ChangeDay},
        {"wrong clock", 9, &Self::ChangeClock},
        {"service change", 45, &Self::ChangeService},
        {"bad disk", 9, &Self::ChangeDisk},
        {"progress", 480, &Self::GoOn},
        {"quit", 1, &Self::Quit},
        {"kill", 2, &Self::Kill},
    };
    int total = 0;
    for (const Event& event : EVENTS)
        total += event.weight;
    const Event* chosen = EVENTS;
    // The draw uses up weights row by row: 1600 is past the first 1500, leaves 100, and falls
    // within the 750 of the second row. Nothing checks for the end of the table, so the range has
    // to leave out the total itself.
    for (int rest = chance.Range(0, total); rest >= chosen->weight; ++chosen)
        rest -= chosen->weight;
    return *chosen;
}

// Fingers.

Vector2 RestlessPlayer::AnyPlace()
{
    return {chance.Range(0.0f, static_cast<float>(Screen::Width())),
            chance.Range(0.0f, static_cast<float>(Screen::Height()))};
}

void RestlessPlayer::Touch(int finger, TouchPhase phase, Vector2 place)
{
    const bool isLifted = phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
    // Keeps the last place of a finger that is down, so that a later event can lift it there.
    // Callers pass `*fingers[finger]`, which this line may empty; that works because `place` is a
    // copy.
    fingers[finger] = isLifted ? std::nullopt : std::optional(place);
    Input::PostTouch(finger, phase, place);
}

void RestlessPlayer::Press(int finger, Vector2 place)
{
    if (fingers[finger]) {
        Touch(finger, TouchPhase::Ended, *fingers[finger]);
        // Without this frame the game would get the end of the old touch and the start of the new
        // one together.
        Frames();
    }
    Touch(finger, TouchPhase::Began, place);
    if (const SceneObject* target = run.isTraced ? EventSystem::ObjectAt(place) : nullptr)
        Trace(Format("  finger {0} on {1}", finger, target->FullPath()));
}

void RestlessPlayer::LiftFingers()
{
    for (int finger = 0; finger < std::ssize(fingers); ++finger)
        if (fingers[finger])
            Touch(finger, TouchPhase::Ended, *fingers[finger]);
    Frames(2);
}

void RestlessPlayer::Tap(Vector2 place)
{
    Press(0, place);
    Frames();
    Touch(0, TouchPhase::Ended, place);
    Frames();
}

void RestlessPlayer::TapControl()
{
    Tap(AnyControl());
}

void RestlessPlayer::TapAnywhere()
{
    Tap(AnyPlace());
}

// The place is chosen once, so the second tap lands there even if the first has moved or closed
// what it hit. One to four frames lie between lifting and pressing again.
void RestlessPlayer::TapTwice()
{
    const Vector2 place = AnyControl();
    Tap(place);
    Frames(chance.Range(0, 4));
    Tap(place);
}

void RestlessPlayer::TapWithTwoFingers()
{
    const Vector2 first = AnyControl();
    const Vector2 second = AnyControl();
    Press(1, first);
    Press(2, second);
    Frames();
    Touch(1, TouchPhase::Ended, first);
    // Half the time no frame runs here, and both fingers lift in the same one.
    Frames(chance.OneOf({0, 0, 1, 6}));
    Touch(2, TouchPhase::Ended, second);
    Frames();
}

void RestlessPlayer::TapWithBackKey()
{
    const Vector2 place = AnyControl();
    Press(0, place);
    Frames();
    Touch(0, TouchPhase::Ended, place);
    // No frame has run since the finger was lifted, so the release and the back key reach the game
    // together.
    PressBackKey();
}

void RestlessPlayer::HoldControl()
{
    const Vector2 place = AnyControl();
    Press(0, place);
    Frames(chance.Range(5, 40), 0.2f);
    Touch(0, TouchPhase::Ended, place);
    Frames();
}

/// One step of one finger, which may stay down during the next events.
void RestlessPlayer::MoveFinger()
{
    // A finger that is up goes down. One that is down moves in 3 of 9 cases, lifts in 5 and is
    // cancelled in 1, since the one in six applies only to those that don't move.
    const int finger = chance.Range(0, 3);
    if (!fingers[finger])
        Press(finger, chance.OneIn(2) ? AnyControl() : AnyPlace());
    else if (chance.OneIn(3))
        Touch(finger, TouchPhase::Moved, AnyPlace());
    else
        Touch(finger, chance.OneIn(6) ? TouchPhase::Cancelled : TouchPhase::Ended, *fingers[finger]);
    Frames();
}

void RestlessPlayer::Swipe()
{
    const Vector2 from = AnyPlace();
    const Vector2 to = AnyPlace();
    Press(0, from);
    for (const float share : {0.2f, 0.5f, 1.0f}) {
        Frames();
        Touch(0, TouchPhase::Moved, Lerp(from, to, share));
    }
    // Shares a frame with the last move: from x = 100 to 600 the game sees 100, 200, 350, and then
    // 600 together with the lift.
    Touch(0, TouchPhase::Ended, to);
    Frames();
}

// Mouse and keys.

void RestlessPlayer::TurnWheel()
{
    const Vector2 place = AnyPlace();
    Input::PostPointer(place, chance.Range(-20.0f, 20.0f));
    Frames();
}

void RestlessPlayer::Type()
{
    const char* key = chance.OneOf({"Return", "Backspace", "Space", "Tab", "Up", "Down", "Left", "Right"});
    Input::PostText(chance.OneOf({"", "a", "<b>{0}", "\u00df\u3042"}));
    Input::PostKey(key, true);
    Frames();
    Input::PostKey(key, false);
}

void RestlessPlayer::PressBackKey()
{
    Input::PostKey("Escape", true);
    Frames();
    // Posted after the frame, so the release waits for the next frame, whichever event brings it.
    Input::PostKey("Escape", false);
}

// Time.

void RestlessPlayer::Wait()
{
    Frames(chance.Range(1, 20), SLOW_FRAME_SECONDS);
}

void RestlessPlayer::Hitch()
{
    Frames(1, chance.OneOf({0.0f, 0.1f, 0.3f, 0.3f, 1.0f, 10.0f}));
}

void RestlessPlayer::StayAway(TimeSpan span)
{
    if (fingers[0])
        Touch(0, TouchPhase::Cancelled, *fingers[0]); // as the window does
    world.Focus(false);
    world.Pause(true);
    // The time passes while the game is paused and without a frame, so it meets one jump on its
    // return. A negative span, which ChangeClock() can pass, turns the clock back.
    Clock::Advance(span);
    world.Pause(false);
    world.Focus(true);
    Frames();
}

void RestlessPlayer::Pause()
{
    StayAway(TimeSpan::FromSeconds(chance.OneOf({0, 5, 60, 3600})));
}

void RestlessPlayer::LeaveAlone()
{
    LiftFingers();
    constexpr float SECONDS = 16;
    Frames(static_cast<int>(SECONDS / SLOW_FRAME_SECONDS), SLOW_FRAME_SECONDS);
}

void RestlessPlayer::FollowLink()
{
    const std::string link = LinkToFollow();
    if (link.empty())
        return;
    Trace("  " + link);
    // Set before the game comes back, so that it can be read on the return. The callback below
    // then brings the same link to the running game.
    DeviceFacts::Current().launchUrl = link;
    StayAway(TimeSpan::FromSeconds(5));
    FrameLoop::onLinkOpened(link);
    Frames();
}

std::string RestlessPlayer::RestoreLink(int level)
{
    // The same salt goes into the settings and into the hash, so the two must change together.
    // Level 12 gives the MD5 of "12test".
    Settings::Shared().Set("restore.levelSalt", "test");
    return Format("vorpex://launch?prgrst={0}&prgrsth={1}", level, Md5Hex(std::to_string(level) + "test"));
}

void RestlessPlayer::ChangeDay()
{
    if (chance.OneIn(2)) {
        const int days = chance.OneOf({1, 1, 1, 1, 2, 7, 40});
        Trace(Format("  by {0} days", days));
        return StayAway(TimeSpan::FromDays(days));
    }
    // At 21:00, with a draw of 2 seconds, the game is away for 2:59:58.
    const TimeSpan untilMidnight = TimeSpan::FromDays(1) - Clock::LocalNow().TimeOfDay();
    StayAway(untilMidnight - TimeSpan::FromSeconds(chance.Range(0.0f, 3.0f))); // it comes during play
}

TimeSpan RestlessPlayer::ChooseClockError()
{
    const int days = chance.OneOf({-2500, -400, -30, -2, -1, 1, 2, 30, 400, 2500});
    // A wrong clock is set right three times in four.
    const bool isSetRight = !senses.IsClockRight() && !chance.OneIn(4);
    const TimeSpan error = isSetRight ? TimeSpan() : TimeSpan::FromDays(days);
    Trace(Format("  the clock is {0} days ahead", error.TotalDays()));
    // The jump is the new error less the old: from 30 days ahead to 2 behind is -32 days. The new
    // error is already noted, so the caller has to move the clock by the result, or Senses::Day()
    // would be off.
    return error - std::exchange(senses.clockError, error);
}

void RestlessPlayer::ChangeClock()
{
    const TimeSpan change = ChooseClockError();
    if (chance.OneIn(2)) // the player's hand
        return StayAway(change);
    Clock::Advance(change); // the network
    Frames();
}

// The device.

void RestlessPlayer::Turn()
{
    // Fingers that are down keep their places, which may now lie outside the screen. If no frame
    // follows, the next event comes before the game could lay itself out anew.
    Screen::Resize(Screen::Height(), Screen::Width());
    Frames(chance.Range(0, 2));
}

void RestlessPlayer::Resize()
{
    constexpr std::pair<int, int> SIZES[] = {{1080, 2160}, {750, 1334}, {1536, 2048}, {2048, 1536},
                                             {1080, 2400}, {300, 300},  {1920, 400},  {200, 1000}};
    const auto [width, height] = chance.OneOf(SIZES);
    Trace(Format("  to {0}x{1}", width, height));
    Screen::Resize(width, height);
    Frames(chance.Range(0, 2));
}

void RestlessPlayer::GoOn()
{
    senses.IsAdShowing() ? WatchAd() : MakeProgress();
}

void RestlessPlayer::ChangeDisk()
{
    // An earlier trouble ends first, so that the save below doesn't run into it.
    EndDiskTrouble();
    if (!SaveTwice())
        return;
    NoteDamage(DisturbDisk(chance));
    diskMends = numEvents + chance.Range(0, 60);
}

void RestlessPlayer::ChangeService()
{
    const std::string change = surroundings.ChangeService(chance);
    if (run.isTraced)
        std::puts(change.c_str());
}

} // namespace vorpex
