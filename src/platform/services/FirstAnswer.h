#pragma once

#include "platform/base/Listener.h"

#include <memory>
#include <utility>

namespace vorpex
{

/// Ignores all answers after the first, since some libraries answer twice.
template <class... Answer> Listener<Answer...> FirstAnswerOnly(Listener<Answer...> listener)
{
    const auto once = std::make_shared<Listener<Answer...>>(std::move(listener));
    return [once](Answer... answer) { std::exchange(*once, {})(answer...); };
}

} // namespace vorpex
