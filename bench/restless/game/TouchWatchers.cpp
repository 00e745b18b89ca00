#include "GameWatchers.h"

#include "game/board/BubbleBoardView.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleInputProcessor.h"
#include "game/session/stage/SessionPlayfield.h"
#include "platform/base/Format.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"

namespace vorpex
{
namespace
{

const Press* LiftedNow(const Senses& senses)
{
    const auto lifted =
        std::ranges::find_if(senses.presses, [](const Press& press) { return press.lifted.has_value(); });
    return lifted == senses.presses.end() ? nullptr : &*lifted;
}

/// "I haven't fired that shot."
class ShotsAreMeant : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        if (Screen::Width() != std::exchange(width, Screen::Width()))
            resized = senses.now;
        const int count = BubbleGameLogic::instance->TotalNumShotsUsed();
        if (count != std::exchange(shots, count) + 1 || count == 1)
            return {};
        const Press* press = LiftedNow(senses);
        if (!press)
            return "a shot was fired without a touch";
        if (!press->wasAlone || press->began == resized)
            return {}; // it is unknown which finger aimed, or what was under it
        if (!press->cover.empty())
            return Format("a shot was fired by a touch that began on {0}", press->cover);
        // A popup's shade fades when the popup has gone, and one may aim by pulling at the shooter or at the
        // words that stand over it.
        if (!press->target.empty() && !press->target.ends_with("/Shade") &&
            !press->target.ends_with("/SwapArea") && !press->target.ends_with("/SwapTutorial/Words"))
            return Format("a shot was fired by a touch that began on {0}", press->target);
        return {};
    }

    int shots = 0;
    int width = 0;
    double resized = 0;
};

/// "I have aimed and let go, and nothing was fired." A finger that began beside the board or below it, where
/// no guide line shows, hasn't aimed.
class AimsAreFired : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_AIM = 1; // after whatever was shown or touched before
        const BubbleGameLogic& session = *BubbleGameLogic::instance;
        const Vector2 shooter = BubbleGameplayScreen::instance()->ScreenCamera().WorldToScreen(
            BubbleBoardView::GetVorpexOrigin());
        const bool isFlying = !session.CanShoot();
        // Turning the device ends the aim, even if the finger leaves it in the same frame.
        if (Distance(shooter, std::exchange(shooterBefore, shooter)) > 1)
            unready = senses.now;
        const Press* press = LiftedNow(senses);
        const bool isAlone =
            press && press->wasAlone && !press->isCancelled && press->began > unready + SECONDS_TO_AIM;
        const bool isMissing = isAlone && press->screen == "level" && press->cover.empty() &&
                               press->target.empty() && !isFlying &&
                               !BubbleInputProcessor::IsScreenPositionBlocked(press->place) &&
                               !session.Playfield().IsScreenPointBlockedByHeader(press->place + press->way) &&
                               IsAimed(press->place + press->way - shooter);
        if (isFlying || !senses.views.empty() || senses.IsAdShowing() || press)
            unready = senses.now;
        return isMissing ? "a shot was aimed, and wasn't fired" : "";
    }
    /// Steeply up, and not so low that the aim is given up.
    static bool IsAimed(Vector2 way)
    {
        return std::abs(way.x) < way.y / 4 && way.y > 0.15f * static_cast<float>(Screen::Height());
    }

    Vector2 shooterBefore;
    double unready = 0;
};

/// "I have paid for something that I never wanted."
class CoinsAreSpentOnPurpose : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        for (const Senses::Event& event : senses.events) {
            if (event.name != "CurrencySpent")
                continue;
            const Press* press = LiftedNow(senses);
            if (!press)
                return "coins were spent without a touch";
            if (!press->wasSeen)
                return Format("coins were spent by {0}, which had stood still for {1:0.00} seconds",
                              press->target, press->targetRested);
        }
        return {};
    }
};

/// "The shooter jumped away while I aimed."
class ShooterStandsStillWhileAiming : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        const Vector2 place = BubbleGameplayScreen::instance()->ScreenCamera().WorldToScreen(
            BubbleBoardView::GetVorpexOrigin());
        const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
        const Vector2 way = place - std::exchange(lastPlace, place);
        const bool isResized = screen != std::exchange(lastScreen, screen);
        constexpr double SECONDS_TO_AIM = 0.1;
        const bool canShoot = BubbleGameLogic::instance->CanShoot();
        // The last step of a shot's scrolling may end in this frame.
        const bool isAiming = std::exchange(couldShoot, canShoot) && canShoot &&
                              std::ranges::any_of(senses.presses, [&senses](const Press& press) {
                                  return press.screen == "level" && press.cover.empty() &&
                                         press.target.empty() && press.began < senses.now - SECONDS_TO_AIM;
                              });
        constexpr float SEEN = 5; // pixels
        if (isResized || !isAiming || !senses.views.empty() || way.Length() < SEEN)
            return {};
        return Format("the shooter moved by {0:0} pixels while a finger aimed", way.Length());
    }

    Vector2 lastPlace;
    Vector2 lastScreen;
    bool couldShoot = false;
};

} // namespace

Watchers MakeTouchWatchers()
{
    return MakeWatchers<ShotsAreMeant, AimsAreFired, CoinsAreSpentOnPurpose, ShooterStandsStillWhileAiming>();
}

} // namespace vorpex
