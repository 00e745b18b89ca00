// Work for the main thread, from any thread.
#pragma once

#include "platform/base/Listener.h"

#include <functional>
#include <type_traits>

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

/// Calls the listener in a later frame.
template <class... Args>
void AnswerLater(const Listener<Args...>& listener, std::type_identity_t<Args>... answer)
{
    MainThread::Post([listener, ... answer = std::decay_t<Args>(answer)] { listener(answer...); });
}

} // namespace vorpex
