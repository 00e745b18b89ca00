#include "platform/base/Log.h"

#include <cstdio>
#include <mutex>

namespace vorpex
{
namespace
{

constexpr std::string_view Prefix(LogLevel level)
{
    switch (level) {
    case LogLevel::Info:
        return "info: ";
    case LogLevel::Warning:
        return "warning: ";
    case LogLevel::Error:
        return "error: ";
    }
    return "";
}

std::string Line(LogLevel level, std::string_view text)
{
    std::string line(Prefix(level));
    line += text;
    line += '\n';
    return line;
}

std::mutex& SinkMutex()
{
    static std::mutex mutex;
    return mutex;
}

LogSink& Sink()
{
    static LogSink sink;
    return sink;
}

void Write(LogLevel level, std::string_view text)
{
    LogSink sink;
    {
        const std::lock_guard lock(SinkMutex());
        sink = Sink();
    }
    // Called without the lock, so that a sink may log or change the sink itself.
    if (sink) {
        sink(level, text);
        return;
    }
    const std::string line = Line(level, text);
    std::fwrite(line.data(), 1, line.size(), stderr);
}

} // namespace

void LogInfo(std::string_view text)
{
    Write(LogLevel::Info, text);
}

void LogWarning(std::string_view text)
{
    Write(LogLevel::Warning, text);
}

void LogError(std::string_view text)
{
    Write(LogLevel::Error, text);
}

LogSink SetLogSink(LogSink sink)
{
    const std::lock_guard lock(SinkMutex());
    std::swap(Sink(), sink);
    return sink;
}

struct LogCapture::Lines {
    std::mutex mutex;
    std::string text;
};

LogCapture::LogCapture() : lines(std::make_shared<Lines>())
{
    previous = SetLogSink([lines = lines](LogLevel level, std::string_view text) {
        const std::lock_guard lock(lines->mutex);
        lines->text += Line(level, text);
    });
}

LogCapture::~LogCapture()
{
    SetLogSink(std::move(previous));
}

std::string LogCapture::Text() const
{
    const std::lock_guard lock(lines->mutex);
    return lines->text;
}

bool LogCapture::Contains(std::string_view part) const
{
    return Text().find(part) != std::string::npos;
}

void LogCapture::Clear()
{
    const std::lock_guard lock(lines->mutex);
    lines->text.clear();
}

} // namespace vorpex
