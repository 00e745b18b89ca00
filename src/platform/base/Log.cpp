/*
 * Sends each line to a replaceable sink, or to standard error while that sink is empty. Write
 * copies the sink under a mutex and calls the copy after releasing it. LogError first looks for a
 * collector on its own thread; a collected error is neither counted nor written. LogCapture
 * installs a sink that fills a shared block of lines, and hands errors nobody read to the sink it
 * replaced.
 */
#include "platform/base/Log.h"

#include "platform/base/ErrorCollector.h"

#include <atomic>
#include <cstdio>
#include <mutex>
#include <utility>
#include <vector>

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

// Created on first use, as is the sink, so that logging also works while other static objects are
// still being built.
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

std::atomic<int> numErrorsLogged = 0;
thread_local ErrorCollector* errorCollector = nullptr;

void WriteTo(const LogSink& sink, LogLevel level, std::string_view text)
{
    if (sink) {
        sink(level, text);
        return;
    }
    const std::string line = Line(level, text);
    std::fwrite(line.data(), 1, line.size(), stderr);
}

void Write(LogLevel level, std::string_view text)
{
    LogSink sink;
    {
        const std::lock_guard lock(SinkMutex());
        sink = Sink();
    }
    // Called without the lock, so that a sink may log or change the sink itself.
    WriteTo(sink, level, text);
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

// Collectors nest like a stack on their thread: the newest receives the errors and its end
// reinstates the one before, so they must end in reverse order.
ErrorCollector::ErrorCollector() : previous(std::exchange(errorCollector, this)) {}

ErrorCollector::~ErrorCollector()
{
    errorCollector = previous;
}

void LogError(std::string_view text)
{
    if (errorCollector) {
        errorCollector->errors.emplace_back(text);
        return;
    }
    ++numErrorsLogged;
    Write(LogLevel::Error, text);
}

int LoggedErrorCount()
{
    return numErrorsLogged;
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
    std::vector<std::string> unreadErrors;
};

LogCapture::LogCapture() : lines(std::make_shared<Lines>())
{
    // The sink shares ownership of the lines, since another thread may have copied it and still
    // call it after the capture is gone.
    previous = SetLogSink([lines = lines](LogLevel level, std::string_view text) {
        const std::lock_guard lock(lines->mutex);
        lines->text += Line(level, text);
        if (level == LogLevel::Error)
            lines->unreadErrors.emplace_back(text);
    });
}

LogCapture::~LogCapture()
{
    // The old sink returns first, so that Clear finds nearly every line already in. Nested
    // captures must end in reverse order.
    SetLogSink(previous);
    Clear();
}

std::string LogCapture::Text() const
{
    const std::lock_guard lock(lines->mutex);
    // Whoever gets the whole text counts as having read every error in it.
    lines->unreadErrors.clear();
    return lines->text;
}

bool LogCapture::Contains(std::string_view part) const
{
    const std::lock_guard lock(lines->mutex);
    std::erase_if(lines->unreadErrors, [part](const std::string& error) {
        return Line(LogLevel::Error, error).find(part) != std::string::npos;
    });
    return lines->text.find(part) != std::string::npos;
}

void LogCapture::Clear()
{
    std::vector<std::string> unreadErrors;
    {
        const std::lock_guard lock(lines->mutex);
        lines->text.clear();
        unreadErrors = std::exchange(lines->unreadErrors, {});
    }
    // Passed on without the lock, as the previous sink may log in turn. WriteTo bypasses LogError,
    // so no error is counted twice.
    for (const std::string& error : unreadErrors)
        WriteTo(previous, LogLevel::Error, error);
}

} // namespace vorpex
