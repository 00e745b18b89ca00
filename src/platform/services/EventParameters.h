#pragma once

#include "platform/base/OrderedMap.h"

#include <string>

namespace vorpex
{

/// The parameters of an analytics event, for the services that take texts only.
using EventParameters = OrderedMap<std::string, std::string>;

} // namespace vorpex
