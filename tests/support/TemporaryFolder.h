/*
 * Creates a uniquely named directory among the system's temporary files and removes it with all
 * its contents at the end.
 */
#pragma once

#include "platform/base/Files.h"

#include <cstdlib>

namespace vorpex
{

/// A folder of its own for one test, gone afterwards.
class TemporaryFolder
{
public:
    TemporaryFolder()
    {
        // mkdtemp replaces the six X in place, so it needs a string that it can write to.
        std::string pattern = (std::filesystem::temp_directory_path() / "vorpex-test.XXXXXX").string();
        path = mkdtemp(pattern.data());
    }
    ~TemporaryFolder()
    {
        // With an error code remove_all reports failure without throwing, which a destructor must
        // not do.
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    operator const Path&() const { return path; }
    Path operator/(const Path& file) const { return path / file; }

private:
    Path path;
};

} // namespace vorpex
