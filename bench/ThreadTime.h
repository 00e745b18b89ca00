// A clock for benchmarks that other programs on the machine don't advance.
#pragma once

#include <ctime>

namespace vorpex
{

/// The processor time that this thread has used.
inline double ThreadMilliseconds()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

} // namespace vorpex
