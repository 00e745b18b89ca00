/*
 * Asks the C++ ABI's demangler for a type's readable name and cuts the project's own namespace off
 * its front.
 */
#include "platform/base/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <string_view>

namespace vorpex
{

std::string TypeName(std::type_index type)
{
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    // A failed demangling leaves a null pointer; the raw name serves then.
    std::string_view text = name ? name.get() : type.name();
    constexpr std::string_view OURS = "vorpex::";
    if (text.starts_with(OURS))
        text.remove_prefix(OURS.size());
    return std::string(text);
}

} // namespace vorpex
