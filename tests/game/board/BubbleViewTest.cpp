/*
 * Checks what bubbles, their effectors, texts and shots look like while simulated time passes. A
 * test draws a board from a short picture string, takes a view from it, starts a tweener and
 * advances the clock with Play before it looks again. What shows is read back as the asset names
 * of the visible sprites and as the contents of the texts in the world, so the checks don't depend
 * on how a view is built inside. The model is often changed by hand before the view's tweener
 * starts, because a view plays an action that its model has already been through.
 */
#include "core/localization/LocKeys.h"
#include "engine/bubbles/BubbleEffector.h"
#include "game/board/BoardFixture.h"
#include "game/board/BubblePopupTextEffect.h"
#include "game/board/BubbleScoreTextEffect.h"
#include "game/board/BulletBubbleView.h"
#include "game/board/EffectorSubBubbles.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/text/WorldText.h"
#include "support/AssetFolder.h"

#include <set>

namespace vorpex
{
namespace
{

/// What a view shows, nearest last: "bubble_red, effector_armor". Shadows and plain effects don't count.
std::string Seen(const SceneObject& view)
{
    std::string seen;
    for (const SpriteRenderer* part : view.GetComponentsInChildren<SpriteRenderer>()) {
        // A part that has no sprite or has faded to zero alpha counts as not there, so a view with
        // nothing left to see reads as an empty string.
        if (!part->sprite || part->color.a <= 0)
            continue;
        const std::string name = part->sprite->AssetName();
        if (name == "shadow" || name == "pop_ring" || name == "glow")
            continue;
        seen += (seen.empty() ? "" : ", ") + name;
    }
    return seen;
}
std::string Seen(const BubbleView& view)
{
    return Seen(view.Object());
}

// Collects from every root of the world, not just from the board, so an empty result means that no
// text is left anywhere.
std::vector<std::string> ShownTexts()
{
    std::vector<std::string> texts;
    for (const SceneObject* root : World::Current().Roots())
        for (const WorldText* text : root->GetComponentsInChildren<WorldText>())
            texts.push_back(text->Text());
    return texts;
}

TEST(BubbleView, ShowsEachKindOfBubble)
{
    BoardFixture game;
    // In these strings the first character is the bubble and a letter right after it adds an
    // effector. One letter can show several parts: "Rh" draws the armor and the heavy armor over
    // it.
    const struct {
        const char* bubble;
        const char* seen;
    } examples[] = {
        {"R", "bubble_red"},
        {"Y", "bubble_yellow"},
        {"*", "special_radius"},
        {"-", "special_sideways"},
        {"^", "special_upward"},
        {"v", "special_downward"},
        {"%", "special_paint_bomb"},
        {"!", "special_lightning"},
        {"D", "obstacle_diamond"},
        {"S", "obstacle_sponge"},
        {"O", "obstacle_black_hole"},
        {"I", "obstacle_iron"},
        {"C", "obstacle_clear"},
        {"?", "obstacle_random"},
        {"Ra", "bubble_red, effector_armor"},
        {"Rh", "bubble_red, effector_armor, effector_heavy_armor"},
        {"Ro", "bubble_red, effector_cage_open"},
        {"Rc", "bubble_red, effector_cage_closed"},
        {"Rf", "bubble_red, firefly_wing, firefly_wing, firefly_body"},
    };
    // All the examples share one fixture, so each Show also has to clear away what the one before
    // it left in the same cell.
    for (const auto& [bubble, seen] : examples) {
        game.Show(bubble);
        EXPECT_EQ(Seen(game.ViewAt(0, 0)), seen) << bubble;
    }
    game.Show("R");
    // The setting is global and the views are told of a change by the call below, which reaches
    // those already on the board.
    BubbleUserSettings::instance().areBubbleSymbolsEnabled = true;
    game.board.UpdateBubbleSymbolVisibility();
    EXPECT_EQ(Seen(game.ViewAt(0, 0)), "bubble_red, symbol_red");
    // The setting outlives the fixture. Left on, it would add a symbol to what later tests see.
    BubbleUserSettings::instance().areBubbleSymbolsEnabled = false;
}

TEST(BubbleView, RebuildsAnOverlayOnlyForAnotherEffector)
{
    BoardFixture game;
    game.Show("Ra");
    BubbleView& view = game.ViewAt(0, 0);
    // The reference turns false once its object is destroyed, which tells an overlay that was kept
    // from a new one that looks the same.
    const Ref overlay(view.Object().GetComponentInChildren<ParticleSystem>()->Object());
    const BubblePtr sameEffector = std::make_shared<BubbleBasic>(RowCol(0, 0), 1);
    // The new bubble has another colour but holds the very same effector objects, so the overlay
    // stays while the body turns blue.
    sameEffector->effectors = view.BubbleModel()->effectors;
    view.SetBubbleModel(sameEffector);
    EXPECT_TRUE(overlay);
    EXPECT_EQ(Seen(view), "bubble_blue, effector_armor");
    // The clone's effector looks alike but is another object, and that alone makes the view
    // rebuild its overlay.
    view.SetBubbleModel(sameEffector->Clone());
    EXPECT_FALSE(overlay);
    EXPECT_EQ(Seen(view), "bubble_blue, effector_armor");
}

TEST(BubbleView, ChangesItsColorBeforeItsModelDoes)
{
    BoardFixture game;
    game.Show("R S");
    const BubblePtr red = game.ViewAt(0, 0).BubbleModel();
    game.ViewAt(0, 0).GetColorChangeActionTweener(BoardActionBubbleColorChange(red, 3), 0.1f)->Start();
    const BubblePtr soaked = std::make_shared<BubbleBasic>(RowCol(0, 1), 2);
    // The push comes before the morph, so that there is a wobble which the change of bubble could
    // wrongly stop.
    game.ViewAt(0, 1).AddImpulseForce({1, 0});
    game.ViewAt(0, 1)
        .GetMorphActionTweener(BoardActionBubbleMorph(game.ViewAt(0, 1).BubbleModel(), soaked), 0.05f)
        ->Start();
    // At 0.09 s the morph, given 0.05 s, has taken place and the colour change, given 0.1 s, has
    // not. By 0.19 s both show.
    game.Play(0.09f);
    EXPECT_EQ(Seen(game.ViewAt(0, 0)), "bubble_red");
    EXPECT_EQ(Seen(game.ViewAt(0, 1)), "bubble_green");
    EXPECT_NE(game.ViewAt(0, 1).Velocity(), Vector2()) << "the wobble goes on";
    game.Play(0.1f);
    EXPECT_EQ(Seen(game.ViewAt(0, 0)), "bubble_yellow");
    // The view already looks yellow but still holds the red bubble it began with: the tweener
    // changes the picture and doesn't swap the model.
    EXPECT_EQ(game.ViewAt(0, 0).BubbleModel(), red);
}

// Pops and drops.

TEST(BubblePop, BurstsAndShowsItsPoints)
{
    BoardFixture game;
    game.Show("R");
    BubbleView& view = game.ViewAt(0, 0);
    const TweenerPtr pop = view.GetPopAnimationTweener(0.1f, false, nullptr);
    // The board takes the view back in this handler, which is what the last check of the test
    // relies on.
    pop->onTweenCompleted += [&] { game.board.RemoveBubbleView(view); };
    pop->Start();
    game.Play(0.1f);
    EXPECT_EQ(Seen(view), "bubble_red");
    EXPECT_TRUE(ShownTexts().empty());
    // By 0.35 s the bubble has burst while its points still show. A second later the points are
    // gone as well.
    game.Play(0.25f);
    EXPECT_EQ(Seen(view), "") << "burst";
    EXPECT_EQ(ShownTexts(), std::vector<std::string>{"10"});
    game.Play(1);
    EXPECT_TRUE(ShownTexts().empty());
    EXPECT_FALSE(game.board.HasBubbleViewAt({0, 0}));
}

TEST(BubblePop, OfOneBubbleLeavesTheNextInItsViewAlone)
{
    BoardFixture game;
    game.Show("R");
    BubbleView& view = game.ViewAt(0, 0);
    // This pop is still under way when the view is given back at 0.1 s. If it went on, it would
    // fade, scale or move whatever bubble the view shows next.
    view.GetPopAnimationTweener(0, false, nullptr)->Start();
    game.Play(0.1f);
    game.board.RemoveBubbleView(view);
    game.Show("G"); // the view given back last is the next to go out
    // Without the same view in use again, the checks below would pass on a fresh one and say
    // nothing about the old pop.
    ASSERT_EQ(&game.ViewAt(0, 0), &view);
    game.Play(1);
    EXPECT_EQ(Seen(view), "bubble_green");
    EXPECT_EQ(view.BubbleRoot().WorldScale(), Vector3(1, 1, 1));
    EXPECT_EQ(view.GetTransform().Position(), BubbleBoardView::GetWorldPositionForGridCoordinates({0, 0}));
}

TEST(BubbleDrop, FallsFromWhereItWobblesToItsEnd)
{
    BoardFixture game;
    game.Show("R");
    BubbleView& view = game.ViewAt(0, 0);
    view.AddImpulseForce({4, 0});
    game.Play(0.05f);
    const float wobbled = view.BubbleRoot().Position().x;
    // The bubble rests at x = -5, so the push to the right must have moved it by now for the drop
    // to start from a wobble.
    ASSERT_GT(wobbled, -5);
    const BubbleView::Drop drop = view.GetDropAnimationTweener(0, false, false);
    drop.tweener->Start();
    Vector3 before = view.BubbleRoot().Position();
    // Runs frame by frame until the bubble reaches the end height, or for one second at most
    // should it never get there.
    for (int i = 0; i < 60 && view.BubbleRoot().Position().y > drop.endPosition.y; ++i) {
        game.Play(1.0f / 60);
        const Vector3 now = view.BubbleRoot().Position();
        // The limit of 1.2 units a frame is a speed of 72 units a second. The first round compares
        // with the place held before the drop had moved anything.
        EXPECT_LT(Distance(now.XY(), before.XY()), 1.2f) << "a jump";
        before = now;
    }
    // The end position is announced before the fall begins, so it has to match the place where the
    // bubble really stops.
    EXPECT_NEAR(Distance(before.XY(), drop.endPosition.XY()), 0, 1e-3f);
    game.Play(0.3f);
    EXPECT_EQ(ShownTexts(), std::vector<std::string>{"50"});
}

// Effectors.

TEST(ArmoredBubble, LosesOneLayerAfterTheOther)
{
    BoardFixture game;
    game.Show("Rh");
    BubbleView& view = game.ViewAt(0, 0);
    const BubblePtr bubble = view.BubbleModel();
    // Plays the loss of one layer in the order of a real shot: the action notes the effector, the
    // model changes, and only then the view follows. The effector passed in is the layer left on
    // the bubble, or null for none.
    const auto breakChain = [&](const BubbleEffectorPtr& next) {
        // The action has to be made before the effectors are cleared, as the top effector could
        // not be looked up afterwards.
        const auto removal =
            std::make_shared<BoardActionBubbleEffectorRemove>(bubble, bubble->GetTopEffector());
        bubble->effectors.clear();
        if (next)
            bubble->AddEffector(next);
        bool isDone = false;
        // The listener must be called even though the model no longer holds the effector that is
        // being removed.
        view.GetEffectorBoardActionTweener(removal, 0, Listener<>([&isDone] { isDone = true; }))->Start();
        game.Play(1);
        EXPECT_TRUE(isDone);
    };
    breakChain(std::make_shared<BubbleEffectorArmor>());
    EXPECT_EQ(Seen(view), "bubble_red, effector_armor");
    breakChain(nullptr);
    EXPECT_EQ(Seen(view), "bubble_red");
}

TEST(ArmoredBubble, ShowsWhatItsChainsHid)
{
    BoardFixture game;
    // The bubble has both a cage and an armor, but only the top effector is drawn. The cage
    // appears once the armor is off.
    game.Show("Rca");
    BubbleView& view = game.ViewAt(0, 0);
    EXPECT_EQ(Seen(view), "bubble_red, effector_armor");
    const BubblePtr bubble = view.BubbleModel();
    const auto removal = std::make_shared<BoardActionBubbleEffectorRemove>(bubble, bubble->GetTopEffector());
    bubble->RemoveEffector(removal->effector);
    view.GetEffectorBoardActionTweener(removal, 0)->Start();
    game.Play(1);
    EXPECT_EQ(Seen(view), "bubble_red, effector_cage_closed");
}

TEST(ArmoredBubble, LosesItsChainsAlsoWhenTheShotIsCutShort)
{
    BoardFixture game;
    game.Show("Ra");
    game.ViewAt(0, 0).BubbleModel()->effectors.clear(); // the model is ahead of what shows
    // No action tells of the lost armor, so no tweener takes the overlay down. Bringing the views
    // in line with the model has to do it.
    game.board.SyncBoardWithModel();
    EXPECT_EQ(Seen(game.ViewAt(0, 0)), "bubble_red");
}

TEST(ArmoredBubble, LosesBothLayersInOneShotWhenAFireflyFollows)
{
    BoardFixture game;
    game.Show("Rh Rf R");
    BubbleBoard& model = *game.session().ActiveBoardModel();
    // Executing the action changes the model at once, while the playback starts from the board as
    // it was. The copy therefore has to be taken first.
    const BubbleBoard before = model.Clone();
    const auto landing =
        std::make_shared<BoardActionBubbleLand>(std::make_shared<BulletBubbleBasic>(0), RowCol(0, 3), -90.0f);
    game.board.PerformBubbleShotAnimationSequence(model.ExecuteBoardAction(landing, MoveMode::Fire), before);
    // The model must have shed both layers within this one shot, or the look of the view at the
    // end would prove nothing.
    ASSERT_EQ(PictureOf(model), "R");
    game.Play(5);
    EXPECT_EQ(Seen(game.ViewAt(0, 0)), "bubble_red");
}

TEST(ArmoredBubble, LeavesItsBrokenLinksBehindWhenItFalls)
{
    BoardFixture game;
    // A fall can end early in two ways: the view is given back to the board, or its animation is
    // cancelled and the view lives on.
    for (const bool isRemovedInMidAir : {false, true}) {
        SCOPED_TRACE(isRemovedInMidAir);
        game.Show("Rh");
        BubbleView& view = game.ViewAt(0, 0);
        const auto* armor = view.Object().GetComponentInChildren<EffectorSubBubbleArmor>();
        // The armor has more than one particle system, and the last one throws the links. The
        // reference shows later whether that object was destroyed.
        const Ref<ParticleSystem> links = armor->Object().GetComponentsInChildren<ParticleSystem>().back();
        const Vector3 place = links->GetTransform().Position();
        const Vector3 placeOnBubble = links->GetTransform().LocalPosition();
        const BubblePtr bubble = view.BubbleModel();
        view.GetEffectorBoardActionTweener(
                std::make_shared<BoardActionBubbleEffectorRemove>(bubble, bubble->GetTopEffector()), 0)
            ->Start();
        view.GetDropAnimationTweener(0, false, false).tweener->Start();
        game.Play(0.3f);
        EXPECT_GT(links->LiveCount(), 0);
        // The bubble has been falling for 0.3 s, yet the links keep the world position they had
        // when the chain broke.
        EXPECT_LT(Distance(links->GetTransform().Position().XY(), place.XY()), 0.001f);

        if (isRemovedInMidAir) {
            game.board.RemoveBubbleView(view);
            // Links that were left behind must go together with their view, or they would stay in
            // the world without an owner.
            EXPECT_FALSE(links);
        } else {
            view.CancelCurrentAnimation();
            // After a cancel the links hang on the armor again, at their old local place, so that
            // the view can break them another time.
            EXPECT_EQ(links->Object().Parent(), &armor->Object());
            EXPECT_EQ(links->GetTransform().LocalPosition(), placeOnBubble);
        }
    }
}

TEST(CagedBubble, OpensAndShowsItsStateWheneverItAppears)
{
    BoardFixture game;
    game.Show("Rc");
    BubbleView& view = game.ViewAt(0, 0);
    const auto cage = view.BubbleModel()->GetEffector<BubbleEffectorBoolean>();
    // The model's flag changes first. The picture follows after the delay of 0.1 s, so the cage
    // still looks closed at 0.05 s.
    cage->canBeMatched = true;
    view.GetEffectorBoardActionTweener(
            std::make_shared<BoardActionBubbleInternalStateChange>(view.BubbleModel()), 0.1f)
        ->Start();
    game.Play(0.05f);
    EXPECT_EQ(Seen(view), "bubble_red, effector_cage_closed");
    game.Play(0.5f);
    EXPECT_EQ(Seen(view), "bubble_red, effector_cage_open");
    // Hiding and showing the root must not bring back the look the cage started with: it is drawn
    // from the flag again.
    view.SetRootActive(false);
    view.SetRootActive(true);
    EXPECT_EQ(Seen(view), "bubble_red, effector_cage_open");
}

// Texts.

TEST(Cheers, GrowWithTheNumberOfBubbles)
{
    BoardFixture game;
    BubblePopupTextEffectDefinitions& cheers =
        *BubbleAnimationParameters::Current().popupTextEffectDefinitions;
    // A cheer may be any text of its group, so the result is compared with each key whose name
    // starts with the given prefix. Further keys with that prefix are covered without a change
    // here.
    const auto isOneOf = [&](int bubbles, const char* kind) {
        const std::string text = cheers.GetCelebrationTextForBubblesCleared(bubbles);
        for (const EnumName& key : EnumNames<LocKey>::ROWS)
            if (key.name.starts_with(kind) &&
                LocStringExtentions::Get(static_cast<LocKey>(key.value)) == text)
                return true;
        return false;
    };
    // Seven bubbles are too few for a cheer and give no tween. Eight already get a small one.
    EXPECT_FALSE(BubblePopupTextEffect::GetPopupTextTween({{}, 7}, 0));
    EXPECT_TRUE(isOneOf(8, "POPUP_TEXT_SMALL_"));
    EXPECT_TRUE(isOneOf(13, "POPUP_TEXT_MID_"));
    EXPECT_TRUE(isOneOf(20, "POPUP_TEXT_BIG_"));
    // Definitions without any texts set up fall back to the first small text, even for a number
    // that would earn a big one.
    EXPECT_EQ(BubblePopupTextEffectDefinitions().GetCelebrationTextForBubblesCleared(20),
              LocStringExtentions::Get(LocKey::POPUP_TEXT_SMALL_0));
}

TEST(Cheers, StayOnTheBoard)
{
    BoardFixture game;
    for (int i = 0; i < 12; ++i) { // each text once to either side
        // The cheer is asked for at x = -5 or 5, only half a unit from the limits below, so a text
        // wider than one unit has to be moved inwards.
        BubblePopupTextEffect::GetPopupTextTween({{i < 6 ? -5.0f : 5.0f, 5, 0}, 16}, 0)->Start();
        game.Play(0.3f);
        const auto* effect = game.board.Object().GetComponentInChildren<BubblePopupTextEffect>();
        ASSERT_TRUE(effect);
        const auto* text = effect->Object().GetComponentInChildren<WorldText>();
        EXPECT_GE(text->WorldBounds().x, -5.5f) << text->Text();
        EXPECT_LE(text->WorldBounds().Max().x, 5.5f) << text->Text();
        // The old cheer must be gone before the next round, which would otherwise find and measure
        // the wrong one.
        game.Play(1.5f);
        EXPECT_TRUE(ShownTexts().empty());
    }
}

TEST(Cheers, ComeForThePopsAndForTheDropsOfAShot)
{
    // Pops and drops are counted apart, and the shot counts as a pop. Six pops and two drops make
    // eight together but earn no cheer, while nine pops and ten drops pass the limit twice.
    const struct {
        const char* why;
        const char* board;
        std::size_t cheers;
    } examples[] = {
        {"eight pop", "G . R R R R R R R . G", 1},
        {"six pop and two fall", "G . . . R R R . . . G\n . . . Y R R Y . . .", 0},
        {"nine pop and ten fall", R"(
            G . R R R R R R R R .
             . . Y B . . Y B Y .
            . . Y B . . . Y B Y .)",
         2},
    };
    for (const auto& [why, board, cheers] : examples) {
        BoardFixture game;
        game.Show(board);
        game.Fire(std::make_shared<BulletBubbleBasic>(0));
        // Kept by address, an effect counts once however many frames it is on the screen.
        std::set<const BubblePopupTextEffect*> shown;
        for (int frame = 0; frame < 200; ++frame) {
            game.Play(1.0f / 60);
            for (const auto* cheer : game.board.Object().GetComponentsInChildren<BubblePopupTextEffect>())
                shown.insert(cheer);
        }
        EXPECT_EQ(shown.size(), cheers) << why;
    }
}

TEST(ScoreTexts, ShareAMaterialForEachColor)
{
    BoardFixture game;
    game.Show("R R G * D");
    const BubbleDefinitions& definitions = game.session().GetBubbleDefinitions();
    const auto material = [&](int col) {
        return definitions.GetMaterialForScoreText(*game.ViewAt(0, col).BubbleModel());
    };
    // Compares the material objects themselves: two reds share one, and are not just given equal
    // copies.
    EXPECT_EQ(material(0), material(1));
    EXPECT_NE(material(0), material(2));
    EXPECT_NE(material(3), material(4));
    EXPECT_NE(material(0)->GetColor("_OverlayColor"), material(2)->GetColor("_OverlayColor"));
}

// Shots.

class ShotView : public BoardFixture
{
public:
    // The base class is built first, so the session is ready here. The trail is looked up in the
    // view and has to stay declared after it.
    BulletBubbleView& view = *session().GetBubbleDefinitions().bulletPrefab->Instantiate<BulletBubbleView>();
    TrailRenderer& trail =
        *view.Object().GetComponentInChildren<TrailRenderer>(SceneObject::Inactive::Include);
    ShotView() { Show("R G B Y"); }
};

TEST(ShotView, LooksLikeItsShot)
{
    ShotView shot;
    // A copy taken before the first shot is set, as a basic shot overwrites the gradient. The
    // laser must bring it back rather than keep the red of the shot before.
    const Gradient designed = shot.trail.gradient;
    shot.view.Initialize(std::make_shared<BulletBubbleBasic>(0));
    EXPECT_EQ(Seen(shot.view.Object()), "bubble_red");
    EXPECT_NE(shot.trail.gradient, designed) << "the trail takes the shot's colour";
    shot.view.Initialize(std::make_shared<BulletBubbleLaser>());
    EXPECT_EQ(Seen(shot.view.Object()), "shot_laser");
    EXPECT_EQ(shot.trail.gradient, designed);
}

TEST(ShotView, FlashesOnceAndRests)
{
    ShotView shot;
    shot.view.Initialize(std::make_shared<BulletBubbleLaser>());
    shot.view.GetPowerUpFlashTweener(1.3f, 0.4f, 0)->Start();
    shot.Play(0.2f);
    // The flash is a second sprite of the same shot on top of the first. At 0.2 s it is halfway
    // through its 0.4 s, and at 0.7 s it is over.
    EXPECT_EQ(Seen(shot.view.Object()), "shot_laser, shot_laser");
    shot.Play(0.5f);
    EXPECT_EQ(Seen(shot.view.Object()), "shot_laser");
}

TEST(ShotView, OnlyLeavesAShortTrailWhenItHasLanded)
{
    ShotView shot;
    shot.view.Initialize(std::make_shared<BulletBubbleBasic>(0));
    shot.view.OnBulletLaunched();
    shot.Play(0.1f);
    EXPECT_TRUE(shot.trail.IsActive());
    shot.view.OnBulletLanded();
    shot.Play(0.2f);
    // The shot itself disappears on landing, but its trail remains with a shorter time and so runs
    // out instead of being cut off.
    EXPECT_EQ(Seen(shot.view.Object()), "");
    EXPECT_NEAR(shot.trail.time, 0.14f, 1e-4f);
}

TEST(ShotView, HasAnAuraOfItsOwnAsACopy)
{
    ShotView shot;
    shot.view.Initialize(std::make_shared<BulletBubbleRadius>());
    shot.view.SetChargedState(true);
    shot.view.GetTransform().SetPosition({1, 2, 0});
    // The clone gets another parent but keeps its place in the world as well as its charged state.
    BulletBubbleView& copy = *shot.view.InstantiateClone(SceneObject::Create("Elsewhere"));
    EXPECT_EQ(copy.GetTransform().Position(), Vector3(1, 2, 0));
    const auto sparkles = [](const BulletBubbleView& view) {
        return view.Object().GetComponentInChildren<ParticleSystem>()->IsPlaying();
    };
    EXPECT_TRUE(sparkles(copy)) << "as charged as the first one";
    // Each view plays its own particles, so discharging the first must leave the copy sparkling.
    shot.view.SetChargedState(false);
    EXPECT_TRUE(sparkles(copy));
    EXPECT_FALSE(sparkles(shot.view));
}

TEST(ShotView, SparklesFromBeingChargedUntilItIsFired)
{
    ShotView shot;
    shot.view.Initialize(std::make_shared<BulletBubbleRadius>());
    const ParticleSystem& sparks = *shot.view.Object().GetComponentInChildren<ParticleSystem>();
    // Particles can start by themselves when their object is switched on. Hiding and showing the
    // shot, then waiting a second, brings out any that do so without a charge.
    const auto hideAndShow = [&shot] {
        shot.view.Object().SetActive(false);
        shot.view.Object().SetActive(true);
        shot.Play(1);
    };
    hideAndShow();
    EXPECT_EQ(sparks.LiveCount(), 0);
    shot.view.SetChargedState(true);
    hideAndShow();
    EXPECT_GT(sparks.LiveCount(), 0);

    // Launching stops new sparks but doesn't clear the live ones, so the count is still above zero
    // now and reaches zero a second later.
    shot.view.OnBulletLaunched();
    EXPECT_GT(sparks.LiveCount(), 0) << "the last sparks burn out";
    shot.Play(1);
    EXPECT_EQ(sparks.LiveCount(), 0);
}

TEST(ShaderParameters, DifferFromCopyToCopy)
{
    AssetFolder assets;
    // The material starts at 5, outside the random range from 1 to 2, so a speed within the range
    // shows that the component has set it.
    assets.Write("templates/Gem.json", R"({
        "SpriteRenderer": { "material": { "type": "Material", "_GleamSpeed": 5 } },
        "BubbleShaderParameterRandomizer": { "targetRenderer": ".", "shaderParameterName": "_GleamSpeed", "randomRange": [1, 2] }
    })");
    const auto gem = AssetLibrary::Shared().Load<Template>("Gem");
    World world;
    std::set<float> speeds;
    for (int i = 0; i < 5; ++i) {
        const auto* renderer = gem->Instantiate<SpriteRenderer>();
        world.Step(0.1f);
        const float speed = renderer->material->GetFloat("_GleamSpeed");
        EXPECT_GE(speed, 1);
        EXPECT_LE(speed, 2);
        speeds.insert(speed);
    }
    EXPECT_EQ(speeds.size(), 5u);
}

} // namespace
} // namespace vorpex
