#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "core/save/BackgroundSaver.h"
#include "core/save/KESPlayerPrefs.h"

#include <memory>
#include <string>

namespace vorpex
{

/// Owns the one save store of the run. The first call makes the store; later ones go on using it, whatever
/// directory they name.
class KESStorageManager : public KESSingletonManagerBehaviour<KESStorageManager>
{
public:
    void Initialize(const std::string& directory);
    /// Returns the store emptied, for managers to write everything anew.
    KESIStorageWriter& GetAndResetStorageWriter(const std::string& directory);
    KESIStorageWriter& GetStorageWriter(const std::string& directory);
    /// Returns when the store is on the disk.
    void WriteStorageValues(const std::string& directory);
    /// Returns at once; `backgroundSaver` does the rest.
    void WriteStorageValuesInBackground(const std::string& directory);
    BackgroundSaver backgroundSaver;
    static bool IsWritingInBackground() { return instance && instance->backgroundSaver.IsBusy(); }
    /// Whether the newest save has found a place. Answers once for each save.
    std::optional<bool> TakeOutcome()
    {
        return thePlayerPrefs ? thePlayerPrefs->TakeOutcome() : std::nullopt;
    }
    /// Returns the store as read from the disk. Throws UnreadableSave.
    KESIStorageReader& GetAndReloadStorageReader(const std::string& directory);
    KESIStorageReader& GetStorageReader(const std::string& directory);
    /// Drops the store in memory; the next call makes a new one.
    void ClearAndDeleteCurrPlayerPrefs();

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}

private:
    KESPlayerPrefs& ThePlayerPrefs(const std::string& directory);
    std::unique_ptr<KESPlayerPrefs> thePlayerPrefs;
};

} // namespace vorpex
