#pragma once

#include "platform/base/Listener.h"

#include <string>

namespace vorpex
{

/// Collects what happened before a crash.
class CrashReportService
{
public:
    virtual ~CrashReportService() = default;
    /// Starts the back end; an empty error means that it is ready. Answers on any thread.
    virtual void Start(Listener<const std::string& /*error*/> onStarted) = 0;
    virtual void SetCollecting(bool isCollecting) = 0;
    virtual void Log(const std::string& line) = 0;
    virtual void RecordException(const std::string& description) = 0;
    virtual void SetKey(const std::string& key, const std::string& value) = 0;
};

} // namespace vorpex
