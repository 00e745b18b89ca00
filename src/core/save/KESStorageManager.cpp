/*
 * Hands out one KESPlayerPrefs for reading and writing, and saves it directly or through
 * backgroundSaver. ThePlayerPrefs makes it on the first call, and the directory counts only then.
 * Calls that save directly, reload or drop the store deal with the background saver first.
 */
#include "core/save/KESStorageManager.h"

namespace vorpex
{

VORPEX_COMPONENT(KESStorageManager);

KESPlayerPrefs& KESStorageManager::ThePlayerPrefs(const std::string& directory)
{
    if (!thePlayerPrefs)
        thePlayerPrefs = std::make_unique<KESPlayerPrefs>(directory);
    return *thePlayerPrefs;
}

void KESStorageManager::Initialize(const std::string& directory)
{
    ThePlayerPrefs(directory);
}

// takesEachKeyOnce holds from here until GetStorageWriter clears it. Both return the same object,
// so the change also affects references handed out before.
KESIStorageWriter& KESStorageManager::GetAndResetStorageWriter(const std::string& directory)
{
    ThePlayerPrefs(directory).DeleteAll();
    thePlayerPrefs->takesEachKeyOnce = true;
    return *thePlayerPrefs;
}

KESIStorageWriter& KESStorageManager::GetStorageWriter(const std::string& directory)
{
    ThePlayerPrefs(directory).takesEachKeyOnce = false;
    return *thePlayerPrefs;
}

void KESStorageManager::WriteStorageValues(const std::string& directory)
{
    backgroundSaver.GiveWay();
    ThePlayerPrefs(directory).SavePrefs();
}

void KESStorageManager::WriteStorageValuesInBackground(const std::string& directory)
{
    backgroundSaver.Save(ThePlayerPrefs(directory));
}

KESIStorageReader& KESStorageManager::GetAndReloadStorageReader(const std::string& directory)
{
    backgroundSaver.Finish();
    ThePlayerPrefs(directory).LoadPrefs();
    return *thePlayerPrefs;
}

KESIStorageReader& KESStorageManager::GetStorageReader(const std::string& directory)
{
    return ThePlayerPrefs(directory);
}

// The saver was given this store, so it has to finish before the store is destroyed. References
// from the getters are invalid afterwards.
void KESStorageManager::ClearAndDeleteCurrPlayerPrefs()
{
    backgroundSaver.Finish();
    thePlayerPrefs.reset();
}

} // namespace vorpex
