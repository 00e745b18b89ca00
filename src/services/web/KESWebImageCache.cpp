/*
 * Downloads pictures into one folder and remembers by file name which of them arrived whole.
 * CacheImage puts an address in a queue, StartNextDownload takes from it while fewer than
 * DOWNLOADS_AT_ONCE are running, and HandleDownloadEnded notes the result, starts the next one and
 * calls the waiting listeners once nothing is left. A file alone doesn't count as a picture: its
 * name must be in completedDownloads too, which is saved and loaded with the other data.
 */
#include "services/web/KESWebImageCache.h"

#include "core/managers/KESIStorage.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/HttpClient.h"
#include "services/web/KESNetworkingManager.h"

#include <algorithm>
#include <utility>

namespace vorpex
{
namespace
{

constexpr const char* PREFS_CACHE_COMPLETED_DOWNLOADS = "WEB_IMAGE_COMPLETED_DOWNLOADS";
constexpr char COMPLETED_DOWNLOAD_SEPARATOR = '\x02';
constexpr std::size_t LONGEST_IMAGE_NAME = 200; // bytes; leaves room for the suffix of an unfinished write

/// Empty when the address's last segment is no safe name for a file.
std::string ImageNameOf(const std::string& url)
{
    // Without a slash, rfind gives npos, and npos + 1 is 0, so the whole text is the name. A query
    // stays part of the name.
    const std::string name = url.substr(url.rfind('/') + 1);
    // Refusing control characters also keeps COMPLETED_DOWNLOAD_SEPARATOR out of names, on which
    // the saved list relies. As unsigned char, the bytes of UTF-8 letters don't count as below the
    // space.
    const bool hasSeparator = std::ranges::any_of(name, [](unsigned char c) { return c < ' ' || c == '\\'; });
    const bool isRefused = hasSeparator || name == "." || name == ".." || name.size() > LONGEST_IMAGE_NAME;
    return isRefused ? "" : name;
}

} // namespace

KESWebImageCache::KESWebImageCache(Path argCacheFilepath) : cacheFilepath(std::move(argCacheFilepath))
{
    std::error_code ignored; // downloads will fail then
    std::filesystem::create_directories(cacheFilepath, ignored);
}

void KESWebImageCache::CacheImage(const std::string& url)
{
    const std::string name = ImageNameOf(url);
    if (name.empty())
        return LogWarning("The picture \"" + url.substr(0, url.find('?')) + "\" has no usable file name.");
    // Comes before the early return, so that DeleteUnusedImages also spares pictures that were
    // there already.
    imagesCachedThisSession.insert(name);
    if (imagesDownloading.contains(name) || IsImageCached(url))
        return;

    Forget(name); // what an interrupted run has left
    imagesDownloading.insert(name);
    waitingUrls.push_back(url);
    StartNextDownload();
}

void KESWebImageCache::StartNextDownload()
{
    if (waitingUrls.empty() || runningDownloads >= DOWNLOADS_AT_ONCE)
        return;
    // Count and queue are settled before the request, so they are right even if the answer comes
    // during the call.
    ++runningDownloads;
    const std::string url = waitingUrls.front();
    waitingUrls.pop_front();
    KESNetworkingManager::DownloadImageUrlToFile(url, GetFilepathForUrl(url),
                                                 {*this, [this, name = ImageNameOf(url)](bool hasSucceeded) {
                                                      HandleDownloadEnded(name, hasSucceeded);
                                                  }});
}

void KESWebImageCache::HandleDownloadEnded(const std::string& name, bool hasSucceeded)
{
    --runningDownloads;
    // This name is still in imagesDownloading here. Should the next download end within this call,
    // it finds the set filled and leaves the listeners to this one.
    StartNextDownload();
    imagesDownloading.erase(name);
    if (hasSucceeded)
        completedDownloads.insert(name);
    if (imagesDownloading.empty())
        for (const Listener<>& listener : std::exchange(onAllDownloadsCompleted, {}))
            listener();
}

bool KESWebImageCache::IsImageCached(const std::string& url) const
{
    std::error_code ignored;
    // The file is looked for as well, since it can vanish while its name stays in the saved list.
    return completedDownloads.contains(ImageNameOf(url)) && !imagesDownloading.contains(ImageNameOf(url)) &&
           std::filesystem::is_regular_file(GetFilepathForUrl(url), ignored);
}

std::string KESWebImageCache::GetFilepathForUrl(const std::string& url) const
{
    const std::string name = ImageNameOf(url);
    return name.empty() ? "" : (cacheFilepath / name).string();
}

void KESWebImageCache::WaitForAllDownloadsToComplete(const Listener<>& callback)
{
    if (imagesDownloading.empty())
        return callback();
    std::erase(onAllDownloadsCompleted, callback);
    onAllDownloadsCompleted.push_back(callback);
}

void KESWebImageCache::DeleteUnusedImages()
{
    // An early call would find imagesCachedThisSession empty and delete everything, so the run's
    // pictures must be asked for first.
    for (const std::string& file : GetAllLocalImageFilepaths()) {
        const std::string name = Path(file).filename();
        if (!imagesCachedThisSession.contains(name))
            Forget(name);
    }
}

void KESWebImageCache::DeleteAll()
{
    for (const std::string& file : GetAllLocalImageFilepaths())
        Forget(Path(file).filename());
    // Also drops names whose files were already gone.
    completedDownloads.clear();
}

void KESWebImageCache::ForgetImage(const std::string& url)
{
    // The check keeps a running download's file from being removed, and an empty name from
    // reaching Forget, where the path would be the folder itself.
    if (IsImageCached(url))
        Forget(ImageNameOf(url));
}

void KESWebImageCache::Forget(const std::string& name)
{
    std::error_code ignored;
    std::filesystem::remove(cacheFilepath / name, ignored);
    completedDownloads.erase(name);
}

std::vector<std::string> KESWebImageCache::GetAllLocalImageFilepaths() const
{
    std::vector<std::string> files;
    try {
        for (const auto& entry : std::filesystem::directory_iterator(cacheFilepath))
            if (!entry.is_directory())
                files.push_back(entry.path());
    } catch (const std::filesystem::filesystem_error&) {
        return {};
    }
    std::ranges::sort(files);
    return files;
}

void KESWebImageCache::SaveMyData(KESIStorageWriter& writer)
{
    std::string names;
    for (const std::string& name : completedDownloads)
        names += name + COMPLETED_DOWNLOAD_SEPARATOR;
    writer.SetString(PREFS_CACHE_COMPLETED_DOWNLOADS, names);
}

void KESWebImageCache::LoadMyData(KESIStorageReader& reader)
{
    const auto names = Split(reader.GetString(PREFS_CACHE_COMPLETED_DOWNLOADS), COMPLETED_DOWNLOAD_SEPARATOR);
    // Replaces the set: a picture completed before loading would be forgotten and downloaded
    // again.
    completedDownloads = {names.begin(), names.end()};
    // The separator after the last name can leave an empty piece, which must not pass for a
    // picture.
    completedDownloads.erase("");
}

} // namespace vorpex
