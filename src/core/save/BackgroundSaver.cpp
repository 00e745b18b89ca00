#include "core/save/BackgroundSaver.h"

#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/WorkerThread.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

/// A save has two steps: its files are written, and then the key-value store with the note of the last file.
struct BackgroundSaver::Running {
    std::unique_ptr<KESPlayerPrefs> store; // the other thread reads it during the first step
    std::vector<std::string> paths;
    std::future<bool> areFilesWritten; // valid during the first step

    void BeginFiles(WorkerThread& worker)
    {
        paths = KESFileSaveLoad::GetNextFilePaths(store->defaultDirectory);
        areFilesWritten = worker.Run([this, key = KESPlayerPrefs::WorkingKey()] { return WriteFiles(key); });
    }

    bool WriteFiles(const std::string& key) const
    {
        const std::string text = store->SerializeAndEncrypt(key);
        const auto write = [&text](const std::string& path) {
            const FileResult result = WriteFileAtomically(path, text);
            return result && result.closingProblem.empty();
        };
        return !text.empty() && store->ClaimFiles(key) && std::ranges::all_of(paths, write);
    }
};

BackgroundSaver::BackgroundSaver() : worker(std::make_unique<WorkerThread>())
{
    // The thread starts now. In a frame of play, its stack could have to wait for PrepareMemory.
    worker->Run([] {});
}

BackgroundSaver::~BackgroundSaver()
{
    Finish();
}

void BackgroundSaver::Save(KESPlayerPrefs& store)
{
    // Files to set aside, and the way back from the key-value store to the files, are the chain's work.
    if (!store.unreadableFiles.empty() || KESPlayerPrefsSaveLoad::HasLastSave()) {
        GiveWay();
        return store.SavePrefs();
    }
    if (!store.dictionaryChanged)
        return;
    store.NumberNextSave();
    waiting = std::make_unique<KESPlayerPrefs>(store);
    Update();
}

void BackgroundSaver::Update()
{
    while (IsBusy() && !WouldStepWait())
        Step();
}

void BackgroundSaver::Finish()
{
    while (IsBusy())
        Step();
}

void BackgroundSaver::GiveWay()
{
    waiting.reset();
    Finish();
}

bool BackgroundSaver::WouldStepWait() const
{
    if (!running)
        return false;
    if (!running->areFilesWritten.valid())
        return KeyValueStore::Shared().IsFlushing();
    return !IsReady(running->areFilesWritten);
}

void BackgroundSaver::Step()
{
    try {
        if (TryStep())
            return;
    } catch (const std::exception&) {
        // The chain meets it again, and reports it.
    }
    if (const auto failed = std::exchange(running, nullptr))
        failed->store->SaveThroughChain();
}

bool BackgroundSaver::TryStep()
{
    if (!running) {
        running = std::make_unique<Running>(std::move(waiting));
        running->BeginFiles(*worker);
    } else if (running->areFilesWritten.valid()) {
        if (!running->areFilesWritten.get())
            return false;
        KESFileSaveLoad::NoteLastFileSaved(running->paths.front());
        KeyValueStore::Shared().BeginFlush(*worker);
    } else {
        if (!KeyValueStore::Shared().EndFlush())
            return false;
        running.reset();
    }
    return true;
}

} // namespace vorpex
