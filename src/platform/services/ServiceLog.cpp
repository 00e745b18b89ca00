#include "platform/services/ServiceLog.h"

#include "platform/device/DataFolder.h"

#include <condition_variable>
#include <cstdlib>
#include <fstream>
#include <mutex>
#include <thread>
#include <utility>

namespace vorpex
{
namespace
{

/// Callers only append to a buffer; a thread of its own takes that to the file.
class ServiceLogWriter
{
public:
    /// Never destroyed, since static objects log while the program ends.
    static ServiceLogWriter& Shared()
    {
        static ServiceLogWriter& writer = *new ServiceLogWriter;
        return writer;
    }

    void Add(std::string_view service, const std::string& call)
    {
        FollowDataFolder();
        {
            const std::lock_guard lock(bufferMutex);
            if (buffer.size() >= SERVICE_LOG_LIMIT_BYTES) { // the disk can't keep up
                ++lostLines;
                return;
            }
            buffer.append(service).append(": ").append(call) += '\n';
        }
        hasLines.notify_one();
    }

    void Flush()
    {
        const std::lock_guard lock(fileMutex);
        WriteBuffer();
    }

    void Erase()
    {
        FollowDataFolder();
        const std::lock_guard lock(fileMutex);
        WriteBuffer();
        StartAnew();
    }

private:
    ServiceLogWriter()
    {
        std::thread(&ServiceLogWriter::Run, this).detach();
        std::atexit(FlushServiceLog);
    }

    void Run()
    {
        for (;;) {
            std::unique_lock lock(bufferMutex);
            hasLines.wait(lock, [this] { return !buffer.empty(); });
            lock.unlock();
            Flush();
            // Lines come in bursts, and waking this thread for each would cost more than the line itself.
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }

    /// Begins the log with the first line, and anew when a test moves the data folder.
    void FollowDataFolder()
    {
        const std::lock_guard folderLock(folderMutex);
        if (folder.native() == DataFolder().native())
            return;
        const std::lock_guard fileLock(fileMutex);
        if (!folder.empty())
            WriteBuffer();
        folder = DataFolder();
        StartAnew();
    }

    void StartAnew()
    {
        std::error_code ignored; // there need not be one
        std::filesystem::remove(folder / OLDER_FILE_NAME, ignored);
        OpenEmptyFile();
    }

    void OpenEmptyFile()
    {
        file = std::ofstream(folder / FILE_NAME);
        LetOnlyOwnerRead(folder / FILE_NAME);
        fileBytes = 0;
    }

    void WriteBuffer()
    {
        std::string lines;
        {
            const std::lock_guard lock(bufferMutex);
            lines.swap(buffer);
            if (lostLines > 0)
                lines += "log: " + std::to_string(std::exchange(lostLines, 0)) + " lines are missing here\n";
        }
        if (lines.empty())
            return;
        if (!HasSpareRoom())
            return StartAnew();
        if (fileBytes + lines.size() > SERVICE_LOG_LIMIT_BYTES) {
            std::error_code ignored; // then the older lines are lost
            std::filesystem::rename(folder / FILE_NAME, folder / OLDER_FILE_NAME, ignored);
            OpenEmptyFile();
        }
        fileBytes += lines.size();
        if (!(file << lines << std::flush)) // flushed, so that the last lines before a crash are kept
            StartAnew();
    }

    /// Leaves the rest of a full disk to the player's saves.
    bool HasSpareRoom() const
    {
        constexpr std::uintmax_t SPARE_BYTES = 16 << 20;
        std::error_code unknown;
        return std::filesystem::space(folder, unknown).available >= SPARE_BYTES; // huge if unknown
    }

    // The folder may be shared with other programs, which have a services.log, too.
    static constexpr const char* FILE_NAME = "vorpex-services.log";
    static constexpr const char* OLDER_FILE_NAME = "vorpex-services.old.log";

    // The mutexes are taken in this order. Changing the folder takes the first two.
    std::mutex folderMutex;
    Path folder;

    std::mutex fileMutex;
    std::ofstream file;
    std::size_t fileBytes = 0;

    std::mutex bufferMutex;
    std::condition_variable hasLines;
    std::string buffer;
    int lostLines = 0;
};

} // namespace

void LogServiceCall(std::string_view service, const std::string& call)
{
    ServiceLogWriter::Shared().Add(service, call);
}

void FlushServiceLog()
{
    ServiceLogWriter::Shared().Flush();
}

void EraseServiceLog()
{
    ServiceLogWriter::Shared().Erase();
}

std::string ReadServiceLog()
{
    FlushServiceLog();
    return ReadFile(DataFolder() / "vorpex-services.log").value_or("");
}

} // namespace vorpex
