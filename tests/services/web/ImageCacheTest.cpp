/*
 * Downloads pictures into a temporary folder and checks which files the cache accepts, fetches
 * again or deletes. A picture counts as cached when its file exists and the cache has a record of
 * having finished it; the record passes from one run to the next through the save. Cache asks for
 * pictures and waits until every download has ended, well or badly. Restart stands for a new run
 * on the same folder.
 */
#include "services/web/KESWebImageCache.h"

#include "WebStage.h"
#include "core/save/KESDictionaryStorage.h"
#include "platform/device/HttpClient.h"
#include "support/TemporaryFolder.h"

namespace vorpex
{
namespace
{

using testing::ElementsAre;

struct ImageCache : WebStage {
    ImageCache()
    {
        peer.Answer("/a.png", WebPeer::Reply{.body = "first"});
        peer.Answer("/b.png", WebPeer::Reply{.body = "second"});
    }
    // With an empty list this just waits for downloads that were started earlier.
    void Cache(std::initializer_list<std::string> paths)
    {
        for (const std::string& path : paths)
            cache->CacheImage(peer.Url(path));
        int endCount = 0;
        cache->WaitForAllDownloadsToComplete([&] { ++endCount; });
        WebPeer::WaitUntil([&] { return endCount > 0; });
    }
    // The save has to be taken first, because emplace destroys the old cache.
    void Restart()
    {
        KESDictionaryStorage save;
        cache->SaveMyData(save);
        cache.emplace(images);
        cache->LoadMyData(save);
    }
    bool IsCached(const std::string& path) { return cache->IsImageCached(peer.Url(path)); }

    TemporaryFolder folder;
    const Path images = folder / "promotion/images";
    // An optional, so that Restart can build a new cache in its place.
    std::optional<KESWebImageCache> cache{std::in_place, images};
};

TEST_F(ImageCache, DownloadsEachNameOnceAlsoAcrossRuns)
{
    // The cache goes by the last part of the address, so all three share one file and lead to a
    // single request.
    Cache({"/a.png", "/a.png", "/elsewhere/a.png"});
    Restart();
    EXPECT_TRUE(IsCached("/a.png"));
    Cache({"/a.png"});
    EXPECT_EQ(ReadFile(cache->GetFilepathForUrl(peer.Url("/a.png"))), "first");
    EXPECT_EQ(peer.Requests().size(), 1u);
}

TEST_F(ImageCache, ALostFileAndALeftoverAreDownloadedAgain)
{
    Cache({"/a.png"});
    std::filesystem::remove(images / "a.png");
    // This file is on disk but not in the cache's record, as if a download had broken off, so it
    // must not pass for a finished picture.
    WriteFileAtomically(images / "b.png", "sec");
    EXPECT_FALSE(IsCached("/a.png"));
    EXPECT_FALSE(IsCached("/b.png"));
    Cache({"/a.png", "/b.png"});
    EXPECT_TRUE(IsCached("/a.png"));
    EXPECT_EQ(ReadFile(images / "b.png"), "second");
}

TEST_F(ImageCache, FailedDownloadsLeaveNothingAndEndTheWait)
{
    peer.Answer("/cut.png", WebPeer::Reply{.body = "half", .isCutOff = true});
    peer.Answer("/huge.png",
                WebPeer::Reply{.body = std::string(KESNetworkingManager::MAX_IMAGE_BYTES + 1, 'x')});
    // Ends after the others, so the wait may not be over when the failed downloads are.
    peer.Answer("/slow.png", WebPeer::Reply{.body = "slow", .delaySeconds = 0.2f});
    Cache({"/cut.png", "/missing.png", "/huge.png", "/slow.png"});
    // The cut and the oversized picture leave no partial file behind.
    EXPECT_THAT(cache->GetAllLocalImageFilepaths(), ElementsAre(images / "slow.png"));
    EXPECT_FALSE(IsCached("/cut.png"));
}

TEST_F(ImageCache, DownloadsAFewAtATime)
{
    int numRequests = 0;
    // Answers without a network and counts the requests that have been started.
    HttpClient::SetResponder([&](const HttpRequest&) {
        ++numRequests;
        return HttpReply{.status = 200, .body = "picture"};
    });
    for (int i = 0; i < 30; ++i)
        cache->CacheImage(Format("http://a.example/{0}.png", i));
    // No frame has run yet, so no download has finished and made room for the next. The wait below
    // lets the others follow.
    EXPECT_EQ(numRequests, KESWebImageCache::DOWNLOADS_AT_ONCE);
    Cache({});
    HttpClient::SetResponder({});
    EXPECT_EQ(cache->GetAllLocalImageFilepaths().size(), 30u);
}

TEST_F(ImageCache, RefusesNamesThatAreNoFileNames)
{
    // The text with a zero character is given its length of 7, as it would otherwise end at that
    // character. The last name is longer than common file systems allow.
    for (const std::string& path :
         std::vector<std::string>{"/", "/.", "/..", "/..\\a.png", "/a\x02z.png", std::string("/a\0.png", 7),
                                  "/" + std::string(300, 'a')}) {
        Cache({path});
        EXPECT_FALSE(IsCached(path));
        EXPECT_EQ(cache->GetFilepathForUrl(peer.Url(path)), "");
    }
    EXPECT_TRUE(peer.Requests().empty());
    // The first two paths could stand for the image folder itself, which must neither be replaced
    // nor removed.
    EXPECT_TRUE(std::filesystem::is_directory(images));
}

TEST_F(ImageCache, CleaningKeepsWhatThisRunHasAskedFor)
{
    Cache({"/a.png", "/b.png"});
    Restart();
    peer.Answer("/slow.png", WebPeer::Reply{.body = "slow", .delaySeconds = 0.2f});
    // This one is on disk already, but asking for it marks it as used in this run. Nobody asks for
    // a.png again, so it is deleted.
    cache->CacheImage(peer.Url("/b.png"));
    cache->CacheImage(peer.Url("/slow.png"));
    // Runs while slow.png is still on its way, and that download must survive the cleaning.
    cache->DeleteUnusedImages();
    Cache({});
    EXPECT_THAT(cache->GetAllLocalImageFilepaths(), ElementsAre(images / "b.png", images / "slow.png"));

    cache->DeleteAll();
    EXPECT_TRUE(std::filesystem::is_empty(images));
}

} // namespace
} // namespace vorpex
