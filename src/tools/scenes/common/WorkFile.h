#pragma once

#include "platform/base/Files.h"

namespace vorpex
{

/// A file as a tool last read or wrote it. A copy of this goes with the level to other tools.
struct WorkFile {
    Path path;          // empty for work without a file
    std::string digest; // of its content

    WorkFile() = default;
    /// Call it before you read the file. Whatever is written in between is then somebody else's.
    explicit WorkFile(Path file);
    /// One that the work doesn't come from.
    static WorkFile Unseen(Path file);

    /// False without a file, and once somebody else's content lies there.
    bool MayBeWritten() const;
    /// False also when there is nothing.
    bool IsAsSeen() const;

    // The key-value store keeps the name under this key, and the digest beside it.
    static WorkFile Stored(std::string_view key);
    void Store(std::string_view key) const;
};

} // namespace vorpex
