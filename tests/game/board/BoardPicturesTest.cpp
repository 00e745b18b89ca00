// Strips of pictures, one each 50 ms, for people to judge how the board moves.
#include "engine/bubbles/BubbleEffector.h"
#include "game/board/BoardFixture.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/draw/RenderDevice.h"
#include "support/DrawnWorld.h"
#include "support/FilmStrip.h"

namespace vorpex
{
namespace
{

class FilmedBoard : public BoardFixture
{
public:
    /// Shows a part of the world.
    explicit FilmedBoard(const Rect& view, int pixelsPerUnit = 60)
    {
        const int width = static_cast<int>(view.width) * pixelsPerUnit;
        const int height = static_cast<int>(view.height) * pixelsPerUnit;
        Screen::Set({width, height});
        if (!RenderDevice::Open("Board", width, height))
            throw std::runtime_error("Pictures need OpenGL ES 3.0; Debian's libgl1-mesa-dri has it.");
        auto& camera = SceneObject::Create("Camera").AddComponent<Camera>();
        camera.GetTransform().SetPosition(view.Center());
        camera.size = view.height / 2;
        camera.background = Color{0.2f, 0.17f, 0.42f, 1};
    }

    PixelImage Draw() const
    {
        RenderDevice::BeginFrame();
        Camera::RenderAll();
        PixelImage image = RenderDevice::CaptureFrame();
        RenderDevice::Present();
        return image;
    }

    /// Pictures side by side, in rows.
    void Film(const std::string& name, int count, int columns, float seconds = 0.05f)
    {
        FilmStrip strip(columns);
        for (int i = 0; i < count; ++i) {
            strip.Add(Draw());
            Play(seconds);
        }
        DrawnWorld::Keep(strip.Join(), name);
    }
};

constexpr const char* fullBoard = R"(R  R  Y  Y  G  Rh Gh G  G  G  G
     R  B  Y  G  Y  Y  G  B  O  G
    G  I  I  Y  G  Y  B  I  B  B  B
     B  R  R  G  v  B  B  B  Y  Y
    B  B  B  G  B  Rc B  B  %  G  G
     B  !  B  B  R  Y  Y  R  B  ?
    B  R  R  G  D  G  Y  Y  Bf Y  Y
     B  Ra Ba G  G  G  Y  -  R  Y
    B  B  R  B  Y  S  R  B  B  Ro R
     B  R  *  B  Y  R  R  B  ^  B
    B  Rf R  G  Y  Y  R  G  G  C  G)";

TEST(BoardPictures, ShowEveryKindOfBubble)
{
    FilmedBoard film({-5.5f, -9, 11, 10}, 90);
    BubbleUserSettings::instance().areBubbleSymbolsEnabled = true;
    film.Show(fullBoard);
    film.Play(0.1f);
    DrawnWorld::Keep(film.Draw(), "board-kinds");
    BubbleUserSettings::instance().areBubbleSymbolsEnabled = false;
}

TEST(BoardPictures, ShowHowNeighboursPop)
{
    FilmedBoard film({-3, -3, 6, 4});
    film.Show(fullBoard);
    float delay = 0;
    for (const RowCol cell : {RowCol(2, 5), RowCol(1, 4), RowCol(1, 5), RowCol(0, 3)}) {
        BubbleView* view = film.board.GetBubbleViewAt(cell);
        const TweenerPtr pop = view->GetPopAnimationTweener(delay, false, nullptr);
        pop->onTweenCompleted += [&film, view] { film.board.RemoveBubbleView(view); };
        pop->Start();
        delay += 0.03f;
    }
    film.Film("board-pop", 16, 4);
}

TEST(BoardPictures, ShowHowBubblesFall)
{
    FilmedBoard film({-5, -6, 10, 7}, 40);
    film.Show(fullBoard);
    for (int col = 3; col < 9; ++col)
        film.ViewAt(3, col).GetDropAnimationTweener(0, false, false).tweener->Start();
    film.Film("board-drop", 16, 4);
}

TEST(BoardPictures, ShowHowAShotLetsTheBoardWobble)
{
    FilmedBoard film({-3, -3, 6, 4});
    film.Show(fullBoard);
    film.board.ApplyBulletImpactForce({3, 4}, {8, 23});
    film.Film("board-wobble", 12, 4);
}

TEST(BoardPictures, ShowHowChainsBreakAndCagesOpen)
{
    FilmedBoard film({-5.5f, -0.5f, 5, 2});
    film.Show("Rh Ga Bc Yo");
    film.Play(0.1f);
    for (const int col : {0, 1}) {
        BubbleView& view = film.ViewAt(0, col);
        const BubblePtr bubble = view.BubbleModel();
        const auto removal =
            std::make_shared<BoardActionBubbleEffectorRemove>(bubble, bubble->GetTopEffector());
        bubble->effectors.clear();
        view.GetEffectorBoardActionTweener(removal, 0)->Start();
    }
    for (const int col : {2, 3}) {
        BubbleView& view = film.ViewAt(0, col);
        const auto cage = view.BubbleModel()->GetEffector<BubbleEffectorBoolean>();
        cage->canBeMatched = !cage->canBeMatched;
        view.GetEffectorBoardActionTweener(
                std::make_shared<BoardActionBubbleInternalStateChange>(view.BubbleModel()), 0)
            ->Start();
    }
    film.Film("board-effectors", 16, 4);
}

TEST(BoardPictures, ShowAWonLevel)
{
    FilmedBoard film({-5.5f, -9, 11, 18}, 25);
    film.Show("D D . . I I\n D . . . I");
    film.board.PerformClearBoardAnimationSequence({});
    film.Film("board-won", 30, 10, 0.2f);
}

TEST(BoardPictures, ShowWhatShotsDo)
{
    const struct {
        const char* name;
        const char* board;
        BulletBubblePtr shot = std::make_shared<BulletBubbleBasic>(2);
        float angle = -90;
    } films[] = {
        {"shot-match", R"(
            R Y Y B G G B Y R R B
             B R R R G G R R B B
            . . Y Y G Y B B B . .
             . . . R G Y R . . .)"},
        {"shot-bomb", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R R B B
            . B Y Y R * B Y B B .)"},
        {"shot-sideways", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R R B B
            R B Y Y R - B Y B B Y)"},
        {"shot-paint", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R R B B
            R B Y Y R % B Y B B Y)"},
        {"shot-lightning", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R R B B
            R B Y Y R Y B Y B B Y
             B R R R Y B R R B B
            R B Y Y R ! B Y B B Y)"},
        {"shot-firefly", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R Y B B
            R B Y Y Gf G B Y B B Y)"},
        {"shot-bounce", R"(
             R Y Y B G G B Y R R B)",
         std::make_shared<BulletBubbleBasic>(1), -30},
        {"shot-laser", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R Y B B
            R B Y Y Y G B Y B B Y)",
         std::make_shared<BulletBubbleLaser>()},
        {"shot-fireball", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R Y B B
            R B Y Y Y G B Y B B Y)",
         std::make_shared<BulletBubbleFireball>(), -70},
    };
    for (const auto& [name, board, shot, angle] : films) {
        FilmedBoard film({-6, -6, 12, 9}, 40);
        film.Show(board);
        film.Fire(shot, angle);
        film.Film(name, 42, 7);
    }
}

} // namespace
} // namespace vorpex
