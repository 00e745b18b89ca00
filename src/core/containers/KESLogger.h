#pragma once

#include "core/containers/CallbackList.h"
#include "platform/base/Format.h"

#include <exception>
#include <string>
#include <vector>

namespace vorpex
{

/// Where the game reports errors and exceptions. Crash reporting listens here.
class KESLogger
{
public:
    enum class LogType { Log = 2, Warning = 4, Error = 8, All = 255 };
    struct LogHistoryItem {
        LogType type;
        std::string message;
    };
    static constexpr int HISTORY_COUNT = 100;

    /// Wraps another exception with a name and a reason supplied where it was caught.
    class VQException : public std::exception
    {
    public:
        VQException(std::string_view name, std::string_view reason, std::exception_ptr original,
                    const std::exception& details);
        const char* what() const noexcept override { return message.c_str(); }

        std::exception_ptr originalException; // null when only a reference to it was known

    private:
        std::string message;
    };

    /// Errors as text, behind "[VQError] ".
    static CallbackList<const std::string&> onErrorLogged;
    static CallbackList<const std::string&> onWarningLogged;
    static CallbackList<const std::exception&> onExceptionLogged;

    /// Writes the value's text as it stands: braces have no meaning here.
    static void LogError(const FormatArgument& message);
    template <class... Args> static void LogErrorFormat(std::string_view message, const Args&... args)
    {
        WriteError(Format(message, args...));
    }
    template <class... Args> static void FailFormat(std::string_view formatString, const Args&... formatObjs)
    {
        WriteError(Format(formatString, formatObjs...));
    }
    /// Reaches the listeners only, never the log.
    static void LogWarning(const FormatArgument& message);

    /// Best called inside the catch block: the original is kept for those who want to throw it again.
    static void LogException(const std::exception& ex);
    static void LogExceptionWithDetails(std::string_view name, std::string_view reason,
                                        const std::exception& ex);

    // Trace messages. This build discards them.
    template <class... Args> static void Log(const Args&...) {}
    template <class... Args> static void LogFormat(const Args&...) {}
    template <class... Args> static void LogWarningFormat(const Args&...) {}
    template <class... Args> static void AssertFormat(const Args&...) {}
    static void LogToDeviceOnly(const FormatArgument&) {}
    static void FillListWithHistory(LogType, std::vector<LogHistoryItem>&, int = HISTORY_COUNT) {}
    static void ClearLog() {}

private:
    static void WriteError(const std::string& text);
    static void WriteException(std::string_view name, std::string_view reason, const std::exception& ex);
};

} // namespace vorpex
