#pragma once

#include "platform/base/Listener.h"

#include <memory>
#include <utility>

namespace vorpex
{

/// Ignores all answers after the first, since some libraries answer twice.
template <class... Answer> Listener<Answer...> FirstAnswerOnly(Listener<Answer...> argListener)
{
    const auto listener = std::make_shared<Listener<Answer...>>(std::move(argListener));
    return [listener](Answer... answer) { std::exchange(*listener, {})(answer...); };
}

} // namespace vorpex
