// Plays as nobody should: fingers everywhere, windows that change their size, pauses in the middle of a shot.
//     RestlessPlayer [cases] [first case]
//
// After each case the game must have come to rest, ready for the next shot, without an error in its log and
// with every bubble shown where the board has it. Build it with the sanitizers (the debug preset). The number
// of a case brings it back.
#include "engine/level/BubbleBoard.h"
#include "game/board/BubbleView.h"
#include "game/board/BulletBubbleView.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "support/GameStage.h"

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
        try {
            Until([] { return session().CanShoot() && session().AllIntroPopupsComplete(); }, 30);
        } catch (const std::exception&) {
            return "no shot is possible any more\n";
        }
        Frames(60);
        return DifferencesOfViews();
    }

private:
    Random random;
    bool isDown[3] = {};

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
};

std::string PlayCase(std::uint64_t number)
{
    const LogCapture log;
    std::string faults;
    {
        RestlessGame game(number);
        for (int move = 0; move < 1500; ++move)
            game.Fidget();
        faults = game.ComeToRest();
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
