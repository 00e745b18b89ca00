/*
 * Plays the two ways a level is introduced: the instruction popup that explains a piece, and the
 * banner that crosses the board before play starts. Each test builds its own game, brings up its
 * popup through the UI manager or the banner through its tween, lets frames pass and then reads
 * the scene. The tests that loop over popup types dismiss all views at the end of a pass, since
 * the lookups by name search whatever popup is on top.
 */
#include "core/tween/KESTweenSequencer.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/popups/LevelPopupGame.h"
#include "game/popups/intros/BubbleInstructionPopupController.h"
#include "game/popups/intros/BubbleLevelIntroPopupBox.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScreenPoints.h"
#include "support/DrawnWorld.h"
#include "support/FilmStrip.h"
#include "support/Languages.h"
#include "support/LoggedEvents.h"
#include "support/PopupFaults.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(InstructionPopup, HoldsUpANewLevelButNotItsReplay)
{
    // The first deal of this level in a fresh game has to stop for the popup, the second has to
    // pass it by.
    constexpr int LEVEL_WITH_IRON = 8;
    LevelPopupGame<> game(0);
    game.session().DealGame(LEVEL_WITH_IRON);
    const Ref popup = game.UntilShown<BubbleInstructionPopupController>();
    EXPECT_FALSE(game.session().AllIntroPopupsComplete());

    // The log starts only now that the popup is up, because the check below demands exactly one
    // event.
    LoggedEvents events;
    game.TapOn("Continue");
    // A second dismissal straight after the tap must add nothing to that one event.
    popup->Dismiss();
    EXPECT_THAT(events.Take(), testing::ElementsAre("PopupClicked: Instruction Popup: Iron, Play"));
    EXPECT_TRUE(game.session().AllIntroPopupsComplete());
    game.UntilPlayable();
    // The tap that closed the popup must not also count as a shot.
    EXPECT_EQ(game.session().TotalNumShotsUsed(), 0);

    game.session().DealGame(LEVEL_WITH_IRON);
    // Waits for whichever comes first, so that a popup shown by mistake ends the wait at once and
    // fails the next check.
    game.Until([&game] { return game.session().AllIntroPopupsComplete() || game.ui().IsViewDisplayed(); });
    EXPECT_FALSE(game.ui().IsViewDisplayed());
    EXPECT_TRUE(game.session().AllIntroPopupsComplete());
}

TEST(InstructionPopup, ItsBubblesCarrySymbolsForThoseWhoWantThem)
{
    LevelPopupGame<> game(0);
    for (const bool wantsSymbols : {false, true}) {
        BubbleUserSettings::instance().SetAreBubbleSymbolsEnabled(wantsSymbols);
        ASSERT_TRUE(game.ui().ShowInstructionPopup(InstructionPopupType::PaintBomb, {}));
        game.Frames(4, 0.1f);
        const auto bubbles = game.Part("Bubbles").GetComponentsInChildren<Image>();
        // Without this the loop below would pass on a popup that has no bubbles at all.
        ASSERT_FALSE(bubbles.empty());
        // The comparison works both ways: with the setting off no sprite may come from the symbol
        // icons, with it on every one must.
        for (const Image* bubble : bubbles)
            EXPECT_EQ(bubble->GetSprite()->AssetPath().starts_with("icons/bubble_"), wantsSymbols);
        game.ui().DismissAllViewsImmediately();
    }
}

TEST(InstructionPopup, ExplainsAndIllustratesEveryType)
{
    LevelPopupGame<WatchableScene> game(0, "instructions", Screen::Facts{.width = 360, .height = 720});
    // Texts that fit in the longest language leave the least room for faults of size, so the
    // layout is judged in that one.
    const ChosenLanguage longest(KESLocalization::DEBUG_LONGEST_CODE);
    FilmStrip pictures(6);
    // Counts from 1 to the last enumerator named here. A type added after it is covered only once
    // this bound moves.
    for (int number = 1; number <= static_cast<int>(InstructionPopupType::BoosterPopulateFireFlies);
         ++number) {
        const auto type = static_cast<InstructionPopupType>(number);
        SCOPED_TRACE(NameOf(type));
        ASSERT_TRUE(game.ui().ShowInstructionPopup(type, {}));
        game.Frames(4, 0.1f);
        RenderDevice::BeginFrame();
        Camera::RenderAll();
        // The strip keeps 440 of the 720 rows, which cuts 140 off at the top and at the bottom.
        pictures.Add(RenderDevice::CaptureFrame(), {0, 140, 360, 440});

        EXPECT_THAT(FindPopupFaults(game.Part("Panel")), testing::IsEmpty());
        // At least one character and no opening brace, so an empty text or an unfilled placeholder
        // such as {0} fails.
        EXPECT_THAT(game.TextOf("Body"), testing::MatchesRegex("[^{]+"));
        EXPECT_GT(game.Part("Bubbles").ChildCount(), 0);
        const PixelImage piece = game.Part("Picture").GetComponent<RawImage>()->texture->ReadPixels();
        // Something must be drawn in the middle of the picture; a texture that stayed clear has
        // alpha 0 there.
        EXPECT_GT(piece.At(piece.width / 2, piece.height / 2).a, 0);
        game.ui().DismissAllViewsImmediately();
    }
    DrawnWorld::Keep(pictures.Join(), "instructions");
}

TEST(InstructionPopup, PlaysTheEffectOfANewPieceOnceAndIsThenAsBefore)
{
    LevelPopupGame<> game(0);
    // Writes down sprite and position of each bubble that can be seen, so that two moments compare
    // as strings. Bubbles with alpha 0 are left out, as an effect may hide them instead of
    // removing them.
    const auto picture = [&game] {
        std::string bubbles;
        for (const Image* bubble : game.Part("Scene").GetComponentsInChildren<Image>())
            if (bubble->color.a > 0)
                bubbles += Format("{0} {1} {2}\n", bubble->GetSprite()->AssetPath(),
                                  bubble->GetRectTransform().AnchoredPosition().x,
                                  bubble->GetRectTransform().AnchoredPosition().y);
        return bubbles;
    };
    for (int number = 1; number <= static_cast<int>(InstructionPopupType::PowerUpFireball); ++number) {
        const auto type = static_cast<InstructionPopupType>(number);
        SCOPED_TRACE(NameOf(type));
        ASSERT_TRUE(game.ui().ShowInstructionPopup(type, {}));
        // The samples fall at about 0.5, 2.1, 5.1 and 8.1 seconds: before the effect, during it,
        // and twice after it.
        game.Seconds(0.5f);
        const std::string before = picture();
        game.Seconds(1.6f);
        EXPECT_NE(picture(), before);
        // The second wait catches an effect that starts over.
        for (const float seconds : {3.0f, 3.0f}) {
            game.Seconds(seconds);
            EXPECT_EQ(picture(), before);
        }
        game.ui().DismissAllViewsImmediately();
    }
}

TEST(LevelIntroBox, PassesBetweenShooterAndBubblesAndStartsTheMusic)
{
    LevelPopupGame<WatchableScene> game(1, "level intro", Screen::Facts{.width = 360, .height = 720});
    game.Frames(120); // the first level's own has passed
    BubbleLevelIntroPopupBox& box = *game.ui().LevelIntroPopupBox();
    const SceneObject& banner = *box.Object().FindChild("Band/Place/Banner");
    // Silence first, so that music heard at the end can only have been started by the run of the
    // banner.
    BubbleMusicManager::gameInstance()->PauseMusic(false);

    box.GetPopupTween(0)->Start();
    game.Do("rests", [] {}, 0.5f);
    ASSERT_TRUE(banner.IsActiveInScene());
    const Rect pixels = ScreenRectOf(*banner.GetRectTransform(), *game.ui().GetUiCamera());
    // Heights grow upwards here: the lower edge of the banner has to clear the shooter, and its
    // upper edge the lowest row of bubbles.
    const int lowestRow = game.session().ActiveBoardModel()->bubbleGrid.GetLowestRow();
    EXPECT_GT(pixels.y, game.OnScreen(BubbleBoardView::GetVorpexOrigin()).y);
    EXPECT_LT(pixels.Max().y,
              game.OnScreen(BubbleBoardView::GetWorldPositionForGridCoordinates({lowestRow, 0})).y);
    EXPECT_FALSE(BubbleMusicManager::gameInstance()->isPlaying());
    game.Frames(70);
    EXPECT_FALSE(banner.IsActiveInScene());
    EXPECT_TRUE(BubbleMusicManager::gameInstance()->isPlaying());

    // The second run is cancelled after 20 frames, while the banner would still be under way, and
    // two frames later it must be gone.
    const auto transition = std::make_shared<KESTweenSequencer>();
    transition->AddTweener(box.GetPopupTween(0));
    transition->StartSequence();
    game.Frames(20);
    transition->CancelSequence();
    game.Frames(2);
    EXPECT_FALSE(banner.IsActiveInScene()) << "it goes with a transition that is skipped";
}

} // namespace
} // namespace vorpex
