// Class names for messages.
#pragma once

#include <string>
#include <typeindex>
#include <typeinfo>

namespace vorpex
{

/// "vorpex::GuideLineView" is written as "GuideLineView".
std::string TypeName(std::type_index type);

} // namespace vorpex
