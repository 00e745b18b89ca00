/*
 * Remembers a file by its path and MD5 digest, so that a tool can tell later whether the content
 * is still the same, also after both have passed through the key-value store.
 */
#include "tools/scenes/common/WorkFile.h"

#include "platform/base/Format.h"
#include "platform/device/Crypto.h"
#include "platform/device/KeyValueStore.h"
#include "tools/files/DesignFolders.h"

#include <utility>

namespace vorpex
{

static std::string DigestKeyOf(std::string_view key)
{
    return Format("{0} DIGEST", key);
}

// The digest is taken from `path`, since `file` has been moved from by then. This needs `path` to
// be declared before `digest`.
WorkFile::WorkFile(Path file) : path(std::move(file)), digest(Md5HexOfFile(path).value_or("")) {}

WorkFile WorkFile::Unseen(Path file)
{
    WorkFile unseen;
    unseen.path = std::move(file);
    return unseen;
}

bool WorkFile::MayBeWritten() const
{
    std::error_code unreadable;
    return !path.empty() && (!std::filesystem::exists(path, unreadable) || IsAsSeen());
}

bool WorkFile::IsAsSeen() const
{
    // If no digest can be had, the right side is an empty optional, which equals no text, not even
    // an empty one.
    return digest == Md5HexOfFile(path);
}

WorkFile WorkFile::Stored(std::string_view key)
{
    const KeyValueStore& store = KeyValueStore::Shared();
    WorkFile file;
    file.path = DesignFolders::FromStoredName(store.GetText(key));
    file.digest = store.GetText(DigestKeyOf(key));
    return file;
}

void WorkFile::Store(std::string_view key) const
{
    KeyValueStore::Shared().SetText(key, DesignFolders::ToStoredName(path));
    KeyValueStore::Shared().SetText(DigestKeyOf(key), digest);
}

} // namespace vorpex
