#pragma once

#include "support/TemporaryFolder.h"
#include "tools/files/DesignFolders.h"

namespace vorpex
{

/// An empty folder in place of the checkout's assets, for the design tools' files of one test.
class TemporaryDesignRoot : public TemporaryFolder
{
public:
    TemporaryDesignRoot() { DesignFolders::SetRoot(*this); }
    ~TemporaryDesignRoot() { DesignFolders::SetRoot({}); }

    static Path FileIn(DesignFolder folder, const std::string& name)
    {
        return DesignFolders::PathOf(folder) / (name + ".json");
    }
    /// Writes any text, sound or not.
    static Path Put(DesignFolder folder, const std::string& name, std::string_view text)
    {
        std::filesystem::create_directories(DesignFolders::PathOf(folder));
        WriteFileAtomically(FileIn(folder, name), text);
        return FileIn(folder, name);
    }
};

} // namespace vorpex
