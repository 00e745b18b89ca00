#include "Watcher.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/save/KESStorageManager.h"
#include "core/ui/widgets/KESImageFlasher.h"
#include "framework/ui/results/DOVResultsController.h"
#include "platform/base/Format.h"
#include "platform/base/Ranges.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/SceneObject.h"

#include <filesystem>

namespace vorpex
{
namespace
{

/// "My phone is hot, and I only read a text."
class RestsWhenLeftAlone : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_REST = 12;
        constexpr int LOW_RATE = 30;
        const bool hasChanged = senses.screen != std::exchange(screen, senses.screen) ||
                                senses.views.size() != std::exchange(numViews, senses.views.size());
        // These play something for as long as they stand.
        const bool isMeantToMove = std::ranges::any_of(senses.views, [](const Senses::View& view) {
            return view.name == "Instruction" || view.name == "LevelUp" ||
                   view.object->GetComponent<DOVResultsController>() ||
                   view.object->GetComponentInChildren<KESImageFlasher>();
        });
        if (senses.IsTouched() || hasChanged || isMeantToMove || FrameLoop::TargetFrameRate() <= LOW_RATE)
            lastRest = std::max(lastRest, senses.now);
        if (senses.now - lastRest < SECONDS_TO_REST)
            return {};
        lastRest = senses.now + 60; // told once in a while
        return Format("nothing was touched for {0} seconds, and the top frame rate goes on", SECONDS_TO_REST);
    }

    std::string screen;
    std::size_t numViews = 0;
    double lastRest = 0;
};

/// A popup that comes by itself waits until the player is done with the one before.
class OneAsksAtATime : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        // What became of a video that was asked for is told when the library says so.
        if (std::ranges::find(senses.events, "RVCompleted", &Senses::Event::name) != senses.events.end())
            return {};
        const Senses::View* lower = nullptr;
        for (const Senses::View& view : senses.views) {
            if (view.isLeaving || view.WasAsked())
                continue;
            if (lower && view.opened == senses.now && !MayCarryAnother(lower->name))
                return Format("{0} came by itself over {1}, which had come by itself, too", view.name,
                              lower->name);
            lower = &view;
        }
        return {};
    }

    /// Such as the daily bonus over the popup before a level.
    static bool MayCarryAnother(std::string_view popup)
    {
        constexpr std::string_view HOSTS[] = {"Start", "Results", "Failed", "Goals", "EventMap"};
        return std::ranges::any_of(HOSTS, [popup](auto host) { return popup.starts_with(host); });
    }
};

/// "My browser came up, and I don't know why."
class PagesOpenOnRequest : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_OPEN = 1;
        const std::string place = senses.screen + (senses.views.empty() ? "" : senses.views.back().name);
        if (senses.now == senses.lastPressed)
            pressedIn = place;
        if (senses.lastPress.began != latestPress)
            pressBefore = std::exchange(latestPress, senses.lastPress.began);
        if (senses.IsTouched())
            pagesSinceTouch = 0;
        pagesSinceTouch += senses.openedPages.size();
        if (senses.openedPages.empty())
            return {};
        const std::string& page = senses.openedPages.back();
        if (senses.now - senses.lastPressed > SECONDS_TO_OPEN && place != pressedIn)
            return Format("{0} opened {1:0.0} seconds after the last touch, somewhere else", page,
                          senses.now - senses.lastPressed);
        if (pagesSinceTouch > 1 && senses.now > pressBefore + SECONDS_TO_OPEN) // else each opened one
            return Format("{0} pages opened after one touch", pagesSinceTouch);
        const bool hasScrolled = senses.now < senses.lastDragged + SECONDS_TO_OPEN; // what he pressed
        const Press& press = senses.lastPress;
        if (press.lifted == senses.now && press.wasAlone && !press.wasSeen && !hasScrolled)
            return Format("{0} was opened by {1}, which had stood still for {2:0.00} seconds", page,
                          press.target, press.targetRested);
        return {};
    }

    std::string pressedIn; // where the last control was pressed
    double latestPress = 0;
    double pressBefore = 0;
    std::size_t pagesSinceTouch = 0;
};

/// "I tapped twice on Replay, and stand on the map."
class DoubleTapsAreTaps : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_BETWEEN = 0.3;
        constexpr float PIXELS_BETWEEN = 5;
        const auto comesOrGoes = [&senses](const Senses::View& view) {
            return view.opened == senses.now || view.closed == senses.now;
        };
        const bool isAnswer = !senses.events.empty() || std::ranges::any_of(senses.views, comesOrGoes);
        const Press& press = senses.lastPress;
        if (press.lifted != senses.now || !press.wasAlone || !isAnswer)
            return {};
        const Press before = std::exchange(last, press);
        const bool isSecond = before.lifted && press.began - *before.lifted < SECONDS_BETWEEN &&
                              Distance(press.place, before.place) < PIXELS_BETWEEN;
        // The first did nothing when it fell on what only keeps touches away, and a page is another program.
        const bool wasKeptAway =
            before.target.ends_with("/Shade") || before.target.ends_with("/TouchShield") ||
            before.target.starts_with("StandInPanel") || press.target.starts_with("StandInPanel");
        const bool canAnswer = press.isOnControl || press.target.ends_with("/Shade"); // which closes a popup
        if (!isSecond || press.target == before.target || wasKeptAway || !canAnswer)
            return {};
        return Format("a double tap on {0} pressed {1} as well", before.target, press.target);
    }

    Press last; // that the game has answered
};

/// "I have closed that twice today, and there it is again."
class PromptsDontNag : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_OF_A_START = 5;
        for (const Senses::View& view : senses.views) {
            if (view.name != "MessageBox" || view.opened > SECONDS_OF_A_START)
                continue;
            Json& closed = timesClosed[Format("{0:yyyy-MM-dd} {1}", Clock::LocalNow(), view.message)];
            // Once is allowed, since a kill may have undone the first answer. New terms come until they are
            // accepted.
            const bool areTerms = view.message.find("<link=\"TOS\">") != std::string::npos;
            if (view.opened == senses.now && !view.WasAsked() && !areTerms && closed.IntOr(0) > 1)
                return Format("\"{0}\" was closed twice today, and comes again", view.message);
            if (view.closed == senses.now)
                closed = closed.IntOr(0) + 1;
        }
        return {};
    }
    Json Remember() const override { return timesClosed; }
    void Recall(const Json& memory) override
    {
        timesClosed = memory.IsNull() ? JsonObject() : *memory.AsObject();
    }

    JsonObject timesClosed; // by day and message
};

/// "I have taken that survey, and am asked for it again."
class AnswersAreFinal : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_UNTIL_SAVED = 0.3;
        for (const Senses::View& view : senses.views) {
            if (view.name != "MessageBox")
                continue;
            if (view.opened == senses.now && saved[view.title].BoolOr(false))
                return Format("\"{0}\" was answered, and is asked again", view.title);
            const bool isYes = senses.lastPress.lifted == senses.now && senses.lastPress.wasAlone &&
                               senses.lastPress.target.find("/Button2") != std::string::npos;
            if (view.closed == senses.now && isYes && IsAskedOnce(view.title)) {
                given[view.title] = true;
                answered = senses.now;
            }
        }
        if (senses.now > answered + SECONDS_UNTIL_SAVED && !KESStorageManager::IsWritingInBackground())
            saved = given;
        return {};
    }
    static bool IsAskedOnce(std::string_view title)
    {
        constexpr LocKey QUESTIONS[] = {LocKey::DOV_SURVEY_PROMPT_TITLE, LocKey::DOV_UPDATE_APP_PROMPT_TITLE,
                                        LocKey::DOV_ANDROID_COMEBACK_HOOK_PROMPT_TITLE};
        return std::ranges::any_of(
            QUESTIONS, [title](LocKey question) { return LocStringExtentions::Get(question) == title; });
    }
    Json Remember() const override { return saved; }
    void Recall(const Json& memory) override
    {
        if (const JsonObject* answers = memory.AsObject())
            saved = given = *answers;
    }

    JsonObject given; // by the question's title
    JsonObject saved;
    double answered = 0;
};

/// "The report says that I have scrolled."
class EventsHaveCauses : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        static const std::vector<std::string> ofTaps{"SettingsEnter", "ToolBarGoals", "GoalToastTap",
                                                     "GoalScreenStart", "MoreGames"};
        for (const Senses::Event& event : senses.events) {
            if (event.name.starts_with("map_scrolled") && senses.now > senses.lastDragged + 3)
                return Format("{0} was reported, but nothing was dragged", event.name);
            // An ad library may report its clicks late.
            const bool tellsOfATap = (event.name.find("Click") != event.name.npos &&
                                      event.name != "AdClick" && event.name != "RVClicked") ||
                                     Contains(ofTaps, event.name);
            // The goals report this also when they explain themselves unasked.
            const bool isGoalsInfo = event["popup_name"] == "Goals" && event["popup_option"] == "Info";
            if (tellsOfATap && !isGoalsInfo && senses.now > senses.lastPressed + 0.5 &&
                senses.now > senses.lastPress.lifted.value_or(0) + 0.5)
                return Format("{0} was reported, but nothing was pressed", event.name);
        }
        return {};
    }
};

/// "I only scrolled by, and it clacked." Or it clacks all by itself.
class SoundsHaveCauses : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_DIE_AWAY = 12;
        static const std::vector<std::string> ofTaps{"map/locked", "screens/tap", "screens/play",
                                                     "screens/settingChanged"};
        const bool isHitch = senses.now > std::exchange(lastFrame, senses.now) + 1;
        if (isHitch || senses.IsTouched() || !senses.events.empty() ||
            senses.screen != std::exchange(screen, senses.screen) ||
            senses.views.size() != std::exchange(numViews, senses.views.size()))
            lastCause = senses.now;
        for (const std::string& sound : senses.newSounds) {
            if (Contains(ofTaps, sound) && senses.now > senses.lastTouched + 0.1)
                return Format("{0} sounded, but nothing was touched", sound);
            constexpr float PIXELS_OF_A_DRAG = 100;
            if (sound == "map/locked" && senses.lastPress.way.Length() > PIXELS_OF_A_DRAG)
                return Format("{0} sounded, but a finger was only dragged", sound);
            // Midnight turns the goals over, and a song that ends begins anew.
            if (senses.now > lastCause + SECONDS_TO_DIE_AWAY && !sound.starts_with("goals/") &&
                !sound.starts_with("music/"))
                return Format("{0} sounded, when nothing had happened for {1} seconds", sound,
                              SECONDS_TO_DIE_AWAY);
        }
        return {};
    }

    std::string screen;
    std::size_t numViews = 0;
    double lastCause = 0;
    double lastFrame = 0;
};

/// "Suddenly nothing was saved any more": a program may only have so many files open.
class FewFilesAreOpen : public Watcher
{
    std::string Watch(const Senses&) override
    {
        constexpr int FRAMES_BETWEEN = 20;
        constexpr int MANY = 25; // it works with about six
        if (++frames % FRAMES_BETWEEN != 0)
            return {};
        const std::filesystem::directory_iterator files("/proc/self/fd");
        const auto count = std::distance(begin(files), end(files));
        return count > MANY ? Format("{0} files are open", count) : "";
    }

    int frames = 0;
};

} // namespace

Watchers MakeCommonWatchers()
{
    return MakeWatchers<RestsWhenLeftAlone, OneAsksAtATime, PagesOpenOnRequest, DoubleTapsAreTaps,
                        PromptsDontNag, AnswersAreFinal, EventsHaveCauses, SoundsHaveCauses,
                        FewFilesAreOpen>();
}

} // namespace vorpex
