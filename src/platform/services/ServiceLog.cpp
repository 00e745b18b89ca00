#include "platform/services/ServiceLog.h"

#include "platform/device/DataFolder.h"

#include <fstream>
#include <mutex>

namespace vorpex
{

void LogServiceCall(std::string_view service, const std::string& call)
{
    static std::mutex mutex; // errors of other threads are reported too
    const std::lock_guard lock(mutex);
    static std::ofstream stream;
    static Path openFile;
    const Path file = DataFolder() / "services.log";
    if (openFile != file) {
        stream = std::ofstream(file);
        openFile = file;
    }
    stream << service << ": " << call << std::endl; // flushed, so that it tells of the moments before a crash
}

} // namespace vorpex
