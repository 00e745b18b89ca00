// What has ended leaves nothing behind, and nothing sounds or is reported without a cause.
#include "core/app/KESAppManager.h"
#include "core/audio/KESAudioManager.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioSource.h"
#include "support/LoggedEvents.h"
#include "support/MapStage.h"

#include <gmock/gmock.h>

#include <set>

namespace vorpex
{
namespace
{

using MapGame = MapStage<Stage>;

// The warning is started twice on purpose. The first has twelve seconds to run out in the level,
// and the second is still fresh when the level is abandoned, so it has to be cleared away with the
// level.
TEST(MapAtRest, TheFrameRateIsLowInALevelWithFewShotsAndOnTheMapAfterIt)
{
    const auto isAtTopRate = [] { return KESAppManager::instance->frameRateLimiter().IsAtTopRate(); };
    MapGame game(8);
    game.Enter(8);
    // The argument is a difference, not a total: with 8 shots in hand it is 3 - 8 = -5, which
    // leaves 3.
    game.session().ContinueGameWithMoreBullets(3 - game.session().CurrentNumOfBullets());
    game.Frames(30);
    game.ui().StartMovesLeftWarningSequence();
    game.Seconds(12);
    EXPECT_FALSE(isAtTopRate());
    game.ui().StartMovesLeftWarningSequence();
    game.session().AbandonGame();
    game.Until([] { return !MapGame::screens().IsAnimatingScreenTransition(); });
    EXPECT_FALSE(FindShown(game.ui().BackgroundCanvas()->Object(), "MovesLeftWarning"));
    game.Seconds(30);
    EXPECT_FALSE(isAtTopRate());
}

// Two sources that play the same clip count as one entry, so the set tells which sounds are on,
// not how often.
std::set<const AudioClip*> SoundsPlaying()
{
    std::set<const AudioClip*> clips;
    for (const AudioSource* source :
         KESAudioManager::instance->Object().GetComponentsInChildren<AudioSource>())
        if (source->IsPlaying())
            clips.insert(source->Clip().get());
    return clips;
}

TEST(MapAtRest, ScrollingByALockedLevelIsSilent)
{
    MapGame game(12);
    game.Seconds(2);
    // Taken after the map has settled, so what already plays there, such as music, doesn't count
    // as a sound of the drag.
    const auto before = SoundsPlaying();
    game.Drag(game.PlaceOf(13), game.PlaceOf(13) + Vector2{0, 200});
    game.Frames();
    EXPECT_EQ(SoundsPlaying(), before);
}

TEST(MapAtRest, AMapThatIsOnlyJumpedToWasNotScrolled)
{
    MapGame game(1);
    // Listening starts once the map is up, so only the jumps below can put a name on the list.
    LoggedEvents events;
    for (int level = 1; level < 60; ++level)
        game.map().SetSagaMapToLevel(level);
    EXPECT_THAT(events.Names(), testing::IsEmpty());
}

TEST(MapAtRest, MusicThatIsSwitchedOnAgainIsThatOfTheScreen)
{
    MapStage<Stage> game(3);
    BubbleUserSettings& settings = BubbleUserSettings::instance();
    BubbleMusicManager& music = *BubbleMusicManager::gameInstance();
    // A playing clip longer than 20 counts as the song, which leaves out short effects. The name
    // stays empty when there is none.
    const auto song = [&] {
        std::string name;
        for (const AudioSource* source : music.Object().GetComponentsInChildren<AudioSource>())
            if (source->IsPlaying() && source->Clip()->Length() > 20)
                name = source->Clip()->AssetName();
        return name;
    };
    game.Enter(3);
    game.Frames(60);
    const std::string ofLevel = song();
    const auto switchMusic = [&](bool isOn) { // as the settings menu does
        game.ui().ShowSettingsMenu();
        game.Frames(60);
        settings.SetIsMusicEnabled(isOn);
        game.ui().DismissSettingsMenu();
        game.Frames(60);
    };
    switchMusic(false);
    game.session().AbandonGame();
    // Both conditions are needed, because the map can be the current screen while the transition
    // to it is still running.
    game.Until(
        [&] { return game.screens().IsSagaMapCurrent() && !game.screens().IsAnimatingScreenTransition(); });
    game.Frames(60);
    switchMusic(true);
    // Without this check silence would pass as well, since an empty name also differs from the
    // level's song.
    EXPECT_FALSE(song().empty());
    EXPECT_NE(song(), ofLevel) << "the level's song plays on the map";
    // The settings are shared by the whole process, so they go back to their defaults for the
    // tests that follow.
    settings = BubbleUserSettings();
}

} // namespace
} // namespace vorpex
