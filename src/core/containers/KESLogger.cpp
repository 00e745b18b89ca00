/*
 * Turns reported errors, warnings and exceptions into text and hands them to the registered
 * callbacks. Errors and exceptions both pass through WriteError, which writes the platform's log
 * before it tells the error listeners. An exception also gets a stack trace with demangled names,
 * and its object then goes to the exception listeners. Resolved frames are kept in a table shared
 * by all threads behind a mutex.
 */
#include "core/containers/KESLogger.h"

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <execinfo.h>
#include <mutex>
#include <unordered_map>

namespace vorpex
{
namespace
{

std::string Demangled(const char* symbol)
{
    int status = 0;
    // The demangler allocates its result with malloc, hence std::free as the deleter.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, &status),
                                                      std::free);
    // A name that can't be demangled, such as "main", comes back unchanged.
    return status == 0 && name ? name.get() : symbol;
}

/// "program(mangled+0x12) [0x…]" with a readable name.
std::string ReadableFrame(std::string frame)
{
    const std::size_t open = frame.find('(');
    const std::size_t plus = frame.find('+', open);
    // A frame without a symbol, such as "program(+0x12)", has the plus right behind the
    // parenthesis and stays as it is.
    if (open == std::string::npos || plus == std::string::npos || plus == open + 1)
        return frame;
    const std::string symbol = frame.substr(open + 1, plus - open - 1);
    return frame.replace(open + 1, symbol.size(), Demangled(symbol.c_str()));
}

/// The system takes milliseconds to find a name, and errors may come by the thousand.
std::string FrameAt(void* address)
{
    static std::mutex mutex;
    static auto& known = *new std::unordered_map<void*, std::string>; // lives on for errors at the very end
    const std::lock_guard lock(mutex);
    // The lookup inserts an empty text for a new address; empty therefore means not resolved yet.
    std::string& frame = known[address];
    if (frame.empty()) {
        // backtrace_symbols returns the pointer array and its strings in one allocation, so a
        // single free releases both.
        const std::unique_ptr<char*, void (*)(void*)> symbol(backtrace_symbols(&address, 1), std::free);
        frame = symbol ? ReadableFrame(*symbol) : "unknown";
    }
    return frame;
}

/// C++ exceptions carry no stack, so this is the one of the place that reports them.
std::string StackTrace()
{
    constexpr int MOST = 24;
    // Counts StackTrace, WriteException and the public method that called it; another layer
    // between them needs a higher number.
    constexpr int OWN_FRAMES = 3; // this function and the logger's
    void* frames[MOST];
    const int count = backtrace(frames, MOST);
    std::string trace;
    for (int i = OWN_FRAMES; i < count; ++i)
        trace += "\n  at " + FrameAt(frames[i]);
    return trace;
}

} // namespace

CallbackList<const std::string&> KESLogger::onErrorLogged;
CallbackList<const std::string&> KESLogger::onWarningLogged;
CallbackList<const std::exception&> KESLogger::onExceptionLogged;

KESLogger::VQException::VQException(std::string_view name, std::string_view reason,
                                    std::exception_ptr original, const std::exception& details)
    : originalException(std::move(original)),
      message(Format("{0} : {1} : {2} : {3}", TypeName(typeid(details)), details.what(), name, reason))
{
}

void KESLogger::LogError(const FormatArgument& message)
{
    WriteError(ToText(message));
}

void KESLogger::LogWarning(const FormatArgument& message)
{
    if (onWarningLogged)
        onWarningLogged(ToText(message));
}

void KESLogger::LogException(const std::exception& ex)
{
    WriteException(TypeName(typeid(ex)), ex.what(), ex);
}

void KESLogger::LogExceptionWithDetails(std::string_view name, std::string_view reason,
                                        const std::exception& ex)
{
    // The wrapper lives only until this method returns, so listeners must not keep a reference to
    // it.
    const VQException wrapper(name, reason, std::current_exception(), ex);
    WriteException(Format("{0} : {1}", name, reason), Format("{0} : {1}", TypeName(typeid(ex)), ex.what()),
                   wrapper);
}

void KESLogger::WriteError(const std::string& text)
{
    // The qualifier matters: a plain LogError would find the member, which calls WriteError again
    // without end.
    vorpex::LogError(text);
    if (onErrorLogged)
        onErrorLogged("[VQError] " + text);
}

void KESLogger::WriteException(std::string_view name, std::string_view reason, const std::exception& ex)
{
    // Error listeners thus hear of an exception as text before exception listeners receive the
    // object.
    WriteError(Format("[VQException] {0}:\n{1}{2}", name, reason, StackTrace()));
    onExceptionLogged(ex);
}

} // namespace vorpex
