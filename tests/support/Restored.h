// Shared state that a test may change.
#pragma once

#include "platform/base/DateTime.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Settings.h"

namespace vorpex
{

/// Puts the value back at its end.
template <class T> class Restored
{
public:
    explicit Restored(T& argValue) : value(argValue), before(argValue) {}
    ~Restored() { value = before; }
    Restored(const Restored&) = delete;
    T* operator->() const { return &value; }

private:
    T& value;
    T before;
};

/// A base for tests that set the clock, the settings or the device's facts.
struct ChangeableDevice {
    ~ChangeableDevice() { Clock::Release(); }
    Restored<Settings> settings{Settings::Shared()};
    Restored<DeviceFacts> device{DeviceFacts::Current()};
};

} // namespace vorpex
