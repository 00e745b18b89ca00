#include "platform/audio/AudioClip.h"
#include "platform/audio/SampleReader.h"
#include "platform/base/AssetFiles.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <set>

using namespace vorpex;

namespace
{

/// Every sound and song that the build made: "bubbles/pop1".
std::vector<std::string> SoundSet()
{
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
    while (const std::size_t got = reader ? reader->Read(std::span(samples).subspan(count)) : 0)
        count += got;
    EXPECT_EQ(count, samples.size());
    return samples;
}

TEST(SoundSet, EverySoundIsHeardAndNoneHurtsOrClicks)
{
    const std::vector<std::string> paths = SoundSet();
    EXPECT_GT(paths.size(), 100u);
    const std::set<std::string> loops{"levels/fire",  "music/embers",  "music/garden",
                                      "music/meadow", "screens/coins", "screens/countUp"};
    for (const std::string& path : paths) {
        AudioClip clip(path);
        const std::vector<StereoSample> samples = ReadAll(clip);
        ASSERT_GT(samples.size(), 1000u) << path;
        float peak = 0;
        float largestStep = 0;
        for (std::size_t i = 0; i < samples.size(); ++i) {
            peak = std::max({peak, std::abs(samples[i].left), std::abs(samples[i].right)});
            if (i > 0)
                largestStep = std::max(largestStep, std::abs(samples[i].left - samples[i - 1].left));
        }
        EXPECT_GT(peak, 0.03f) << path;
        EXPECT_LT(peak, 0.85f) << path;
        const float first = samples.front().left;
        const float last = samples.back().left;
        if (loops.contains(path)) {
            EXPECT_LE(std::abs(first - last), largestStep + 0.001f) << path << " repeats with a click";
        } else {
            EXPECT_LT(std::abs(first), peak / 20) << path << " starts with a click";
            EXPECT_LT(std::abs(last), peak / 50) << path << " ends with a click";
        }
    }
}

} // namespace
