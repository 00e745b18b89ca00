// What a player does, sees, hears and is told, frame by frame. Complaints are judged by this.
#pragma once

#include "platform/base/DateTime.h"
#include "platform/base/Referable.h"
#include "platform/device/Input.h"
#include "platform/scene/Forward.h"
#include "services/analytics/KESIAnalyticsEvent.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace vorpex
{

/// One touch of one finger. Times are seconds of game time since the start.
struct Press {
    int finger = 0;
    Vector2 place; // where it began, in pixels
    Vector2 way;   // so far
    double began = 0;
    std::string target;       // what lay under it then, as a path; empty when there was nothing
    bool isOnControl = false; // a button or the like
    double targetRested = 0;  // how long that had stood still
    bool wasSeen = true;      // long enough for the player to have meant that control
    std::string screen;       // "map", "level" …
    std::string cover;        // what lay over that: a popup, "loading" or "ad"; empty when there was nothing
    bool wasAlone = true;     // no other finger was down meanwhile
    std::optional<double> lifted;
    bool isCancelled = false;
};

class Senses : public Referable
{
public:
    explicit Senses(World& argWorld);
    ~Senses();

    /// After each frame.
    void Take(const std::string& screenName, std::vector<std::string> argOpenedPages);

    double now = 0;
    std::string screen;
    /// How far the device's clock is ahead.
    TimeSpan clockError;
    bool IsClockRight() const { return clockError == TimeSpan(); }
    /// The day that it is for everyone else, in days since the year 1.
    int Day() const;

    // Touches.

    std::vector<Press> presses; // the fingers that are down, and those that were lifted in this frame
    Press lastPress;            // that was lifted
    double lastTouched = 0;     // by a finger or a key
    double lastPressed = 0;     // a control, or the back key
    double lastDragged = -100;
    bool IsTouched() const { return lastTouched == now; }
    /// Since the player did anything.
    double SecondsLeftAlone() const { return now - lastTouched; }

    // Popups.

    struct View {
        Ref<SceneObject> object;
        std::string name;
        std::string title;   // its first text, by which message boxes differ
        std::string message; // the text below the title
        double opened = 0;
        double secondsAfterPress = 0; // when it opened
        bool isLeaving = false;
        double closed = -1; // when it began to leave
        /// Else it came by itself.
        bool WasAsked() const { return secondsAfterPress < 0.1; }
    };
    std::vector<View> views; // bottom first

    // Analytics events that were logged in this frame.

    struct Event {
        std::string name;
        EventParameters parameters;
        std::string operator[](const std::string& key) const;
    };
    std::vector<Event> events;

    std::vector<std::string> openedPages; // in a browser, in this frame

    // Full-screen ads.

    struct Ad {
        bool isVideo = false; // which is watched for a reward
        double began = 0;
        std::optional<double> ended;
        bool wasWatched = false; // to the end
    };
    std::optional<Ad> ad; // the last one
    bool IsAdShowing() const { return ad && !ad->ended; }
    int videosWatched = 0; // so far, perhaps with one that was closed in its last moment

    // Sounds.

    std::vector<std::string> newSounds; // that began in this frame
    std::set<std::string> songs;        // that can be heard

private:
    void FollowTouches();
    Press Begin(const Touch& touch) const;
    void FollowControls();
    void LookAtViews();
    void LookAtAds();
    void Listen();

    World& world;
    AnalyticsObserver previousObserver;
    std::vector<Event> eventsToCome;
    struct Rest {
        Vector2 place;
        double since = 0;
        double seen = 0;
        bool wasAsked = false; // it came because of a press
    };
    std::map<const SceneObject*, Rest> controls; // where buttons stand, and since when
    double controlsSeen = -1;
    Vector2 screenSize;
    int videosBefore = 0;
    double adIsOver = 0; // in seconds of the clock, when nobody closes it
    std::set<std::pair<const void*, std::string>> playing;
};

} // namespace vorpex
