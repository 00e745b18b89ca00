// Strips of pictures, one each 50 ms, for people to judge how the board moves.
#include "engine/bubbles/BubbleEffector.h"
#include "game/board/BoardFixture.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/base/Text.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "support/DrawnWorld.h"
#include "support/FilmStrip.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <map>

namespace vorpex
{
namespace
{

using testing::IsEmpty;
using testing::UnorderedElementsAreArray;

/// The mean distance of two pictures' colour channels, 0 to 255.
int Difference(const PixelImage& first, const PixelImage& second)
{
    // Both pictures must have the same size and at least one pixel, since the first one's count
    // indexes the second and divides the sum. Alpha is left out. The division drops the fraction,
    // so a mean of 5.9 becomes 5 and stays below VISIBLE.
    int sum = 0;
    for (std::size_t i = 0; i < first.pixels.size(); ++i) {
        const Color32 a = first.pixels[i];
        const Color32 b = second.pixels[i];
        sum += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
    }
    return sum / (3 * static_cast<int>(first.pixels.size()));
}

/// A difference that the eye notices.
constexpr int VISIBLE = 6;

// Turns the board into pictures and compares them cell by cell. Film() plays the game while it
// draws; Look() cuts the same small square out of each picture, and Differs() compares two such
// squares. The tests state which cells may change and which may not, so they need no stored
// pictures to compare with.
class FilmedBoard : public BoardFixture
{
public:
    /// Shows a part of the world.
    explicit FilmedBoard(const Rect& argView, int argPixelsPerUnit = 60)
        : view(argView), pixelsPerUnit(argPixelsPerUnit)
    {
        // A view of 11 by 10 units at 90 pixels each gives 990 by 900. The size in units is cut to
        // a whole number first, so a view should have whole sides.
        const int width = static_cast<int>(argView.width) * argPixelsPerUnit;
        const int height = static_cast<int>(argView.height) * argPixelsPerUnit;
        Screen::Set({width, height});
        DrawnWorld::OpenDevice();
        camera.GetTransform().SetPosition(argView.Center());
        // The camera's size is half the height it shows, so the picture covers exactly the view.
        camera.size = argView.height / 2;
        camera.background = Color{0.2f, 0.17f, 0.42f, 1};
        // Drawn before a test shows any bubbles, so it is what an empty cell looks like.
        background = Draw();
    }

    static PixelImage Draw() { return DrawnWorld::Draw(); }

    /// Keeps the pictures side by side, in rows, and returns them.
    std::vector<PixelImage> Film(const std::string& name, int count, int columns, float seconds = 0.05f)
    {
        std::vector<PixelImage> pictures;
        FilmStrip strip(columns);
        for (int i = 0; i < count; ++i) {
            // Drawn before time moves on: picture 0 is the state at the call and picture i comes i
            // * seconds later. When the film ends, the board has moved on by count * seconds.
            strip.Add(pictures.emplace_back(Draw()));
            Play(seconds);
        }
        DrawnWorld::Keep(strip.Join(), name);
        return pictures;
    }

    /// The middle of a cell, without its neighbours' edges.
    PixelImage Look(const PixelImage& picture, RowCol cell) const
    {
        // Half a unit, while neighbours lie one unit apart: at 60 pixels per unit it is a square
        // of 30 pixels.
        const int side = pixelsPerUnit / 2;
        const Vector2 middle =
            camera.WorldToScreen(BubbleBoardView::GetWorldPositionForGridCoordinates(cell));
        // The camera counts y from the bottom and the picture from the top. In a picture 240 high,
        // a middle at y = 200 with a side of 30 gives a top edge of 240 - 200 - 15 = 25.
        return picture.Cut(static_cast<int>(middle.x) - side / 2,
                           picture.height - static_cast<int>(middle.y) - side / 2, side, side);
    }
    bool Differs(const PixelImage& first, const PixelImage& second, RowCol cell) const
    {
        return Difference(Look(first, cell), Look(second, cell)) >= VISIBLE;
    }
    /// Of the cells in view, from the top left.
    std::vector<RowCol> CellsThatDiffer(const PixelImage& first, const PixelImage& second) const
    {
        // The rows differ in length, so the model's IsValid ends each of them. Cells outside the
        // view are passed over, because their square would reach over the picture's edge.
        constexpr int MOST_ROWS = 12;
        std::vector<RowCol> cells;
        for (int row = 0; row < MOST_ROWS; ++row)
            for (RowCol cell(row, 0); BubbleBoardView::GameBoardModel()->IsValid(cell); ++cell.col)
                if (IsInView(cell) && Differs(first, second, cell))
                    cells.push_back(cell);
        // Row by row, so back() lies in the lowest row that differs.
        return cells;
    }
    /// The number of the first picture in which a cell looks different; the film's length when none does.
    int FirstChange(const std::vector<PixelImage>& film, RowCol cell) const
    {
        // The first picture is compared with itself too and can't differ, so the result is at
        // least 1.
        const auto differs = [&](const PixelImage& picture) { return Differs(film.front(), picture, cell); };
        return static_cast<int>(std::ranges::find_if(film, differs) - film.begin());
    }
    /// The model on new views, which nothing has happened to.
    PixelImage DrawAnew()
    {
        // The old views go, along with whatever an animation left on them. If the picture stays
        // the same, the animations ended where the model did.
        board.ClearAllBubbleViews();
        board.GenerateAllBubbleViewsFromModel();
        return Draw();
    }

    PixelImage background;

private:
    bool IsInView(RowCol cell) const
    {
        const Vector2 fromMiddle =
            BubbleBoardView::GetWorldPositionForGridCoordinates(cell).XY() - view.Center();
        // The square in Look() reaches 0.25 units from the middle of its cell, so a margin of 0.3
        // keeps it inside the picture.
        return std::abs(fromMiddle.x) < view.width / 2 - 0.3f &&
               std::abs(fromMiddle.y) < view.height / 2 - 0.3f;
    }

    Rect view;
    int pixelsPerUnit;
    Camera& camera = SceneObject::Create("Camera").AddComponent<Camera>();
};

// Rows of eleven and ten signs take turns, as on the board. Signs are parted by spaces because
// some have two letters, such as "Rh".
constexpr const char* FULL_BOARD = R"(R  R  Y  Y  G  Rh Gh G  G  G  G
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
    film.Show(FULL_BOARD);
    film.Play(0.1f);
    const PixelImage picture = film.Draw();
    DrawnWorld::Keep(picture, "board-kinds");
    // The settings are shared with the tests that follow, so the symbols are switched off as soon
    // as the picture is drawn.
    BubbleUserSettings::instance().areBubbleSymbolsEnabled = false;

    // The empty cell takes part as a kind of its own, so a bubble that isn't drawn at all fails
    // too.
    std::map<std::string, PixelImage> looks{{".", film.Look(film.background, {0, 0})}};
    RowCol cell(0, 0);
    for (const std::string& row : Split(Tidy(FULL_BOARD), '\n')) {
        for (const std::string& signs : Split(row, ' ')) {
            // Keeps the first cell of each sign; later ones with the same sign aren't compared.
            looks.try_emplace(signs, film.Look(picture, cell));
            ++cell.col;
        }
        cell = {cell.row + 1, 0};
    }
    // The inner loop stops at the outer one's place, so each pair is compared once and none with
    // itself.
    for (auto kind = looks.begin(); kind != looks.end(); ++kind)
        for (auto other = looks.begin(); other != kind; ++other)
            EXPECT_GE(Difference(kind->second, other->second), VISIBLE)
                << kind->first << " looks like " << other->first;
}

TEST(BoardPictures, ShowHowNeighboursPop)
{
    FilmedBoard film({-3, -3, 6, 4});
    film.Show(FULL_BOARD);
    const std::vector<RowCol> cells = {{2, 5}, {1, 4}, {1, 5}, {0, 3}};
    float delay = 0;
    for (const RowCol cell : cells) {
        BubbleView* view = film.board.GetBubbleViewAt(cell);
        const TweenerPtr pop = view->GetPopAnimationTweener(delay, false, nullptr);
        // The view goes back only when its pop is over; removed earlier, it would have nothing
        // left to show. The board is reached through film, which has to outlive the tween.
        pop->onTweenCompleted += [&film, view] { film.board.RemoveBubbleView(view); };
        pop->Start();
        delay += 0.03f;
    }
    const auto pictures = film.Film("board-pop", 16, 4);
    EXPECT_GT(film.FirstChange(pictures, cells.front()), 1) << "it swells before it bursts";
    // The cells start 0.03 s apart, the last one 0.09 s after the first, which is more than the
    // 0.05 s between two pictures.
    EXPECT_LT(film.FirstChange(pictures, cells.front()), film.FirstChange(pictures, cells.back()));

    film.Play(1);
    const PixelImage after = film.Draw();
    // Exactly these four cells have changed for good; a neighbour that was pushed and didn't come
    // back would be listed as well.
    EXPECT_THAT(film.CellsThatDiffer(pictures.front(), after), UnorderedElementsAreArray(cells));
    for (const RowCol cell : cells)
        EXPECT_FALSE(film.Differs(after, film.background, cell)) << cell.ToString();
}

TEST(BoardPictures, ShowHowBubblesFall)
{
    FilmedBoard film({-5, -6, 10, 7}, 40);
    film.Show("R R Y Y G R G G G G G\n . . . G v B Ra B Y");
    std::vector<RowCol> cells;
    for (int col = 3; col < 9; ++col) {
        cells.emplace_back(1, col);
        film.ViewAt(1, col).GetDropAnimationTweener(0, false, false).tweener->Start();
    }
    const auto pictures = film.Film("board-drop", 16, 4);
    // Measured against the empty background. The top row stays where it is, so the list isn't
    // empty and back() is allowed.
    const auto lowestRow = [&](int picture) {
        return film.CellsThatDiffer(pictures[picture], film.background).back().row;
    };
    // The pictures 0, 2 and 4 lie 0.1 s apart, and the lowest bubble has to reach a further row
    // each time.
    EXPECT_GT(lowestRow(2), lowestRow(0));
    EXPECT_GT(lowestRow(4), lowestRow(2));

    film.Play(2);
    EXPECT_THAT(film.CellsThatDiffer(pictures.front(), film.Draw()), UnorderedElementsAreArray(cells));
}

TEST(BoardPictures, ShowHowAShotLetsTheBoardWobble)
{
    FilmedBoard film({-3, -3, 6, 4});
    film.Show(FULL_BOARD);
    // Odd rows are shifted half a cell to the right, so {2, 5} is the upper right neighbour of {3,
    // 4}, roughly where this force points.
    film.board.ApplyBulletImpactForce({3, 4}, {8, 23});
    const auto pictures = film.Film("board-wobble", 12, 4);
    EXPECT_LT(film.FirstChange(pictures, {3, 4}), 3) << "the bubble that is hit";
    EXPECT_LT(film.FirstChange(pictures, {2, 5}), std::ssize(pictures)) << "the one behind it";
    // FirstChange gives the length of the film for a cell that stays as it is, so equality here
    // means that it didn't move in any picture.
    EXPECT_EQ(film.FirstChange(pictures, {0, 7}), std::ssize(pictures)) << "one far away";

    film.Play(2);
    EXPECT_THAT(film.CellsThatDiffer(pictures.front(), film.Draw()), IsEmpty()) << "all come to rest";
}

TEST(BoardPictures, ShowHowChainsBreakAndCagesOpen)
{
    FilmedBoard film({-5.5f, -0.5f, 5, 2});
    film.Show("Rh Ga Bc Yo");
    film.Play(0.1f);
    for (const int col : {0, 1}) {
        BubbleView& view = film.ViewAt(0, col);
        const BubblePtr bubble = view.BubbleModel();
        // The action has to take the top effector before the list is cleared; afterwards the
        // bubble couldn't name it any more.
        const auto removal =
            std::make_shared<BoardActionBubbleEffectorRemove>(bubble, bubble->GetTopEffector());
        bubble->effectors.clear();
        view.GetEffectorBoardActionTweener(removal, 0)->Start();
    }
    for (const int col : {2, 3}) {
        BubbleView& view = film.ViewAt(0, col);
        const auto cage = view.BubbleModel()->GetEffector<BubbleEffectorBoolean>();
        // Turns each cage round in the model first: the closed one opens and the open one closes,
        // so "Bc Yo" has to end as "Bo Yc".
        cage->canBeMatched = !cage->canBeMatched;
        view.GetEffectorBoardActionTweener(
                std::make_shared<BoardActionBubbleInternalStateChange>(view.BubbleModel()), 0)
            ->Start();
    }
    const auto pictures = film.Film("board-effectors", 16, 4);

    film.Play(1);
    const PixelImage after = film.Draw();
    EXPECT_EQ(film.CellsThatDiffer(pictures.front(), after).size(), 4u);
    film.Show("Ra G Bo Yc"); // heavy armour loses one of its two chains
    // A fresh board in the expected end state has to look just like the animated one, so nothing
    // of the chains or cages may be left over.
    EXPECT_THAT(film.CellsThatDiffer(after, film.Draw()), IsEmpty());
}

TEST(BoardPictures, ShowAWonLevel)
{
    FilmedBoard film({-5.5f, -9, 11, 18}, 25);
    film.Show("D D . . I I\n D . . . I");
    bool isCleared = false;
    film.board.PerformClearBoardAnimationSequence([&isCleared] { isCleared = true; });
    const auto pictures = film.Film("board-won", 30, 10, 0.2f);
    // The first picture is drawn before any time has passed, so all six bubbles of the board still
    // hang there.
    EXPECT_EQ(film.CellsThatDiffer(pictures.front(), film.background).size(), 6u);
    constexpr int AFTER_THE_DROPS = 10; // two seconds
    const auto showsSomething = [&](const PixelImage& picture) {
        return !film.CellsThatDiffer(picture, film.background).empty();
    };
    // The pictures from number 10 on begin 2 s after the win, at 0.2 s each. Something seen in
    // just one of them is enough.
    EXPECT_TRUE(std::any_of(pictures.begin() + AFTER_THE_DROPS, pictures.end(), showsSomething))
        << "the saved shots are fired";

    film.Play(10);
    EXPECT_TRUE(isCleared);
    EXPECT_THAT(film.CellsThatDiffer(film.Draw(), film.background), IsEmpty());
}

TEST(BoardPictures, ShowWhatShotsDo)
{
    // An entry that names no shot gets a new basic one of colour 2, at the same angle that Fire
    // uses by default. The boards are small and put what the film is about in the path of the
    // shot.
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
        {"shot-power-up-bomb", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R Y B B
            R B Y Y Y G B Y B B Y)",
         std::make_shared<BulletBubbleRadius>()},
        {"shot-power-up-sideways", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R Y B B
            R B Y Y Y . B Y B B Y)",
         std::make_shared<BulletBubbleSideways>()},
        {"shot-rainbow", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R Y B B
            R B Y Y Y G B Y B B Y)",
         std::make_shared<BulletBubbleRainbow>()},
        {"shot-glitter", R"(
            R Y Y B R Y B Y R R B
             B R R R Y B R Y B B
            R B Y Y Y G B Y B B Y)",
         std::make_shared<BulletBubbleGlitter>(1)},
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
        SCOPED_TRACE(name);
        // Each film gets a board and a session of its own, so no shot finds what the one before it
        // left behind.
        FilmedBoard film({-6, -6, 12, 9}, 40);
        film.Show(board);
        film.Fire(shot, angle);
        // 42 pictures of 0.05 s are 2.1 s, in six rows of seven; the 3 s played afterwards let
        // slower effects end.
        const auto pictures = film.Film(name, 42, 7);

        film.Play(3);
        const PixelImage after = film.Draw();
        // Without this, a shot that did nothing would pass the next check, as an untouched board
        // also agrees with its model.
        EXPECT_THAT(film.CellsThatDiffer(pictures.front(), after), testing::Not(IsEmpty()));
        // Finds views that were left over, forgotten or put in the wrong place, whatever the shot
        // was meant to do, because the model alone decides how the new views look.
        EXPECT_THAT(film.CellsThatDiffer(after, film.DrawAnew()), IsEmpty()) << "the end is as the rules say";
    }
}

} // namespace
} // namespace vorpex
