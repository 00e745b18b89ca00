#pragma once

#include "support/TemporaryFolder.h"

#include <sys/mount.h>

#include <utility>

namespace vorpex
{

/// A folder that can drop out as a drive does: an empty folder stays in its place. Only root can have one.
class TemporaryDrive : public TemporaryFolder
{
public:
    TemporaryDrive() { Connect(); }
    ~TemporaryDrive() { Disconnect(); }

    bool IsConnected() const { return isConnected; }
    void Connect()
    {
        isConnected = ::mount(Path(content).c_str(), Path(*this).c_str(), "", MS_BIND, "") == 0;
    }
    void Disconnect()
    {
        if (std::exchange(isConnected, false))
            ::umount2(Path(*this).c_str(), MNT_DETACH);
    }

private:
    const TemporaryFolder content;
    bool isConnected = false;
};

} // namespace vorpex
