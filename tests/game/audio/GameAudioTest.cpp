/*
 * Drives the audio object of the game without a frame loop and judges it by its sources: which of
 * them play, which clip they hold and where in it they are. The fixture instantiates "game/Audio",
 * takes both managers from it and moves time by hand. Tests call a manager or one of its hooks,
 * let time pass where a fade or timer needs it, then read the sources through Playing() or Song().
 * The user settings are one shared object, so each test begins by switching sound and music on and
 * ends by putting the defaults back. The test of the seam goes further down and renders real
 * samples from the mixer.
 */
#include "core/time/KESTimerManager.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/audio/BubbleAudioManager.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/audio/AudioMixer.h"
#include "platform/scene/Template.h"
#include "support/Tweens.h"

#include <gtest/gtest.h>

#include <set>

namespace vorpex
{
namespace
{

// Members are built in the order of their declaration: audio has to stand before sounds and music,
// which refer to components of it.
struct GameAudio : testing::Test {
    TweenWorld tweens;
    KESTimerManager& timers = SceneObject::Create("Timers").AddComponent<KESTimerManager>();
    BubbleUserSettings& settings = BubbleUserSettings::instance();
    SceneObject& audio = AssetLibrary::Shared().Load<Template>("game/Audio")->Instantiate();
    BubbleAudioManager& sounds = *audio.GetComponent<BubbleAudioManager>();
    BubbleMusicManager& music = *audio.GetComponent<BubbleMusicManager>();

    GameAudio()
    {
        settings.areSoundsEnabled = true;
        settings.isMusicEnabled = true;
        sounds.DoFirstUpdate();
    }
    // The settings outlive the test, so a switch left off here would silence the next one.
    ~GameAudio() override { settings = BubbleUserSettings(); }

    // Moves tweens, timers and sound effects in steps of 0.05 s, so Pass(1) is about twenty steps.
    // The music manager isn't updated here; a test that needs that calls music.DoUpdate itself.
    void Pass(float seconds)
    {
        for (float time = 0; time < seconds; time += 0.05f) {
            tweens.Update(0.05f);
            timers.DoUpdate({0.05f, 0.05f});
            sounds.DoUpdate({0.05f, 0.05f});
        }
    }
    /// Those that are heard, by the length of their clips.
    std::vector<const AudioSource*> Playing() const
    {
        std::vector<const AudioSource*> playing;
        for (const AudioSource* source : audio.GetComponentsInChildren<AudioSource>())
            if (source->IsPlaying())
                playing.push_back(source);
        return playing;
    }
    // Null stands for silence. It takes the first source that plays, whatever that is, so it means
    // the song only while no sound effect is heard.
    std::shared_ptr<AudioClip> Song() const { return Playing().empty() ? nullptr : Playing()[0]->Clip(); }
};

TEST_F(GameAudio, PlaysAUniqueSoundOnceAtATime)
{
    DOVAudioHook& cage = sounds.audioHooks().booleanOpenSound;
    sounds.PlayUniqueAudioHook(cage);
    sounds.PlayUniqueAudioHook(cage);
    EXPECT_EQ(Playing().size(), 1u);

    sounds.StopAllAudio();
    settings.areSoundsEnabled = false;
    // This refused request must leave no mark on the hook, or the request after the setting is
    // back on would count as a repeat and stay silent.
    sounds.PlayUniqueAudioHook(cage);
    EXPECT_EQ(Playing().size(), 0u);
    settings.areSoundsEnabled = true;
    sounds.PlayUniqueAudioHook(cage);
    EXPECT_EQ(Playing().size(), 1u) << "a sound that wasn't heard blocks nothing";
}

TEST_F(GameAudio, TheChordsOfTheResultsEndWithThem)
{
    for (const bool isChallengeLevel : {false, true}) {
        sounds.audioHooks().PlayResultsScreenAppearSound(isChallengeLevel);
        Pass(1);
        const std::shared_ptr<AudioClip> chords = Playing().at(0)->Clip();
        sounds.audioHooks().PlayResultsScreenDismissSound(isChallengeLevel);
        // Exactly one source means that the dismissal stopped the chords as well as starting its
        // own clip.
        ASSERT_EQ(Playing().size(), 1u);
        EXPECT_NE(Playing()[0]->Clip(), chords);
        sounds.StopAllAudio();
    }
}

TEST_F(GameAudio, PopsClimbFromShotToShot)
{
    const auto nextPop = [this] {
        // Stopping the pop before leaves the new one as the only source, so at(0) is surely it.
        sounds.StopAllAudio();
        sounds.audioHooks().PlayPopSound(nullptr);
        return Playing().at(0)->Clip()->AssetPath();
    };
    // The second round shows that a launch takes the climb back to chainPop1.
    for (int shot = 0; shot < 2; ++shot) {
        sounds.audioHooks().PlayBulletLaunchSound(BulletBubbleType::Basic);
        for (int pop = 1; pop <= 8; ++pop)
            EXPECT_EQ(nextPop(), "bubbles/chainPop" + std::to_string(pop));
        // Paths are compared as text, sign by sign: chainPop5 to chainPop9 pass, while chainPop10
        // would fail because '1' sorts before '4'.
        for (int pop = 9; pop < 40; ++pop)
            EXPECT_GT(nextPop(), "bubbles/chainPop4") << pop;
    }
}

TEST_F(GameAudio, ChangesTheSongWithTheScreen)
{
    music.PlaySagaMapBackgroundMusic();
    const auto map = Song();
    ASSERT_TRUE(map);
    music.PlayGameplayBackgroundMusic();
    const auto level = Song();
    ASSERT_TRUE(level);
    EXPECT_NE(level, map);
    const float start = Playing()[0]->Time();
    // The cast to a reference throws when the current provider is of another type, which fails the
    // test. If no hook holds the clip, starts stays empty and any_of is false.
    const auto& songs =
        dynamic_cast<BubbleMusicProviderRandomStart&>(*music.bubbleMusicProvider()->CurrentMusicProvider());
    std::vector<float> starts;
    for (const BubbleRandomStartAudioHook& song : songs.musicHooks)
        if (song.audioHook.clip() == level)
            starts = song.startTimes;
    EXPECT_TRUE(std::any_of(starts.begin(), starts.end(), [&](float time) {
        return std::abs(start - time) < 0.1f;
    })) << start;

    music.PauseMusic(false);
    EXPECT_FALSE(Song());
    music.PlayGameplayBackgroundMusic();
    EXPECT_EQ(Song(), level) << "the same song goes on";
    // No time was passed since the song began, so going on means being within 0.1 s of its first
    // position.
    EXPECT_NEAR(Playing()[0]->Time(), start, 0.1f);
}

TEST_F(GameAudio, BeginsSongsAtEachOfTheirStartsInTurn)
{
    const auto clip = AssetLibrary::Shared().Load<AudioClip>("music/garden");
    const float length = clip->Length();
    BubbleMusicProviderRandomStart songs;
    EXPECT_EQ(songs.GetNextStartTime(), 0) << "before the first song";
    BubbleRandomStartAudioHook song;
    song.audioHook = DOVAudioHook(clip);
    // The last start lies beyond the clip's end; the set expected below has length in its place,
    // so a start is cut to the clip's length.
    song.startTimes = {0, length / 2, 2 * length};
    songs.musicHooks.Add(song);
    EXPECT_EQ(songs.GetNextSong(), clip);
    // Three calls have to fill a set of three, so no start comes twice before the others had their
    // turn. Their order is left open.
    std::set<float> starts;
    for (int i = 0; i < 3; ++i)
        starts.insert(songs.GetNextStartTime());
    EXPECT_EQ(starts, (std::set{0.0f, length / 2, length}));
}

TEST_F(GameAudio, ASongFollowsItselfWithoutAClick)
{
    music.PlaySagaMapBackgroundMusic(); // the map has one song only
    Pass(5);                            // it has faded in
    for (AudioSource* source : audio.GetComponentsInChildren<AudioSource>())
        if (source->IsPlaying())
            source->SetTime(source->Clip()->Length() - 1);

    // Two seconds are rendered from one second before the end, which puts the seam at the index
    // FREQUENCY, in the middle.
    std::vector<StereoSample> heard(2 * AudioMixer::FREQUENCY);
    constexpr std::size_t FRAME = AudioMixer::FREQUENCY / 60;
    for (std::size_t start = 0; start < heard.size(); start += FRAME) {
        // The manager is updated before each frame is rendered, as it has to line up the next
        // round before the samples run out.
        music.DoUpdate({1 / 60.0f, 1 / 60.0f});
        AudioMixer::Render(std::span(heard).subspan(start, FRAME));
    }
    // A gap or a jump of a single sample would bend the wave by about its height.
    float bend = 0;
    float height = 0;
    for (std::size_t i = AudioMixer::FREQUENCY - 200; i < AudioMixer::FREQUENCY + 200; ++i) {
        // The second difference is 0 on a straight line: 0.98, 0.99, 1 gives 0. A gap of one
        // sample, 1, 0, 1, gives 2, twice the height.
        bend = std::max(bend, std::abs(heard[i - 1].left - 2 * heard[i].left + heard[i + 1].left));
        height = std::max(height, std::abs(heard[i].left));
    }
    EXPECT_LT(bend, height / 10);
    // One second was played after the seam, so a song that began again stands near 1.
    EXPECT_LT(Playing().at(0)->Time(), 1.1f) << "it has begun again";
}

TEST_F(GameAudio, FallsSilentWithTheMusicSetting)
{
    music.PlaySagaMapBackgroundMusic();
    settings.SetIsMusicEnabled(false);
    Pass(1);
    EXPECT_FALSE(Song());
    music.PlayGameplayBackgroundMusic();
    // While the setting is off, neither a new song nor a resume may be heard. Switching it on
    // isn't enough either: the next ResumeMusic brings the song.
    music.ResumeMusic();
    EXPECT_FALSE(Song());
    settings.SetIsMusicEnabled(true);
    EXPECT_FALSE(Song()) << "until the menu is left";
    music.ResumeMusic();
    EXPECT_TRUE(Song());
}

} // namespace
} // namespace vorpex
