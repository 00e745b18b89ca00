/*
 * Puts the sample's weekly event at a chosen level and reads its map back for tests. Construction
 * sets the clock, starts the sample, begins the week and then writes the progress; a test goes on
 * from there with wins, strokes and waits. The static helpers reach the map through the event
 * manager's single instance, so they need a running stage but no variable of it. A win just starts
 * the unlocking, and the test decides how much of it to watch before waiting for its end.
 */
#pragma once

#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapBlocker.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelMarker.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "framework/weekly/map/views/screen/DOVSagaMapScreenController.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapPathSegment.h"
#include "samples/SampleStage.h"

namespace vorpex
{

/// The sample at noon on a Monday, with the event's map still closed. Deals are won without being played.
class EventMapStage : public SampleStage
{
public:
    using NodeState = DOVSagaMapLevelNodeButton::NodeState;
    using NodeType = DOVSagaMapLevelNodeButton::NodeType;

    explicit EventMapStage(int level, int levels = 30, const std::string& argName = "event map",
                           const Screen::Facts& screen = PHONE)
        : SampleStage(argName, WithClockSet(screen))
    {
        BeginWeek(FirstMonday());
        SkipTo(level, levels);
    }
    void BeginWeek(DateTime now)
    {
        Clock::Set(now.ToUniversalTime());
        event().ForceDelayedStartHasPassed();
        Frames(3);
        ui().DismissAllViewsImmediately();
        UntilViewsRest();
    }
    /// With the next blocker ahead. Badges and decorations stay where the week has them.
    static void SkipTo(int level, int levels)
    {
        map().SetBlockerState(BlockerState::NotStarted);
        event().dealsInCurrentEvent = levels;
        // The level is the one to play next: level 10 of 30 stores 9 completed deals. The
        // configuration below is created after both numbers are written, so that it can reflect
        // them.
        event().dealsCompleted = level - 1;
        map().UpdateSagaMapConfigData(event().CreateSagaMapConfigData());
        map().UpdateSagaMapCurrentLevel(level);
        map().UpdateBlockedLevel(false);
    }

    static DOVWeeklyEventsManager& event() { return *DOVWeeklyEventsManager::instance; }
    static DOVSagaMapWorldSpaceController& map() { return *event().sagaMapWorldSpaceController; }
    static DOVSagaMapProceduralVerticalScroller& scroller()
    {
        return map().sagaMapWorldSpaceScrollView().Scroller();
    }
    template <class Part> static Part& Only()
    {
        // Inactive parts count as well, so the blocker or the marker can be asked about while it
        // is switched off.
        return *map().Object().GetComponentInChildren<Part>(SceneObject::Inactive::Include);
    }

    void Open()
    {
        ui().ShowWeeklyEventSagaMap(false);
        UntilViewsRest();
    }
    void Leave()
    {
        Key("Escape");
        UntilViewsRest();
    }
    /// The map opens to unlock the next level.
    static void Win()
    {
        // Raised before the map is told, so that the level and the time handed over already
        // include this win.
        ++event().dealsCompleted;
        map().OnDealCompleted(event().highestUnlockedLevel(), event().GetNextUnblockTime());
        ui().ShowWeeklyEventSagaMap(true);
    }
    void UntilUnlocked()
    {
        // A blocked level brings up a prompt, so the views are awaited after the transition, not
        // before.
        Until([] { return !map().isUnlockNextLevelTransitionInProgress; });
        UntilViewsRest();
    }

    /// Throws while the level isn't spawned.
    static DOVSagaMapLevelNode& Node(int level) { return *Ref(scroller().GetNodeForLevel(level)); }
    static DOVSagaMapPathSegment& RoadFrom(int level)
    {
        return *Ref(scroller().GetPathSegmentStartingAtLevel(level));
    }
    static NodeState StateOf(int level) { return Node(level).GetButton().CurrentState(); }
    /// In pixels.
    static Vector2 PlaceOf(int level)
    {
        return map().GetSagaCameras()[1]->WorldToScreen(Node(level).GetTransform().Position());
    }
    /// Between header and footer.
    static bool IsInView(int level)
    {
        // The null check comes first because Node throws for a level without a node.
        return scroller().GetNodeForLevel(level) && Node(level).IsActive() &&
               ui().IsPointInRectTransform(PlaceOf(level),
                                           *ui().SagaMapScreen()->DisplayedLayout().scrollArea);
    }
    /// About: the node grows after the marker has arrived.
    static bool IsMarkerOn(int level)
    {
        const Transform& marker = Only<DOVSagaMapLevelMarker>().GetTransform();
        // A scale other than 1 rules out a marker that is still changing its size, even at the
        // right spot. Depth is left out of the distance.
        return marker.IsActive() && marker.LocalScale().x == 1 &&
               Distance(marker.Position().XY(), Node(level).GetMarkerPosition().Position().XY()) < 0.15f;
    }
    /// A quick stroke; +1 leads to higher levels.
    void Fling(float direction)
    {
        const Vector2 middle{60, static_cast<float>(Screen::Height()) / 2};
        // On a screen 800 high, +1 drags from y 520 to 280, which is 120 to either side of the
        // middle at 400.
        const Vector2 stroke{0, direction * middle.y * 0.3f};
        Drag(middle + stroke, middle - stroke);
    }
    void FlingToTheEnd(float direction)
    {
        for (int i = 0; i < 6; ++i) {
            Fling(direction);
            Until([] { return !scroller().IsMoving(); });
        }
    }

private:
    // Noon leaves exactly twelve hours to midnight, and the tests of the blocker's countdown
    // expect that span.
    static DateTime FirstMonday() { return {2031, 4, 7, 12}; }
    /// Before the sample starts, since the events' time never moves back.
    static const Screen::Facts& WithClockSet(const Screen::Facts& screen)
    {
        // Runs while the arguments for the base class are evaluated, hence ahead of SampleStage's
        // constructor. The screen is handed through unchanged to make that possible.
        Clock::Set(FirstMonday().ToUniversalTime());
        return screen;
    }
};

} // namespace vorpex
