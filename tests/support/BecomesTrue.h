// For what another thread or program does; what happens in frames is awaited in frames.
#pragma once

#include <chrono>
#include <functional>
#include <thread>

namespace vorpex
{

/// Looks each millisecond, with a `step` in between. Gives up after two minutes, since a busy machine may
/// need one.
[[nodiscard]] inline bool BecomesTrue(const std::function<bool()>& condition,
                                      const std::function<void()>& step = {})
{
    using namespace std::chrono_literals;
    const auto end = std::chrono::steady_clock::now() + 2min;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        std::this_thread::sleep_for(1ms);
        if (step)
            step();
    }
    return true;
}

} // namespace vorpex
