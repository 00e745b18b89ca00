/*
 * Decodes each .wav and .ogg file of the asset folders in full and measures its samples. The paths
 * found on disk become clips, a reader fills a buffer with each clip, and the buffer is checked
 * for length, loudness and clicks. Sounds that repeat are judged at the seam between their end and
 * their beginning; the others have to begin and end close to silence. A new looping sound outside
 * "music/" must be added to the list in the test, or it is judged as one that plays once.
 */
#include "platform/audio/AudioClip.h"
#include "platform/audio/SampleReader.h"
#include "platform/base/AssetFiles.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <set>

namespace vorpex
{
namespace
{

/// Every sound and song that the build made: "bubbles/pop1".
std::vector<std::string> SoundSet()
{
    // A set, so that a name found in two folders, or with both extensions, is tested once.
    std::set<std::string> paths;
    for (const Path& assets : AssetFolders())
        if (std::filesystem::exists(assets / "sounds"))
            for (const auto& entry : std::filesystem::recursive_directory_iterator(assets / "sounds"))
                if (entry.path().extension() == ".wav" || entry.path().extension() == ".ogg")
                    paths.insert(
                        std::filesystem::relative(entry.path(), assets / "sounds").replace_extension());
    return {paths.begin(), paths.end()};
}

std::vector<StereoSample> ReadAll(AudioClip& clip)
{
    std::vector<StereoSample> samples(static_cast<std::size_t>(clip.Samples()));
    std::size_t count = 0;
    const auto reader = clip.MakeReader();
    // A clip without a reader counts as zero samples read, so it fails the comparison below
    // instead of crashing here.
    while (const std::size_t got = reader ? reader->Read(std::span(samples).subspan(count)) : 0)
        count += got;
    EXPECT_EQ(count, samples.size());
    return samples;
}

/// Between two samples of a repeating sound; negative ones lie before the seam. A click is a bend in the wave
/// that is much sharper than those around it.
float SharpestBend(const std::vector<StereoSample>& samples, int first, int last)
{
    // Indices wrap around: of 48000 samples, -1 is the last one, 47999, and 48000 is the first
    // again.
    const auto at = [&](int index) { return samples[(samples.size() + index) % samples.size()]; };
    float bend = 0;
    for (int i = first; i <= last; ++i)
        for (const auto side : {&StereoSample::left, &StereoSample::right})
            bend = std::max(bend, std::abs(at(i - 1).*side - 2 * at(i).*side + at(i + 1).*side));
    return bend;
}

TEST(SoundSet, EverySoundIsHeardAndNoneHurtsOrClicks)
{
    const std::vector<std::string> paths = SoundSet();
    EXPECT_GT(paths.size(), 100u);
    constexpr float INAUDIBLE = 0.001f; // the noise of the songs' compression
    const std::set<std::string> loops{"levels/fire", "screens/coins", "screens/countUp"};
    for (const std::string& path : paths) {
        AudioClip clip(path);
        const std::vector<StereoSample> samples = ReadAll(clip);
        // Stops the test here, since the code below needs a first and a last sample and looks 480
        // samples to either side of the seam.
        ASSERT_GT(samples.size(), 1000u) << path;
        float peak = 0;
        for (const StereoSample& sample : samples)
            peak = std::max({peak, std::abs(sample.left), std::abs(sample.right)});
        EXPECT_GT(peak, 0.03f) << path;
        EXPECT_LT(peak, 0.85f) << path;
        const float first = samples.front().left;
        const float last = samples.back().left;
        if (loops.contains(path) || path.starts_with("music/")) {
            // The bends at -1 and 0 are the two that reach across the seam. They may be as sharp
            // as the sharpest before it and the sharpest after it together.
            EXPECT_LE(SharpestBend(samples, -1, 0) - INAUDIBLE,
                      SharpestBend(samples, -480, -2) + SharpestBend(samples, 1, 480))
                << path << " repeats with a click";
        } else {
            // With a peak of 0.5, the first sample has to stay below 0.025 and the last below
            // 0.01.
            EXPECT_LT(std::abs(first), peak / 20) << path << " starts with a click";
            EXPECT_LT(std::abs(last), peak / 50) << path << " ends with a click";
        }
    }
}

} // namespace
} // namespace vorpex
