// What the local stand-ins share.
#pragma once

#include "platform/base/Listener.h"
#include "platform/device/MainThread.h"

#include <string>
#include <string_view>
#include <type_traits>

namespace vorpex
{

/// Adds "ads: show interstitial" to `services.log` in the data folder, which starts anew with each run.
void LogServiceCall(std::string_view service, const std::string& call);

/// Calls the listener in a later frame.
template <class... Args>
void AnswerLater(const Listener<Args...>& listener, std::type_identity_t<Args>... answer)
{
    MainThread::Post([listener, ... answer = std::decay_t<Args>(answer)] { listener(answer...); });
}

} // namespace vorpex
