// Every file that designers write loads without a complaint: no unknown component, field, picture or text.
#include "platform/base/Log.h"
#include "platform/scene/Clip.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/text/Font.h"
#include "support/Folders.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// Finds the JSON files below a folder of assets/ and loads each by its library path, with the log
// emptied first so that whatever stands in it afterwards belongs to that one file. Templates,
// clips, data and fonts go through LoadAll, which wants an empty log. Scenes are loaded into the
// fixture's own world and judged by errors and warnings alone.
struct AssetFile : testing::Test {
    /// Paths as the asset library takes them, of all JSON files below one folder of assets/.
    static std::vector<std::string> FilesIn(const char* folder)
    {
        const Path root = SourceFolder() / "assets" / folder;
        std::vector<std::string> files;
        // A file "a/b.json" below the folder becomes "a/b".
        for (const auto& file : std::filesystem::recursive_directory_iterator(root))
            if (file.path().extension() == ".json")
                files.push_back(file.path().lexically_relative(root).replace_extension().string());
        // With no files the loops of the tests would run zero times and pass.
        EXPECT_FALSE(files.empty());
        return files;
    }
    template <class T> void LoadAll(const char* folder, const std::string& prefix = {})
    {
        for (const std::string& file : FilesIn(folder)) {
            log.Clear();
            EXPECT_TRUE(AssetLibrary::Shared().Load<T>(prefix + file)) << folder << "/" << file;
            EXPECT_EQ(log.Text(), "") << folder << "/" << file;
        }
    }
    World world;
    LogCapture log;
};

TEST_F(AssetFile, TemplatesLoad)
{
    LoadAll<Template>("templates");
}

TEST_F(AssetFile, ScenesLoad)
{
    for (const std::string& scene : FilesIn("scenes")) {
        log.Clear();
        EXPECT_TRUE(world.LoadScene(scene));
        EXPECT_FALSE(log.Contains("error: ") || log.Contains("warning: ")) << scene << "\n" << log.Text();
        // One world serves the whole loop, so each scene leaves before the next comes.
        world.UnloadScene(scene);
    }
}

TEST_F(AssetFile, ClipsLoad)
{
    LoadAll<Clip>("clips");
}

TEST_F(AssetFile, DataLoads)
{
    LoadAll<DataAsset>("data");
}

TEST_F(AssetFile, FontsLoad)
{
    // A font file "x" is asked for as "fonts/x"; the other kinds go without their folder.
    LoadAll<Font>("fonts", "fonts/");
}

} // namespace
} // namespace vorpex
