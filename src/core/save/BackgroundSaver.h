#pragma once

#include <memory>

namespace vorpex
{

class KESPlayerPrefs;
class WorkerThread;

/// Saves without holding up a frame. Another thread turns a copy of the store into its text and writes the
/// file whose turn it is, one save at a time. That thread knows only the way without trouble: when anything
/// fails, the main thread repeats the save through the chain, with its fallbacks and reports. Use this class
/// on the main thread only.
class BackgroundSaver
{
public:
    BackgroundSaver();
    ~BackgroundSaver(); // calls Finish

    /// Saves the store as it is now. That replaces an earlier save which hasn't begun.
    void Save(const KESPlayerPrefs& store);
    /// True until `Update` has found the save on the disk, or has reported that it can't be saved.
    bool IsBusy() const { return running || waiting; }
    /// Once a frame: takes the next step if the other thread is done.
    void Update();
    /// Returns when it is no longer busy.
    void Finish();
    /// Before a newer save on the main thread: drops the save that hasn't begun, and finishes the other.
    void GiveWay();

private:
    struct Running;

    void Begin();
    void End();

    std::unique_ptr<WorkerThread> worker;
    std::unique_ptr<Running> running;
    std::unique_ptr<KESPlayerPrefs> waiting;
};

} // namespace vorpex
