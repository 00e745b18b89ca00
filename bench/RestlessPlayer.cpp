// The restless player in the whole game.
//     RestlessPlayer [cases] [first case] [--trace]
//
// After each burst an orderly player must reach the map, enter a level and shoot, with every bubble shown
// where the board has it and nothing left of the map. Coins and items must agree with the ledger in every
// frame. Build it with the sanitizers (the debug preset); 100 cases are 500,000 events.
#include "restless/RestlessPlayer.h"
#include "engine/EngineHost.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "game/app/BubbleAppManager.h"
#include "game/app/SelfPlayer.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/board/BubbleView.h"
#include "game/board/BulletBubbleView.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Text.h"
#include "platform/services/StandInPanel.h"
#include "platform/ui/controls/Button.h"
#include "restless/game/GameWatchers.h"
#include "restless/game/Ledger.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

/// Its first update may fail once, as when memory is short.
struct StumblingAppManager : BubbleAppManager {
    // Static, because the scene file names the component and nobody here holds the object that
    // comes of it.
    static inline bool willStumble = false;
    static inline std::function<void()> onTry;
    void DoFirstUpdate() override
    {
        // Has to come first, so that the ledger knows of the update before the game's own work in
        // it changes coins or items.
        onTry();
        BubbleAppManager::DoFirstUpdate();
        // The flag is cleared as it is read, so a second attempt goes through. The throw comes
        // after the game's own first update, whose effects are therefore already in place when the
        // attempt fails.
        if (std::exchange(willStumble, false))
            throw std::runtime_error(Surroundings::STUMBLE);
    }
};
VORPEX_COMPONENT(StumblingAppManager);

// Tells the base class where the game stands, how to get on in it and what must hold after a
// burst. A new start of the game gets a new player; what the ledger knew reaches it through the
// run's diary.
class RestlessGamePlayer : public RestlessPlayer
{
public:
    explicit RestlessGamePlayer(RestlessRun& argRun)
        : RestlessPlayer(argRun, "Loading"), ledger(argRun.diary["ledger"])
    {
        const std::string scene = ReadFile(FindAssetFile("scenes/Main.json").value()).value();
        // The quotes belong to the search, so that a longer name which contains this one stays as
        // it is.
        assets.Write("scenes/Main.json",
                     ReplaceAll(scene, "\"BubbleAppManager\"", "\"StumblingAppManager\""));
        StumblingAppManager::willStumble = chance.OneIn(15);
        // The callback is static but points to this player, so each new player has to set it again
        // before its game makes the first update.
        StumblingAppManager::onTry = [this] { ledger.BeginFirstUpdate(); };
        // The game's random numbers come from the case's own, so that the same case deals the same
        // game again.
        EngineHost::Current().random.Seed(chance.Next());
        for (const auto make : {&MakeLevelWatchers, &MakeTouchWatchers, &MakeShownWatchers,
                                &MakeBoardWatchers, &MakeProgressWatchers, &MakeOwedWatchers})
            std::ranges::move(make(), std::back_inserter(gameWatchers));
    }

private:
    using Game = MapStage<Stage>;
    static constexpr int LEVELS_WITHOUT_VIDEOS = 13;
    static BubbleGameLogic& session() { return Game::session(); }

    // The session exists before the loading screen has gone, hence both conditions. It is static
    // so that the predicates below can be passed on as plain functions.
    static bool IsGameLoaded()
    {
        return BubbleGameLogic::IsInitialized() && !DOVLoadingScreenController::instance;
    }
    bool IsLoaded() const override { return IsGameLoaded(); }
    // Nothing lies over the map or the level, and nothing is about to. The check for loading
    // stands first, so that the screens and popups aren't asked before they are there.
    static bool IsUncovered()
    {
        return IsGameLoaded() && !Game::ui().IsViewDisplayed() && !StandInPanel::CurrentPage() &&
               !Game::screens().IsAnimatingScreenTransition() && !session().HasAdTimer();
    }
    static bool IsOnMap() { return IsUncovered() && Game::screens().IsSagaMapCurrent(); }
    static bool CanShoot()
    {
        return IsUncovered() && session().CanShoot() && session().AllIntroPopupsComplete();
    }

    std::string ScreenName() const override
    {
        return !IsLoaded() ? "loading" : Game::screens().IsSagaMapCurrent() ? "map" : "level";
    }
    void CheckFrame() override { ledger.Check(); }
    // Only a regular quit of a game with a session must have saved everything; the ledger isn't
    // told so after another ending. The states are written last, so that the next start reads them
    // with these expectations included.
    void NoteEnding(Ending ending) override
    {
        if (ending == Ending::Quit && BubbleGameLogic::IsInitialized())
            ledger.ExpectSaved();
        ledger.ExpectClaimSaved(); // a pause has waited for it
        run.diary["ledger"] = ledger.States();
    }

    // Takes a single step and returns. The order follows what covers what: popups and pages first,
    // then the map, then the level, since a tap meant for a lower one would land on whatever is
    // above it.
    void MakeProgress() override
    {
        const SceneObject* video = TopView() ? FindShown(*TopView(), "Video") : nullptr;
        if (video && chance.OneIn(2))
            return Tap(MiddleOf(*video));
        if (TopView() || StandInPanel::CurrentPage())
            return Tap(PopupGuesser().NextMove().place);
        if (IsOnMap()) {
            // With 20 as the highest index this is 20 three times out of four and otherwise 19, so
            // that levels already won are played again too.
            const int level = session().HighestUnlockedLevelIndex() - chance.OneOf({0, 0, 0, 1});
            return Tap(Game::map().GetNodeForLevelIndex(level) ? Game::PlaceOf(level)
                                                               : MiddleOf(Game::FooterButton()));
        }
        if (!CanShoot())
            return Frames(10, SLOW_FRAME_SECONDS);
        switch (chance.Range(0, 6)) {
        case 0:
        case 1:
            Game::ClearBoard();
            break;
        case 2:
        case 3: // the last shot, until it has landed
            // Leaves exactly one bullet whatever the count was: with 7 left it adds -6, with none
            // it adds 1.
            session().ContinueGameWithMoreBullets(1 - session().CurrentNumOfBullets());
            Tap(Game::Towards(chance.Range(-165.0f, -15.0f)));
            return Frames(40, SLOW_FRAME_SECONDS);
        case 4:
            Game::inventory().AddCoins(300);
            Game::ui().SyncInventoryHeaderCoinCount();
            // The coins went straight into the inventory, so the ledger must hear of them before
            // the next frame is checked, or it would find 300 too many.
            ledger.AddCoins(300);
            break;
        default:
            Tap(Game::Towards(chance.Range(-165.0f, -15.0f)));
        }
        Frames();
    }

    // Each step starts from wherever the one before has stopped, so their order matters. Whatever
    // can't be reached or doesn't agree ends in an exception.
    void CheckThatItCanBePlayed() override
    {
        GoToMap();
        CheckMap();
        if (chance.OneIn(2))
            FollowLink();
        PlayUntil("a level", CanShoot);
        // Read only once shooting is possible, so that the shot waited for is one that the orderly
        // player fires here.
        const int shots = session().TotalNumShotsUsed();
        PlayUntil("a shot", [shots] { return session().TotalNumShotsUsed() > shots; });
        if (chance.OneIn(20))
            PlayUntil("the level's end", [] { return !session().IsGameInProgress() || TopView(); }, 900);
        PlayUntil("the next shot", CanShoot);
        // Lets the bubbles come to rest, as one that is still moving would count as shown in the
        // wrong place.
        Frames(30, SLOW_FRAME_SECONDS);
        if (!CanShoot())
            return; // midnight has brought a popup
        if (const std::string faults = DifferencesOfViews() + LeftoversOfOtherScreens(); !faults.empty())
            throw std::runtime_error(faults);
    }

    void PlayUntil(std::string_view what, const std::function<bool()>& condition, float seconds = 90)
    {
        SelfPlayer player;
        Until(what, condition, [&player] { player.Act(); }, seconds);
        Input::PostTouch(0, TouchPhase::Cancelled, {}); // it may be in the middle of a tap
        Input::PostKey("Escape", false);
        // Hands both events to the game before the caller's next tap.
        Frames();
    }

    /// From a level by way of its settings. A popup may come between any two steps, hence the second tries.
    void GoToMap()
    {
        // Arrival is noticed at the start of a try, so the fourth try can confirm the third trip
        // through the settings. If another popup has taken the place of the settings, the buttons
        // aren't found and the next try first plays that popup away.
        for (int tries = 0; tries < 4; ++tries) {
            PlayUntil("the map or a level", [] { return IsOnMap() || CanShoot(); });
            Frames(10, SLOW_FRAME_SECONDS); // the dimmer takes touches a little longer
            if (IsOnMap())
                return;
            Tap(MiddleOf(Game::ui().Header()->GetButton(HeaderButton::Left)->Object()));
            Until("the settings", [] { return !Game::ui().IsViewAnimating(); });
            if (const SceneObject* button = TopView() ? FindShown(*TopView(), "Map") : nullptr)
                Tap(MiddleOf(*button));
            Until("the answer", [] { return !Game::ui().IsViewAnimating(); });
            if (const SceneObject* confirm = TopView() ? FindShown(*TopView(), "Button1") : nullptr)
                Tap(MiddleOf(*confirm)); // boosters will be lost
        }
        throw std::runtime_error("the map can't be reached");
    }

    void CheckMap()
    {
        if (session().IsGameInProgress())
            throw std::runtime_error("a level goes on behind the map");
        const BubbleInventoryHeaderController& counter = *BubbleInventoryHeaderController::instance();
        // Waits instead of comparing at once, since the number shown may lag behind the inventory.
        Until("the right number of coins on the map", [&counter] {
            return counter.Object().IsActiveInScene() &&
                   counter.DisplayedCoinCount() == Game::inventory().GetCurrentCoinCount();
        });
    }

    /// Mostly of a few levels, so that those with tutorials and gifts are met; sometimes beyond the last.
    /// Whoever comes from another phone is past the levels that offer no videos.
    std::string LinkToFollow() override
    {
        const int before = run.startNumber == 0 ? LEVELS_WITHOUT_VIDEOS : ledger.HighestLevel();
        const int level = before + chance.Range(1, chance.OneIn(8) ? 700 : 15);
        // The ledger checks every frame, so it must expect the jump before the game opens the
        // link.
        ledger.SkipToLevel(level);
        return RestoreLink(level);
    }

    // Goes from the board's model to the views. Depth is ignored, and a small offset is allowed:
    // 0.03 both across and up makes about 0.042 and passes, 0.04 both ways makes about 0.057 and
    // is reported.
    static std::string DifferencesOfViews()
    {
        std::string differences;
        const BubbleBoardView& view = *Game::screen().GameBoardView();
        session().ActiveBoardModel()->ForEachBubble([&](const BubblePtr& bubble) {
            const RowCol cell = bubble->position;
            const BubbleView* shown = view.GetBubbleViewAt(cell);
            if (!shown)
                differences += Format("the bubble at {0} isn't shown; ", cell);
            else if (const Vector3 distance =
                         shown->GetTransform().Position() - view.GetWorldPositionForGridCoordinates(cell);
                     distance.XY().Length() > 0.05f)
                differences += Format("the bubble at {0} is shown elsewhere; ", cell);
        });
        if (Game::shooter().GetCurrentBulletView()->BulletBubbleModel() != session().CurrentBulletModel())
            differences += "the shooter shows another shot than it will fire; ";
        return differences;
    }

    // Asks for a level in front that is ready for a shot, as the caller has just made sure. Each
    // entry pairs a condition that must be false with the words for the report, and all that are
    // true are reported together.
    static std::string LeftoversOfOtherScreens()
    {
        const BubbleScreenController& screens = *BubbleScreenController::instance();
        const std::pair<bool, const char*> leftovers[] = {
            {!screens.IsGameplayCurrent() || screens.SagaMap()->Object().IsActiveInScene(), "the map shows"},
            {screens.SagaMap()->isInputBlocked || screens.IsPerformingPostScreenTransitionSequences() ||
                 screens.IsAwardingPrizeBox(),
             "the map would take no taps"},
            {BubbleInventoryHeaderController::instance()->Object().IsActiveInScene(), "the coins show"},
            {BubbleUserSettings::instance().isMusicEnabled &&
                 !BubbleMusicManager::gameInstance()->isPlaying(),
             "the music is still paused"},
        };
        std::string faults;
        for (const auto& [isLeft, what] : leftovers)
            if (isLeft)
                faults += Format("{0}; ", what);
        return faults;
    }

    // Holds just the changed main scene; the other assets are still found in their usual place.
    AssetFolder assets{AssetFolder::Others::Visible};
    Ledger ledger;
};

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    return vorpex::PlayRestlessCases(numArguments, arguments, [](vorpex::RestlessRun& run) {
        return std::make_unique<vorpex::RestlessGamePlayer>(run);
    });
}
