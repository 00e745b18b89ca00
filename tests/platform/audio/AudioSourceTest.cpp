/*
 * Plays small generated sounds and examines the samples that the mixer renders. Most tests pull
 * the samples themselves with Hear, which also moves the mixer's clock, so starts, ends and fades
 * can be checked to within a few samples without waiting. Two tests at the end move the clock in
 * other ways, by frame updates and by an opened loudspeaker. The mixer is shared by all tests, so
 * the fixture first lets older sounds run out.
 */
#include "platform/audio/AudioSource.h"

#include "platform/audio/AudioMixer.h"
#include "platform/base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "support/AssetFolder.h"
#include "support/Wav.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <functional>
#include <thread>

namespace vorpex
{
namespace
{

constexpr int FREQUENCY = AudioMixer::FREQUENCY;
using Samples = std::vector<StereoSample>;

// A click is a jump between neighbouring samples, so the largest jump measures it. The left
// channel is enough for the sounds made here, and fewer than two samples give 0.
float LargestStep(const Samples& samples)
{
    float largest = 0;
    for (std::size_t i = 1; i < samples.size(); ++i)
        largest = std::max(largest, std::abs(samples[i].left - samples[i - 1].left));
    return largest;
}

struct AudioSources : testing::Test {
    AudioSources()
    {
        Hear(5 * FREQUENCY); // sounds of a world that ended before may still die away
        files.Write("sounds/steady.wav", Wav(1000, [](int) { return 0.5f; }));
        // The ramp's value tells the position: sample i is i / 9600, so 0.25 means sample 2400. It
        // rises from 0 to just below 0.5 over 4800 samples, which is 0.1 s.
        files.Write("sounds/ramp.wav", Wav(4800, [](int i) { return float(i) / 9600; }));
        // The factor is 2 * pi / 480, so a wave takes 480 samples and the 9600 samples hold
        // exactly 20 waves. The loop therefore has no jump of its own at its seam.
        files.Write("sounds/hum.wav",
                    Wav(9600, [](int i) { return 0.6f * std::sin(float(i) * 0.0130899694f); }));
        files.Write("sounds/broken.wav", "RIFF but no more");
    }
    AudioSource& Source(const char* clip)
    {
        auto& source = SceneObject::Create("Source").AddComponent<AudioSource>();
        source.SetClip(AssetLibrary::Shared().Load<AudioClip>(clip));
        return source;
    }
    static Samples Hear(int count)
    {
        Samples samples(static_cast<std::size_t>(count));
        AudioMixer::Render(samples);
        return samples;
    }

    // The world is declared after the files and so is destroyed before them.
    AssetFolder files;
    World world;
};

TEST_F(AudioSources, AScheduledSoundStartsOnTheSampleAndCountsAsPlayingBefore)
{
    AudioSource& first = Source("ramp");
    AudioSource& second = Source("ramp");
    const double start = AudioMixer::Time() + 0.1;
    first.PlayAt(start);
    // The second sound is due exactly when the first ends, so the two ramps must follow each other
    // without a gap or an overlap.
    second.PlayAt(start + first.Clip()->Length());
    EXPECT_TRUE(first.IsPlaying());
    EXPECT_EQ(first.SamplePosition(), 0);

    const Samples heard = Hear(FREQUENCY / 10 + 3 * 4800);
    // Counts from the scheduled start, which is FREQUENCY / 10 = 4800 samples into what was heard.
    // Thus value(-1) is the last silent sample, and value(5800) is sample 1000 of the second ramp,
    // about 0.104.
    const auto value = [&](int i) { return heard[static_cast<std::size_t>(4800 + i)].left; };
    EXPECT_EQ(value(-1), 0);
    for (const int i : {1000, 4700, 4800 + 1000, 4800 + 4700})
        EXPECT_NEAR(value(i), float(i % 4800) / 9600, 0.001f) << i;
    EXPECT_EQ(value(9610), 0);
    EXPECT_FALSE(first.IsPlaying());
    EXPECT_FALSE(second.IsPlaying());
}

TEST_F(AudioSources, AScheduledSoundKeepsItsStartWhenItsPositionIsSet)
{
    AudioSource& source = Source("ramp");
    source.PlayAt(AudioMixer::Time() + 0.1);
    source.SetSamplePosition(2400);
    // The position set beforehand neither starts the sound early nor advances during the wait.
    // After the start, 1000 samples lead from 2400 to about 3400, a value of 0.354.
    EXPECT_EQ(Hear(FREQUENCY / 10).back().left, 0);
    EXPECT_EQ(source.SamplePosition(), 2400);
    EXPECT_NEAR(Hear(1000).back().left, 3400.0f / 9600, 0.001f);
}

TEST_F(AudioSources, NothingClicks)
{
    AudioSource& source = Source("hum");
    source.SetLoop(true);
    source.Play();
    Hear(5000);
    // Measured once the start is long past. The wave's steepest step is about 0.6 * 0.0131 =
    // 0.0079, so the limit of three times that is about 0.024, far less than a hard cut near the
    // wave's peak would make.
    const float calm = LargestStep(Hear(5000));

    // The order counts: each change acts on the state the one before has left, as with pause and
    // resume or stop and start. Destroying comes last, since the source can't be used afterwards.
    const struct {
        const char* what;
        std::function<void()> change;
    } changes[] = {
        {"volume", [&] { source.SetVolume(0.2f); }},
        {"louder", [&] { source.SetVolume(1); }},
        {"pause", [&] { source.Pause(); }},
        {"resume", [&] { source.Resume(); }},
        {"jump", [&] { source.SetTime(0.05f); }},
        {"pitch", [&] { source.SetPitch(1.1f); }},
        {"stop", [&] { source.Stop(); }},
        {"start", [&] { source.Play(); }},
        {"destroy",
         [&] {
             source.Object().Destroy();
             world.Step(0.01f);
         }},
    };
    for (const auto& [what, change] : changes) {
        Samples heard = Hear(1234); // somewhere in the wave
        change();
        const Samples after = Hear(2000);
        // Joining both parts includes the step from the last sample before the change to the first
        // one after it.
        heard.insert(heard.end(), after.begin(), after.end());
        EXPECT_LT(LargestStep(heard), 3 * calm) << what;
    }
}

TEST_F(AudioSources, ASoundMayDieAwayAfterItHasStopped)
{
    AudioSource& source = Source("steady");
    source.SetLoop(true);
    source.SetFadeAfterStop(0.5f);
    source.Play();
    Hear(1000);
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    // Half of the fade of 0.5 s has passed, so half of the level 0.5 is left. The source counts as
    // stopped all the while.
    EXPECT_NEAR(Hear(FREQUENCY / 4).back().left, 0.25f, 0.01f);
    EXPECT_EQ(Hear(FREQUENCY / 4 + 10).back().left, 0);
}

TEST_F(AudioSources, ALoopEndsAfterThePassInProgress)
{
    AudioSource& source = Source("steady");
    source.SetLoop(true);
    source.Play();
    // 5500 samples are five passes of 1000 and half of the sixth. After looping is switched off,
    // 490 more reach sample 990, still playing, and another 20 go past the end.
    const Samples heard = Hear(5500);
    EXPECT_NEAR(heard[1000].left, 0.5f, 0.001f) << "no gap between the passes";
    EXPECT_NEAR(double(source.SamplePosition()), 500, 4);
    source.SetLoop(false);
    Hear(490);
    EXPECT_TRUE(source.IsPlaying());
    Hear(20);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSources, PitchChangesSpeed)
{
    AudioSource& source = Source("ramp");
    source.SetPitch(2);
    source.Play();
    // At double speed the last of 1201 samples, number 1200, comes from position 2400 of the ramp:
    // 2400 / 9600 = 0.25.
    EXPECT_NEAR(Hear(1201).back().left, 0.25f, 0.001f);
    EXPECT_NEAR(source.Time(), 0.05f, 0.001f);
}

TEST_F(AudioSources, ManyLoudSoundsStayWithinTheLimit)
{
    // Simply added up, 40 sounds at 0.5 would reach 20.
    for (int i = 0; i < 40; ++i)
        Source("steady").Play();
    for (const StereoSample sample : Hear(1000))
        ASSERT_LE(std::abs(sample.left), 1.0f);
}

TEST_F(AudioSources, ADamagedSoundIsNamedAndTheGameGoesOn)
{
    // The capture keeps the expected error from failing the test, and asking for it with Contains
    // marks it as read.
    LogCapture log;
    AudioSource& source = Source("broken");
    source.Play();
    EXPECT_TRUE(log.Contains("broken.wav")) << log.Text();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSources, AStereoFileGivesItsSamplesAndNothingElse)
{
    const std::string format = "WAVEfmt " + Bytes(16, 4) + Bytes(1, 2) + Bytes(2, 2) + Bytes(22'050, 4) +
                               Bytes(4 * 22'050, 4) + Bytes(4, 2) + Bytes(16, 2);
    // The data chunk holds 8 bytes, two stereo samples of 16 bits, with the lower half of each
    // number first. 0x4000 is 16384 / 32768 = 0.5 on the left, 0xC000 is -0.5 on the right, and
    // 0x2000 is 0.25.
    const std::string data = "data" + Bytes(8, 4) + Bytes(0xC000'4000, 4) + Bytes(0x2000'0000, 4);
    const std::string remark = "note" + Bytes(4, 4) + "mine";
    const std::pair<std::string, std::string> examples[] = {{"plain", format + data},
                                                            {"remarkBefore", format + remark + data},
                                                            {"remarkBehind", format + data + remark}};
    for (const auto& [name, chunks] : examples) {
        SCOPED_TRACE(name);
        const auto size = static_cast<std::uint32_t>(chunks.size());
        files.Write("sounds/" + name + ".wav", "RIFF" + Bytes(size, 4) + chunks);
        AudioClip clip(name);
        EXPECT_EQ(clip.Frequency(), 22'050);
        Samples read(10);
        // More samples are asked for than the file has, so a reader that ran on into the remark
        // behind the data would return more than 2.
        ASSERT_EQ(clip.MakeReader()->Read(read), 2u);
        EXPECT_EQ(read[0].left, 0.5f);
        EXPECT_EQ(read[0].right, -0.5f);
        EXPECT_EQ(read[1].right, 0.25f);
    }
}

TEST_F(AudioSources, WithoutALoudspeakerFramesMoveTheClock)
{
    const double before = AudioMixer::Time();
    AudioSource& source = Source("ramp");
    source.Play();
    // Twelve frames of 1/120 s make 0.1 s, just the ramp's length. The extra millisecond below
    // carries the clock safely past its end.
    for (int i = 0; i < 12; ++i)
        AudioMixer::Update(1 / 120.0f);
    EXPECT_NEAR(AudioMixer::Time() - before, 0.1, 0.0001);
    AudioMixer::Update(0.001f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSources, ALoudspeakerMovesTheClockByItself)
{
    AudioSource& source = Source("ramp");
    ASSERT_TRUE(AudioMixer::Open());
    source.Play();
    // Nobody renders or updates here, so only the opened device can finish the sound. The loop
    // gives up after 5000 naps, and the check below is an EXPECT so that Close still runs.
    for (int i = 0; i < 5000 && source.IsPlaying(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_FALSE(source.IsPlaying());
    AudioMixer::Close();
}

} // namespace
} // namespace vorpex
