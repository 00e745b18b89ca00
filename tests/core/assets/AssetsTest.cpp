/*
 * Checks how textures, sprites, texts and templates are found by path: in a resources folder, as
 * single files and inside bundles. The fixture writes real files into a temporary asset folder,
 * and the tests then ask the static loaders for them. Release of an unused object depends on time,
 * so the world and the timer manager have to be moved on together. The captured log shows that
 * good paths stay silent, while errors are announced with ExpectError before the call that raises
 * them.
 */
#include "core/assets/KESFileAssetLoader.h"
#include "core/assets/KESResourcesAssetLoader.h"
#include "core/assets/KESStringBackedAsset.h"
#include "core/time/KESTimerManager.h"
#include "framework/assets/DOVAssetBundleResource.h"
#include "platform/base/Log.h"
#include "platform/scene/FieldReader.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/TextAsset.h"
#include "platform/scene/World.h"
#include "support/AssetFolder.h"
#include "support/ExpectedErrors.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// The picture is one pixel high and its colours don't matter. The width is its mark: a test that
// reads back 5 knows which file was decoded.
std::string Png(int width)
{
    return EncodePng({width, 1, std::vector<Color32>(static_cast<std::size_t>(width))});
}

struct AssetLoaders : testing::Test {
    // Moves world and timers in steps of 0.05 s, so at least the asked time passes and at most
    // about one step more. Without DoUpdate on the timers no delayed release would come due.
    void Wait(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += 0.05f) {
            world.Step(0.05f);
            timers.DoUpdate({0.05f, 0.05f});
        }
    }
    World world;
    // Declared after the world because members are built in this order, and the scene object is
    // created while that world exists. The reference doesn't own the component.
    KESTimerManager& timers = SceneObject::Create("Timers").AddComponent<KESTimerManager>();
    AssetFolder assets{AssetFolder::Others::Visible};
    LogCapture log;
};

TEST_F(AssetLoaders, ShareAnObjectUntilAMomentAfterItsLastUse)
{
    assets.Write("Popups/Frame.png", Png(3));
    const std::string path = "Assets/Art/Resources/Popups/Frame.png";
    for (int round = 0; round < 3; ++round) { // each release is followed on time, not only the first
        auto first = KESResourcesAssetLoader::LoadAsset<Texture>(path);
        auto second = KESResourcesAssetLoader::LoadAsset<Texture>(path);
        ASSERT_TRUE(first && first->asset());
        EXPECT_EQ(first->asset(), second->asset());
        const std::weak_ptr<Texture> texture = first->asset();
        first->Unload();
        // Unloading the same handle twice must count as one release. If it counted as two, the
        // share held by `second` would be used up and the texture would be gone after the wait.
        first->Unload();
        Wait(0.3f);
        EXPECT_FALSE(texture.expired());
        // This gives up the last use, but the texture outlives it for a moment. A load within that
        // time gets the same object back and keeps it.
        KESAssetExtensions::UnloadSafely(second);
        EXPECT_FALSE(texture.expired());
        second = KESResourcesAssetLoader::LoadAsset<Texture>(path);
        EXPECT_EQ(second->asset(), texture.lock()) << "it was still there";
        // Dropping the handle without Unload is a release too. The delay has run out by the end of
        // the following 0.3 s.
        second.reset();
        Wait(0.3f);
        EXPECT_TRUE(texture.expired());
    }
    const auto texture = KESResourcesAssetLoader::LoadAsset<Texture>(path);
    EXPECT_TRUE(KESResourcesAssetLoader::LoadAsset<Sprite>(path)->asset()) << "the same file as another type";
    EXPECT_EQ(log.Text(), "");
    ExpectError("Can't load texture \"Popups/Nothing\"");
    ExpectError("Unable to load asset from Resources path: Popups/Nothing");
    EXPECT_FALSE(KESResourcesAssetLoader::LoadAsset<Texture>("Popups/Nothing"));
}

TEST_F(AssetLoaders, DecodePicturesKeptAsBytesWhenAsked)
{
    assets.Write("Images/photo.bytes", Png(4));
    // A .bytes file isn't taken for a texture by itself, so the plain call fails. The `true` in
    // the next call asks for its bytes to be decoded as a picture.
    ExpectError("Images/photo");
    EXPECT_FALSE(KESResourcesAssetLoader::LoadAsset<Texture>("Images/photo"));
    const auto photo = KESResourcesAssetLoader::LoadAsset<Texture>("Images/photo", true);
    ASSERT_TRUE(photo);
    EXPECT_EQ(photo->asset()->Width(), 4);
}

TEST_F(AssetLoaders, ReadReplacedFilesAnew)
{
    const TemporaryFolder folder;
    const std::string file = (folder / "offer.png").string();
    // A missing file still yields a handle, but one with an empty asset, unlike the resources
    // loader, which returns an empty handle. It stays alive here, so the next load must not answer
    // from this failed attempt.
    const auto missing = KESFileAssetLoader::LoadTexture(file);
    EXPECT_FALSE(missing->asset());
    ASSERT_TRUE(WriteFileAtomically(file, Png(2)));
    const auto old = KESFileAssetLoader::LoadTexture(file);
    EXPECT_EQ(KESFileAssetLoader::LoadTexture(file)->asset(), old->asset());
    ASSERT_TRUE(WriteFileAtomically(file, Png(5)));
    // Two writes in quick succession can carry the same time stamp. An hour ahead makes the
    // replaced file differ for certain.
    std::filesystem::last_write_time(file,
                                     std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    EXPECT_EQ(KESFileAssetLoader::LoadTexture(file)->asset()->Width(), 5);
    ExpectError("offer.png: neither PNG nor JPEG");
    ASSERT_TRUE(WriteFileAtomically(file, "no picture"));
    EXPECT_FALSE(KESFileAssetLoader::LoadTexture(file)->asset());
}

TEST_F(AssetLoaders, OpenBundlesForTheirPictures)
{
    // The folder stands for a bundle called "events": callers leave out the ending of the bundle
    // as well as that of the picture.
    assets.Write("AssetBundles/Android/events.engine3d/badge.png", Png(6));
    assets.Write("AssetBundles/Android/events.engine3d/map.png", Png(7));
    DOVAssetBundleResource<Texture> badge;
    const DOVAssetBundleTextureResourceDefinition definition("events", "badge");
    ASSERT_TRUE(badge.GetAsset(&definition));
    EXPECT_EQ(badge.GetAsset(&definition)->Width(), 6);
    EXPECT_EQ(KESAssetBundleAssetLoader::LoadAllAssetsFromBundle<Texture>("events")->AllAssets().size(), 2u);
    // After unloading, the same resource object can be asked again and loads the picture anew.
    badge.UnloadIfNeeded();
    EXPECT_FALSE(badge.isLoaded());
    EXPECT_TRUE(badge.GetAsset(&definition));
    EXPECT_EQ(log.Text(), "");

    const DOVAssetBundleTextureResourceDefinition wrong("events", "hat");
    EXPECT_FALSE(badge.isLoaded() && DOVAssetBundleResource<Texture>().GetAsset(&wrong));
    EXPECT_TRUE(log.Contains("Unable to load asset (hat) from AssetBundle (events)"));
    ExpectError("Unable to load asset bundle from path: nowhere");
    EXPECT_FALSE(KESAssetBundleAssetLoader::LoadAsset<Texture>("nowhere", "hat"));
    EXPECT_FALSE(DOVAssetBundleTextureResourceDefinition("events", "").LoadAsset());
    EXPECT_TRUE(log.Contains("Failed to load asset. Resource name was null."));
    // A bundle named "None" counts as not set, even though an asset name is given.
    EXPECT_FALSE(DOVAssetBundleResourceDefinition("None", "hat").IsSet());
}

TEST_F(AssetLoaders, FindAssetsByTheirProjectPath)
{
    const struct {
        const char* path;
        const char* fixed;
    } examples[] = {
        {"Assets/Art/Resources/Popups/Frame.png", "Popups/Frame"},
        {"Assets/Resources/Fx/glow.big.png", "Fx/glow.big"},
        {"Popups/Frame", "Popups/Frame"},
    };
    KESStringBackedTextAsset asset;
    int changes = 0;
    asset.assetPathChanged = [&](const std::string&) { ++changes; };
    for (const auto& example : examples) {
        asset.SetAssetPath(example.path);
        // Setting an equal path again must not call the listener, so three examples set twice make
        // three changes, not six.
        asset.SetAssetPath(example.path);
        // What follows "Resources/" remains, without its last ending:
        // "Assets/Resources/Fx/glow.big.png" becomes "Fx/glow.big". A path with neither part stays
        // as it is.
        EXPECT_EQ(asset.GetFixedPath(), example.fixed);
    }
    EXPECT_EQ(changes, 3);
    // The last example path is still set and has no file in this test. The load comes back empty
    // and writes nothing to the log.
    EXPECT_FALSE(asset.LoadFromResources<TextAsset>());
    assets.Write("Popups/Note.txt", "hello");
    asset.SetAssetPath("Assets/Resources/Popups/Note.txt");
    EXPECT_EQ(asset.LoadFromResources<TextAsset>()->Bytes(), "hello");
    EXPECT_EQ(log.Text(), "");
}

TEST_F(AssetLoaders, ReportPathsThatLeadNowhereWhenTheirFileLoads)
{
    struct Shop {
        KESStringBackedGameObjectAsset window;
        KESStringBackedTextureAsset sign;
        void Describe(FieldVisitor& fields) { VORPEX_FIELDS(fields, window, sign); }
    } shop;
    assets.Write("templates/Popups/Window.json", "{}");
    std::string problems;
    const auto report = [&](const std::string& place, const std::string&) { problems += place + " "; };
    // Reads both fields from JSON and returns the places reported on the way. The exchange empties
    // `problems`, so one call doesn't see the reports of the one before.
    const auto read = [&](const char* window, const char* sign) {
        const auto path = [](const char* name) { return JsonObject{{"assetPath", name}}; };
        FieldReader(JsonObject{{"window", path(window)}, {"sign", path(sign)}}, "Shop", report).Read(shop);
        return std::exchange(problems, {});
    };
    // An empty path means that nothing was chosen and is no problem, whereas both misspelt names
    // below are reported, in the order of the fields.
    EXPECT_EQ(read("Popups/Window", ""), "");
    EXPECT_EQ(read("Popups/Widnow", "Popups/Sing"), "Shop.window Shop.sign ");
}

} // namespace
} // namespace vorpex
