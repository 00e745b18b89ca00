// The platform's own log: standard error, and a place for tests to listen.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace vorpex
{

enum class LogLevel { Info, Warning, Error };

void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);
/// Since the program started, whoever received them.
int LoggedErrorCount();

/// Receives every line from any thread. Returns the sink that was there before.
using LogSink = std::function<void(LogLevel, std::string_view)>;
LogSink SetLogSink(LogSink sink);

/// Collects the log's lines as long as it lives, in place of printing them. It hides no error: those that
/// neither `Text` returned nor `Contains` found go on to the previous sink when it is cleared or ends.
class LogCapture
{
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    /// All lines so far, each behind "error: ", "warning: " or "info: " and ended by a line break.
    std::string Text() const;
    bool Contains(std::string_view part) const;
    void Clear();

private:
    struct Lines;
    std::shared_ptr<Lines> lines;
    LogSink previous;
};

} // namespace vorpex
