// Work for the main thread, from any thread.
#pragma once

#include <functional>

namespace vorpex
{

/// What is posted runs in a later frame, never inside the call, in the order of posting. An exception is
/// logged and the next piece of work goes on.
class MainThread
{
public:
    static void Post(std::function<void()> work);
    /// Once at the start of each frame. What is posted meanwhile waits for the next.
    static void RunPosted();
};

} // namespace vorpex
