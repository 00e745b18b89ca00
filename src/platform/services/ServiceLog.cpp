#include "platform/services/ServiceLog.h"

#include "platform/device/DataFolder.h"

#include <fstream>

namespace vorpex
{

void LogServiceCall(std::string_view service, const std::string& call)
{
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
