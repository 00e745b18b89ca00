// The life of a level, from its deal to its end.
#pragma once

#include "services/analytics/FixedEvents.h"

namespace vorpex::BubbleAnalyticEvents
{

/// Describes the level as it is when the event is delivered: Treasure Data gets the groups of
/// BubbleAnalyticsManager, Flurry the level's number and shots.
class LevelEvent : public FixedFlurryTdEvent
{
public:
    void FillTreasureDataParams(JsonObject& params) const override;
    void FillFlurryParameters(EventParameters& params) const override;

protected:
    struct Details {
        bool playStats = true; // for Treasure Data
        // For Flurry.
        bool shotsUsed = false;
        bool videosWatched = false;
    };
    LevelEvent(const std::string& argName, Details argDetails)
        : FixedFlurryTdEvent(argName), details(argDetails)
    {
    }

private:
    Details details;
};

struct LevelStart : LevelEvent {
    LevelStart() : LevelEvent("LevelStart", {.playStats = false}) {}
};

struct LevelFirstMove : KESFlurryTdEventBase {
    LevelFirstMove() : KESFlurryTdEventBase("LevelFirstMove") {}
};

struct LevelContinued : LevelEvent {
    LevelContinued() : LevelEvent("LevelContinued", {.shotsUsed = true, .videosWatched = true}) {}
};

struct LevelWon : LevelEvent {
    LevelWon() : LevelEvent("LevelWon", {.shotsUsed = true}) {}
};

struct LevelFailed : LevelEvent {
    LevelFailed() : LevelEvent("LevelFailed", {.videosWatched = true}) {}
};

/// The quit type is "Saga Map" or "Replay".
struct LevelQuit : LevelEvent {
    explicit LevelQuit(std::string_view quitType) : LevelEvent("LevelQuit", {})
    {
        tdParams["parameter_quittype"] = quitType;
    }
};

/// Follows every LevelWon, LevelFailed and LevelQuit.
struct LevelComplete : LevelEvent {
    LevelComplete() : LevelEvent("LevelComplete", {.shotsUsed = true}) {}
};

struct MilestoneLevelComplete : KESFlurryTdEventBase {
    explicit MilestoneLevelComplete(int levelNumber)
        : KESFlurryTdEventBase("LevelComplete" + std::to_string(levelNumber))
    {
    }
};

struct LevelMoreBubblesPopupShown : LevelEvent {
    explicit LevelMoreBubblesPopupShown(std::string_view popupName)
        : LevelEvent("LevelMoreBubblesPopupShown", {.shotsUsed = true, .videosWatched = true})
    {
        Add("parameter_popup_name", popupName);
    }
};

struct LevelMoreBubblesPopupClicked : LevelEvent {
    LevelMoreBubblesPopupClicked(std::string_view popupName, std::string_view popupOption)
        : LevelEvent("LevelMoreBubblesPopupClicked", {.shotsUsed = true, .videosWatched = true})
    {
        Add("parameter_popup_name", popupName);
        Add("parameter_popup_option", popupOption);
    }
};

/// The screen that the app opened on.
struct InitialScene : FixedFlurryTdEvent {
    explicit InitialScene(bool isOnGameplayScreen)
        : FixedFlurryTdEvent("initial_scene",
                             {{"parameter_initial_scene", isOnGameplayScreen ? "Game" : "Saga Map"}})
    {
    }
};

} // namespace vorpex::BubbleAnalyticEvents
