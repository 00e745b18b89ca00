#pragma once

#include "ThreadTime.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

namespace vorpex
{

/// A stopwatch for frames that counts waiting for the disk, but not waiting for a processor. Runs from its
/// creation, on the main thread.
class FrameClock
{
public:
    double ProcessorMilliseconds() const { return ThreadMilliseconds() - processorStart; }
    /// By the wall clock, less the time in which the thread was ready and other programs had the processors.
    double Milliseconds() const
    {
        const double processor = ProcessorMilliseconds();
        const std::chrono::duration<double, std::milli> wall = std::chrono::steady_clock::now() - wallStart;
        return std::max(processor, wall.count() - (QueuedMilliseconds() - queuedStart));
    }

private:
    /// 0 on a system that doesn't tell.
    static double QueuedMilliseconds()
    {
        static const int file = open("/proc/thread-self/schedstat", O_RDONLY | O_CLOEXEC);
        char text[80] = {};
        double nanoseconds = 0;
        if (pread(file, text, sizeof text - 1, 0) > 0)
            std::sscanf(text, "%*f %lf", &nanoseconds);
        return nanoseconds / 1e6;
    }

    const double queuedStart = QueuedMilliseconds();
    const std::chrono::steady_clock::time_point wallStart = std::chrono::steady_clock::now();
    const double processorStart = ThreadMilliseconds();
};

} // namespace vorpex
