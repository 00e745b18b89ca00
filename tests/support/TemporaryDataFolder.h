#pragma once

#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "support/TemporaryFolder.h"

namespace vorpex
{

/// Saves and preferences of one test, gone afterwards. The program's data folder as long as it lives.
class TemporaryDataFolder : public TemporaryFolder
{
public:
    TemporaryDataFolder() { SetDataFolder(*this); }
    ~TemporaryDataFolder()
    {
        KeyValueStore::Shared().Flush(); // while its folder is there
        SetDataFolder(previous);
    }

private:
    Path previous = DataFolder();
};

} // namespace vorpex
