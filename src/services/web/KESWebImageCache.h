#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/Files.h"
#include "platform/base/Listener.h"

#include <deque>
#include <set>
#include <vector>

namespace vorpex
{

/// Pictures from the web, kept as files from one run to the next. A picture is known by the last segment of
/// its address, so two addresses that end alike share one file. An address whose last segment can't be a
/// file's name is never cached.
class KESWebImageCache : public KESISaveable, public Referable
{
public:
    /// Creates the folder. Every file in it belongs to the cache.
    explicit KESWebImageCache(Path argCacheFilepath);

    /// Limits the number of open files, since the save needs some too.
    static constexpr int DOWNLOADS_AT_ONCE = 3;

    /// Downloads it unless it is there or on its way, and marks it as used in this run.
    void CacheImage(const std::string& url);
    /// Call it when the file isn't a valid picture. The next CacheImage downloads it again.
    void ForgetImage(const std::string& url);
    bool IsImageCached(const std::string& url) const;
    /// Empty for an address that is never cached.
    std::string GetFilepathForUrl(const std::string& url) const;
    /// Calls back once, however the downloads end; at once when none is running.
    void WaitForAllDownloadsToComplete(const Listener<>& callback);

    /// Keeps only what this run has asked for.
    void DeleteUnusedImages();
    void DeleteAll();
    std::vector<std::string> GetAllLocalImageFilepaths() const;

    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

private:
    void StartNextDownload();
    void HandleDownloadEnded(const std::string& name, bool hasSucceeded);
    void Forget(const std::string& name);

    Path cacheFilepath;
    // All three hold file names.
    std::set<std::string> completedDownloads;
    std::set<std::string> imagesCachedThisSession;
    std::set<std::string> imagesDownloading; // also those that still wait
    std::deque<std::string> waitingUrls;
    int runningDownloads = 0;
    std::vector<Listener<>> onAllDownloadsCompleted;
};

} // namespace vorpex
