// Plays as nobody should: fingers everywhere, buttons pressed while their popups move, windows that change
// their size, pauses in the middle of a shot.
//     RestlessPlayer [cases] [first case]
//
// After each round an orderly player must find the way to the next shot, without an error in the log, with
// every bubble shown where the board has it and nothing left of the map. Build it with the sanitizers (the
// debug preset). The number of a case brings it back.
#include "engine/EngineHost.h"
#include "engine/level/BubbleBoard.h"
#include "game/app/SelfPlayer.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/board/BubbleView.h"
#include "game/board/BulletBubbleView.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/ui/controls/Selectable.h"
#include "support/MapStage.h"
#include "support/OpenedAddresses.h"

#include <cstdio>
#include <cstdlib>

using namespace vorpex;

namespace
{

class RestlessGame : public GameStage<Stage>
{
public:
    explicit RestlessGame(std::uint64_t seed) : GameStage(Random(seed).Range(0, 30)), random(seed) {}

    void Fidget()
    {
        if (!session().CanShoot() && random.Range(0, 2) == 0)
            return TapAnyControl();
        switch (random.Range(0, 60)) {
        case 0:
            return Resize();
        case 1:
            world.Pause(true);
            return world.Pause(false);
        case 2:
            return Key("Escape");
        case 3:
            return Frames(1, random.Range(0.0f, 0.6f)); // a hitch
        case 4:
            inventory().ForEachPowerUpType([this](BulletBubbleType type) {
                if (random.Range(0, 2))
                    inventory().AddPowerUpOfType(type, 1);
            });
            return footer().UpdatePowerUpViewCharge(true);
        case 5:
        case 6:
            return Frames(random.Range(1, 90));
        case 7:
        case 8:
        case 9:
        case 10:
            return Tap(AnyPlace());
        case 11:
            return TapAnyControl();
        case 12:
            return HastenTheEnd();
        default:
            return MoveFinger(random.Range(0, 3));
        }
    }

    /// What is wrong once nobody touches the game any more; empty when all is well.
    std::string ComeToRest()
    {
        for (int finger = 0; finger < 3; ++finger)
            if (isDown[finger])
                MoveFinger(finger, TouchPhase::Ended);
        SelfPlayer player;
        int framesAtRest = 0;
        for (int frame = 0; framesAtRest < 60; ++frame) {
            if (frame > 90 * 60)
                return "no shot is possible any more: " + WhereItStands();
            const bool isAtRest = session().CanShoot() && session().AllIntroPopupsComplete() &&
                                  !KESUIManager::instance->IsViewDisplayed();
            framesAtRest = isAtRest ? framesAtRest + 1 : 0;
            if (!isAtRest)
                player.Act();
            Frames();
        }
        return DifferencesOfViews() + LeftoversOfOtherScreens();
    }

private:
    Random random;
    bool isDown[3] = {};
    OpenedAddresses addresses;

    Vector2 AnyPlace()
    {
        return {random.Range(0.0f, static_cast<float>(Screen::Width())),
                random.Range(0.0f, static_cast<float>(Screen::Height()))};
    }
    void MoveFinger(int finger)
    {
        constexpr TouchPhase next[] = {TouchPhase::Moved, TouchPhase::Moved, TouchPhase::Stationary,
                                       TouchPhase::Ended, TouchPhase::Ended, TouchPhase::Cancelled};
        MoveFinger(finger, isDown[finger] ? next[random.Range(0, 6)] : TouchPhase::Began);
    }
    void MoveFinger(int finger, TouchPhase phase)
    {
        isDown[finger] = phase != TouchPhase::Ended && phase != TouchPhase::Cancelled;
        Input::PostTouch(finger, phase, AnyPlace());
        Frames();
    }
    /// Of the popups, or else of the screen; also one that is covered, coming or leaving.
    void TapAnyControl()
    {
        std::vector<Selectable*> controls;
        for (const auto& view : KESUIManager::instance->DisplayedViews())
            if (const auto* popup = dynamic_cast<const Component*>(view.Get()))
                std::ranges::copy(popup->Object().GetComponentsInChildren<Selectable>(),
                                  std::back_inserter(controls));
        if (controls.empty())
            for (const Canvas* each : Canvas::All())
                std::ranges::copy(each->Object().GetComponentsInChildren<Selectable>(),
                                  std::back_inserter(controls));
        if (controls.empty())
            return Frames();
        const RectTransform& control =
            controls[random.Range(0, static_cast<int>(controls.size()))]->GetRectTransform();
        if (const Camera* camera = Canvas::Of(control.Object())->SeenBy())
            Tap(camera->WorldToScreen(control.LocalToWorld(control.GetRect().Center())));
    }
    /// Wins the level, or leaves one shot.
    void HastenTheEnd()
    {
        if (!session().CanShoot() || !session().AllIntroPopupsComplete())
            return;
        inventory().AddCoins(40);
        if (random.Range(0, 2) == 0)
            MapStage<Stage>::ClearBoard();
        else
            session().ContinueGameWithMoreBullets(1 - session().CurrentNumOfBullets());
    }
    void Resize()
    {
        constexpr std::pair<int, int> sizes[] = {{1080, 2160}, {750, 1334}, {1536, 2048},
                                                 {2048, 1536}, {300, 300},  {1080, 2400}};
        const auto [width, height] = sizes[random.Range(0, 6)];
        Screen::Resize(width, height);
    }

    static std::string DifferencesOfViews()
    {
        std::string differences;
        const BubbleBoardView& view = *screen().GameBoardView();
        session().ActiveBoardModel()->ForEachBubble([&](const BubblePtr& bubble) {
            const RowCol cell = bubble->position;
            const BubbleView* shown = view.GetBubbleViewAt(cell);
            if (!shown)
                differences += Format("the bubble at {0} isn't shown\n", cell);
            else if (const Vector3 distance =
                         shown->GetTransform().Position() - view.GetWorldPositionForGridCoordinates(cell);
                     distance.XY().Length() > 0.05f)
                differences += Format("the bubble at {0} is shown elsewhere\n", cell);
        });
        if (shooter().GetCurrentBulletView()->BulletBubbleModel() != session().CurrentBulletModel())
            differences += "the shooter shows another shot than it will fire\n";
        return differences;
    }

    static std::string WhereItStands()
    {
        const BubbleScreenController& screens = *BubbleScreenController::Instance();
        std::string text = Format("{0}, level in progress {1}, introduced {2}, shots {3}, ad {4}",
                                  screens.IsSagaMapCurrent() ? "map" : "level", session().IsGameInProgress(),
                                  session().AllIntroPopupsComplete(), session().CurrentNumOfBullets(),
                                  session().HasAdTimer());
        for (const auto& view : KESUIManager::instance->DisplayedViews())
            if (const auto* popup = dynamic_cast<const Component*>(view.Get()))
                text += ", " + popup->Object().Name();
        return text + "\n";
    }

    static std::string LeftoversOfOtherScreens()
    {
        const BubbleScreenController& screens = *BubbleScreenController::Instance();
        const std::pair<bool, const char*> leftovers[] = {
            {!screens.IsGameplayCurrent() || screens.SagaMap()->Object().IsActiveInScene(), "the map shows"},
            {screens.SagaMap()->isInputBlocked || screens.IsPerformingPostScreenTransitionSequences() ||
                 screens.IsAwardingPrizeBox(),
             "the map would take no taps"},
            {BubbleInventoryHeaderController::Instance()->Object().IsActiveInScene(), "the coins show"},
            {BubbleUserSettings::instance().isMusicEnabled &&
                 !BubbleMusicManager::gameInstance()->isPlaying(),
             "the music is still paused"},
        };
        std::string faults;
        for (const auto& [isLeft, what] : leftovers)
            if (isLeft)
                faults += Format("{0}\n", what);
        return faults;
    }
};

std::string PlayCase(std::uint64_t number)
{
    const LogCapture log;
    std::string faults;
    {
        ChangeableDevice device;
        device.settings->Set("services.assumeNetwork", number % 2 == 0);
        device.settings->Set("services.ads.interstitials", number % 4 == 0);
        device.settings->Set("services.ads.seconds", 0.5);
        EngineHost::Current().random.Seed(number);
        RestlessGame game(number);
        for (int round = 0; round < 5 && faults.empty(); ++round) {
            for (int move = 0; move < 600; ++move)
                game.Fidget();
            faults = game.ComeToRest();
        }
    }
    for (const std::string& line : Split(log.Text(), '\n'))
        if (line.starts_with("error"))
            faults += line + "\n";
    return faults;
}

} // namespace

int main(int count, char** arguments)
{
    const long cases = count > 1 ? std::atol(arguments[1]) : 100;
    const long first = count > 2 ? std::atol(arguments[2]) : 0;
    long failures = 0;
    for (long number = first; number < first + cases; ++number) {
        std::printf("case %ld\n", number);
        std::fflush(stdout);
        const std::string faults = PlayCase(static_cast<std::uint64_t>(number));
        failures += !faults.empty();
        std::fputs(faults.c_str(), stdout);
    }
    std::printf("%ld of %ld cases failed\n", failures, cases);
    return failures ? 1 : 0;
}
