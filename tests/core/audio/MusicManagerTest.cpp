/*
 * Drives the music manager frame by frame and checks its state together with what the mixer puts
 * out. Start writes a template with the wanted settings and creates the manager from it; Run then
 * moves timers, tweens, manager and mixer and returns one sample for each frame. The songs are
 * constant tones of different loudness, so a level tells which song is heard and how far a fade
 * has come.
 */
#include "core/audio/KESMusicManager.h"

#include "core/time/KESTimerManager.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Log.h"
#include "platform/scene/Template.h"
#include "support/AssetFolder.h"
#include "support/Tweens.h"
#include "support/Wav.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

using enum KESMusicManager::MusicState;
// A power of two, so sums of frames are exact, and 48'000 / 32 gives a whole number of 1'500
// samples.
constexpr float FRAME = 1 / 32.0f;

/// Opens what designers set in the editor.
class TestMusicManager : public KESMusicManager
{
public:
    using KESMusicManager::ActiveSource;
    using KESMusicManager::currentSong;
};

struct MusicManager : testing::Test {
    MusicManager()
    {
        // Each song is as loud as it is named, and 4 s long.
        for (const int song : {1, 2, 3})
            files.Write("sounds/" + std::to_string(song) + ".wav",
                        Wav(4 * 48'000, [song](int) { return 0.1f * float(song); }));
        files.Write("data/songs.json", R"({"type": "KESStandardMusicProviderSO", "songs": ["1", "2", "3"]})");
    }

    // The settings are pasted into the JSON after the provider, so they must be empty or begin
    // with a comma, as in `, "loop": false`. The song list has to be written before this call.
    void Start(const std::string& settings)
    {
        files.Write("templates/Music.json",
                    R"({"TestMusicManager": {"musicProvider": "songs")" + settings + "}}");
        music = AssetLibrary::Shared().Load<Template>("Music")->Instantiate<TestMusicManager>();
        ASSERT_TRUE(music);
        // Nothing else updates the manager here, so its first update is called by hand before any
        // music is asked for.
        music->DoFirstUpdate();
    }
    /// What is heard on the way, once a frame.
    std::vector<float> Run(float seconds)
    {
        std::vector<float> heard;
        std::vector<StereoSample> samples(static_cast<std::size_t>(48'000 * FRAME));
        for (float time = 0; time < seconds; time += FRAME) {
            // The order matters: timers and tweens set the volumes, the manager reacts to them,
            // and the mixer renders last so that the sample belongs to this frame.
            timers.DoUpdate({FRAME, FRAME});
            tweens.Update(FRAME);
            music->DoUpdate({FRAME, FRAME});
            AudioMixer::Render(samples);
            heard.push_back(samples.back().left);
        }
        return heard;
    }

    AssetFolder files;
    TweenWorld tweens;
    KESTimerManager& timers = SceneObject::Create("Timers").AddComponent<KESTimerManager>();
    TestMusicManager* music = nullptr;
};
// The template written by Start names this type, so it must be known as a component.
VORPEX_COMPONENT(TestMusicManager);

TEST_F(MusicManager, FadesInOutAndGoesOnWhereItPaused)
{
    Start("");
    music->PlayMusic();
    EXPECT_EQ(music->currentState(), FadingIn);
    const auto rising = Run(0.5f);
    // The fifth frame ends after about 0.16 s, when a fade of roughly half a second hasn't yet
    // reached half of the song's level of 0.1.
    EXPECT_LT(rising[4], 0.05f);
    Run(2 * FRAME);
    EXPECT_EQ(music->currentState(), Playing);
    EXPECT_NEAR(Run(FRAME).back(), 0.1f, 0.001f);

    music->PauseMusic();
    Run(0.25f);
    EXPECT_EQ(music->currentState(), FadingOut);
    // Playing again during the fade-out must go on from this volume. Starting at 0 or at full
    // loudness would be heard as a jump.
    const float reached = music->ActiveSource().Volume();
    music->PlayMusic(); // in the middle of the fade
    EXPECT_NEAR(music->ActiveSource().Volume(), reached, 0.01f);
    Run(0.6f);
    music->PauseMusic();
    Run(0.6f);
    EXPECT_EQ(music->currentState(), Paused);
    const float position = music->ActiveSource().Time();
    // A second in the pause gives silence and must not move the position, which the next call
    // takes up again.
    EXPECT_EQ(Run(1).back(), 0);
    music->PlayMusic(false);
    EXPECT_NEAR(music->ActiveSource().Time(), position, 0.05f);
    // A call while the music plays leaves it alone, even with the second argument set: the song
    // stays beyond its first second.
    music->PlayMusic(false, true); // plays already
    EXPECT_GT(music->ActiveSource().Time(), 1);
}

// `first` brings the manager into a state and `second` is the operation under test. `atOnce` is
// checked before any frame has run, `later` after 2.2 s, which is enough for the fades and for the
// preview of 1 s to end. A preview goes back to the state it interrupted, unless playing takes
// over.
TEST_F(MusicManager, EachOperationLeadsToItsState)
{
    const auto nothing = [](KESMusicManager&) {};
    const auto play = [](KESMusicManager& m) { m.PlayMusic(false); };
    const auto fadeIn = [](KESMusicManager& m) { m.PlayMusic(); };
    const auto pause = [](KESMusicManager& m) { m.PauseMusic(false); };
    const auto fadeToPause = [](KESMusicManager& m) { m.PauseMusic(); };
    const auto stop = [](KESMusicManager& m) { m.StopMusic(false); };
    const auto fadeToStop = [](KESMusicManager& m) { m.StopMusic(); };
    const auto preview = [](KESMusicManager& m) { m.PreviewMusic(1); };
    using Operation = std::function<void(KESMusicManager&)>;
    const struct {
        const char* why;
        Operation first, second;
        KESMusicManager::MusicState atOnce, later;
    } examples[] = {
        {"nothing to pause", nothing, fadeToPause, Stopped, Stopped},
        {"pause", play, pause, Paused, Paused},
        {"pause with a fade", play, fadeToPause, FadingOut, Paused},
        {"stop", play, stop, Stopped, Stopped},
        {"stop with a fade", play, fadeToStop, FadingOut, Stopped},
        {"a pause during a fade-in ends the fade", fadeIn, pause, Paused, Paused},
        {"so does a stop", fadeIn, stop, Stopped, Stopped},
        {"stop what pauses", [&](auto& m) { play(m), fadeToPause(m); }, stop, Stopped, Stopped},
        {"pause what pauses", [&](auto& m) { play(m), fadeToPause(m); }, pause, Paused, Paused},
        {"stop what is paused", [&](auto& m) { play(m), pause(m); }, fadeToStop, Stopped, Stopped},
        {"a preview of stopped music", nothing, preview, Previewing, Stopped},
        {"a preview of paused music", [&](auto& m) { play(m), pause(m); }, preview, Previewing, Paused},
        {"playing takes over from a preview", preview, fadeIn, FadingIn, Playing},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Start("");
        example.first(*music);
        example.second(*music);
        EXPECT_EQ(music->currentState(), example.atOnce);
        Run(2.2f);
        EXPECT_EQ(music->currentState(), example.later);
        // A state alone could mislead, so the source is asked too: it must be silent in the
        // stopped and paused rows.
        EXPECT_EQ(music->ActiveSource().IsPlaying(), example.later == Playing);
        // The old manager has to go before the next row starts its own. The step of zero seconds
        // lets the world handle this without time passing.
        music->Object().Destroy();
        tweens.world.Step(0);
    }
}

TEST_F(MusicManager, SongsFollowEachOtherWithoutAGap)
{
    Start("");
    music->PlayMusic(false);
    // Here each sample is kept, not one for each frame as in Run, because a gap could be far
    // shorter than a frame.
    std::vector<StereoSample> samples(static_cast<std::size_t>(48'000 * FRAME));
    std::vector<float> heard;
    for (float time = 0; time < 9; time += FRAME) {
        timers.DoUpdate({FRAME, FRAME});
        music->DoUpdate({FRAME, FRAME});
        AudioMixer::Render(samples);
        for (const StereoSample sample : samples)
            heard.push_back(sample.left);
    }
    // The change lies between two samples; a few more for the curve through them.
    const auto change = static_cast<std::size_t>(4 * 48'000);
    EXPECT_NEAR(heard[change - 4], 0.1f, 0.001f);
    EXPECT_NEAR(heard[change + 6], 0.2f, 0.001f);
    // A gap would pull the minimum towards 0, while the quietest song lies at 0.1. The first ten
    // samples are left out.
    EXPECT_NEAR(*std::min_element(heard.begin() + 10, heard.end()), 0.1f, 0.002f);
}

TEST_F(MusicManager, GoesOnAfterASongThatEndedDuringAFade)
{
    Start("");
    music->PlayMusic(false);
    // About 0.4 s of the song are left, less than the fade-in lasts. The song ends during the
    // fade, and the second one must still follow at its full level of 0.2.
    Run(3.6f);
    music->PauseMusic(false);
    music->PlayMusic();
    Run(0.75f);
    EXPECT_NEAR(Run(FRAME).back(), 0.2f, 0.001f);
}

TEST_F(MusicManager, CrossFadesOverTheEndOfASong)
{
    Start(R"(, "crossFadeTime": 1)");
    music->PlayMusic(false);
    Run(2.5f);
    const auto first = music->currentSong;
    Run(0.5f); // the change is prepared, and starts a second before the end
    // currentSong already names the next song while the old one is still heard at its full level:
    // the change is made at about 3 s of 4.
    EXPECT_NE(music->currentSong, first);
    EXPECT_NEAR(Run(FRAME).back(), 0.1f, 0.01f);
    Run(0.5f);
    // Half a second into the fade each song has half its loudness: 0.05 + 0.1 = 0.15.
    EXPECT_NEAR(Run(FRAME).back(), 0.15f, 0.02f) << "half of each";
    Run(0.6f);
    EXPECT_NEAR(Run(FRAME).back(), 0.2f, 0.001f);
}

TEST_F(MusicManager, StopsAfterTheLastSongUnlessItLoops)
{
    Start(R"(, "loop": false)");
    music->PlayMusic(false);
    // Three songs of 4 s last 12 s, so the music still plays at 11.5 s and has stopped at 12.5 s.
    Run(11.5f);
    EXPECT_EQ(music->currentState(), Playing);
    Run(1);
    EXPECT_EQ(music->currentState(), Stopped);
    music->PlayMusic(false);
    EXPECT_NEAR(Run(0.25f).back(), 0.1f, 0.001f) << "begins again";
}

TEST_F(MusicManager, HasNothingToPlayWithoutSongs)
{
    // Replaces the list of the fixture before Start, which creates the manager that uses it.
    files.Write("data/songs.json", R"({"type": "KESStandardMusicProviderSO"})");
    Start("");
    music->PlayMusic();
    EXPECT_EQ(music->currentState(), Stopped);
    // Capturing starts here, so the check concerns the preview alone: having no songs is no reason
    // for a message.
    LogCapture log;
    music->PreviewMusic();
    EXPECT_EQ(log.Text(), "");
}

} // namespace
} // namespace vorpex
