// Calling callbacks that may be absent.
#pragma once

#include "platform/base/Listener.h"

#include <functional>
#include <utility>

namespace vorpex::DelegateExtensions
{

/// Calls a function, a listener or anything else that tests false when it is absent.
template <class Callback, class... Args> void InvokeNullCheck(const Callback& source, Args&&... parameters)
{
    if (source)
        source(std::forward<Args>(parameters)...);
}

/// For buttons and other controls; an absent function gives an absent listener.
template <class... Args> Listener<Args...> ConvertToEngineAction(std::function<void(Args...)> source)
{
    return source ? Listener<Args...>(std::move(source)) : Listener<Args...>();
}

} // namespace vorpex::DelegateExtensions
