// The restless player in the sample, with all features of the frameworks.
//     RestlessSample [cases] [first case] [--trace]
//
// After each burst an orderly player must get back to the table, score and win. Experience, crowns and
// badges come only with the end of a deal, and are never lost, not even by a kill.
#include "core/save/KESStorageManager.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "platform/base/Format.h"
#include "platform/services/StandInPanel.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"
#include "restless/RestlessPlayer.h"
#include "restless/sample/SampleWatchers.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleUIManager.h"
#include "support/ShownParts.h"

#include <climits>

namespace vorpex
{
namespace
{

class RestlessSamplePlayer : public RestlessPlayer
{
public:
    explicit RestlessSamplePlayer(RestlessRun& argRun)
        : RestlessPlayer(argRun, "Sample"), earnings(argRun.diary["earnings"])
    {
        gameWatchers = MakeSampleWatchers();
    }

private:
    static constexpr std::int64_t MORE_THAN_A_LEVEL_TAKES = 1'000'000'000;

    static SampleDeal& deal() { return *SampleDeal::instance; }
    static bool IsGameLoaded()
    {
        return KESAppManager::instance && KESAppManager::instance->FirstUpdatePerformed();
    }
    bool IsLoaded() const override { return IsGameLoaded(); }
    static bool IsAtTable()
    {
        return IsGameLoaded() && deal().IsInProgress() && !SampleUIManager::Get().IsViewDisplayed() &&
               !StandInPanel::CurrentPage();
    }

    std::string ScreenName() const override
    {
        return IsLoaded() && deal().IsInProgress() ? "table" : "ending";
    }

    static JsonObject Earnings()
    {
        const DOVProgressionManager& progress = *DOVProgressionManager::instance;
        return {{"experience", progress.playerLevel * MORE_THAN_A_LEVEL_TAKES + progress.exp},
                {"crowns", DOVDailyChallengeManager::instance->archives().GetTotalNumOfCompletedChallenges()},
                {"badges", DOVWeeklyEventsManager::instance->archives.GetNumBadgesEarned()}};
    }

    void CheckFrame() override
    {
        if (!IsLoaded())
            return;
        const int deals = deal().gamesWon + deal().gamesLost;
        const bool hasDealEnded = deals > std::exchange(dealsEnded, deals);
        const JsonObject now = Earnings();
        for (const auto& [name, amount] : now) {
            const std::int64_t gain = amount.LongOr(0) - earnings[name].LongOr(amount.LongOr(0));
            const bool isRestored = amount.LongOr(0) == restoredLevel * MORE_THAN_A_LEVEL_TAKES;
            if (gain < 0 || (gain > 0 && !hasDealEnded && !isRestored))
                throw std::runtime_error(Format("{0} changed by {1}", name, gain));
        }
        earnings = now;
    }
    void NoteEnding(Ending) override
    {
        if (KESStorageManager::instance) // this player's seconds are too short for the disk
            KESStorageManager::instance->backgroundSaver.Finish();
        run.diary["earnings"] = earnings;
    }

    std::string LinkToFollow() override
    {
        restoredLevel = earnings["experience"].LongOr(0) / MORE_THAN_A_LEVEL_TAKES + chance.Range(1, 4);
        return RestoreLink(static_cast<int>(restoredLevel));
    }

    void MakeProgress() override
    {
        if (IsAtTable())
            return TapOnTable(chance.OneOf({"Score", "Win", "Win", "Center"})); // the last is the play menu
        if (!TopView() || StandInPanel::CurrentPage())
            return LeaveView();
        for (const Button* button : TopView()->GetComponentsInChildren<Button>())
            if (button->Object().Name().starts_with("Play") && chance.OneIn(2))
                return Tap(MiddleOf(button->Object()));
        LeaveView();
    }

    void CheckThatItCanBePlayed() override
    {
        Until("the table", IsAtTable, [this] { LeaveView(); });
        Frames(static_cast<int>(1 / SLOW_FRAME_SECONDS), SLOW_FRAME_SECONDS); // its buttons have just come
        PlayUntil("a move", "Score", [] { return deal().moves(); });
        PlayUntil("a win", "Win", [] { return deal().gamesWon; });
        if (chance.OneIn(2))
            Until("the next deal", IsAtTable, [this] { LeaveView(); });
    }

    /// Taps a button of the table, and leaves whatever covers it, until the count rises by one.
    void PlayUntil(std::string_view what, const char* button, const std::function<int()>& count)
    {
        bool hasRisen = false;
        Until(
            what, [&] { return hasRisen; },
            [&] {
                if (!IsAtTable())
                    return LeaveView();
                const int before = count();
                TapOnTable(button);
                hasRisen = count() == before + 1;
            });
    }

    /// At any height: in a square window, a header with a notch and a banner covers the upper buttons'
    /// middle.
    void TapOnTable(const char* button)
    {
        const SceneObject& part = ShownPart(SampleUIManager::Get().GetUiRoot()->Object(), button);
        const Rect area = ScreenRectOf(*part.GetRectTransform(), *SampleUIManager::Get().GetUiCamera());
        Tap(area.Center() + Vector2{0, area.height * chance.Range(-0.4f, 0.4f)});
    }

    /// By the back key; what ignores that, by any of its buttons.
    void LeaveView()
    {
        Frames(4, SLOW_FRAME_SECONDS);
        if (StandInPanel::CurrentPage())
            return PressBackKey();
        if (!IsLoaded() || !TopView() || SampleUIManager::Get().IsViewAnimating())
            return;
        const SceneObject* view = TopView();
        PressBackKey();
        Frames(4, SLOW_FRAME_SECONDS);
        if (TopView() == view)
            Tap(AnyControl());
    }

    Json earnings; // in the last frame, also that of the last start
    std::int64_t restoredLevel = -1;
    int dealsEnded = INT_MAX;
};

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    using namespace vorpex;
    return PlayRestlessCases(numArguments, arguments,
                             [](RestlessRun& run) { return std::make_unique<RestlessSamplePlayer>(run); });
}
