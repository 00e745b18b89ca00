/*
 * Moves each save through two places: waiting holds the newest copy of the store, running the one
 * that the worker is writing. Update and Finish drive both with Begin and End, so one save ends
 * before the next begins. The copies share their run with the store, and through it the save's
 * number and outcome get back.
 */
#include "core/save/BackgroundSaver.h"

#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/WorkerThread.h"

#include <utility>

namespace vorpex
{

struct BackgroundSaver::Running {
    std::unique_ptr<KESPlayerPrefs> store; // until the end, only the other thread touches it
    std::vector<std::string> files;
    std::future<bool> isSaved;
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

void BackgroundSaver::Save(const KESPlayerPrefs& store)
{
    if (!store.dictionaryChanged)
        return;
    waiting = std::make_unique<KESPlayerPrefs>(store);
    Update();
}

void BackgroundSaver::Update()
{
    if (running && IsReady(running->isSaved))
        End();
    if (!running && waiting)
        Begin();
}

void BackgroundSaver::Finish()
{
    // End blocks until the worker is done. With one save running and one waiting, the steps are
    // End, Begin, End.
    while (IsBusy())
        running ? End() : Begin();
}

void BackgroundSaver::GiveWay()
{
    waiting.reset();
    Finish();
}

void BackgroundSaver::Begin()
{
    const std::string key = KESPlayerPrefs::WorkingKey();
    running = std::make_unique<Running>(std::move(waiting));
    running->files = KESFileSaveLoad::GetNextFilePaths(running->store->defaultDirectory);
    // The raw pointer stays valid because End waits for the result before it destroys the Running.
    running->isSaved =
        worker->Run([save = running.get(), key] { return save->store->SaveQuietly(save->files, key); });
}

void BackgroundSaver::End()
{
    const auto ended = std::exchange(running, nullptr);
    // The copy still has dictionaryChanged set, since Save takes no other, so SavePrefs does
    // write.
    if (!ended->isSaved.get())
        return ended->store->SavePrefs();
    ended->store->run->isSaved = true;
    KESFileSaveLoad::NoteLastFileSaved(ended->files.front());
    KeyValueStore::Shared().BeginFlush(*worker);
}

} // namespace vorpex
