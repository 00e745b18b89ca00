/*
 * Sets an environment variable and, when destroyed, puts back its earlier value or removes it if
 * there was none.
 */
#pragma once

#include <cstdlib>
#include <optional>
#include <string>

namespace vorpex
{

/// A variable of this process, for a while.
class EnvironmentVariable
{
public:
    EnvironmentVariable(std::string argName, const std::string& value) : name(std::move(argName))
    {
        // Copied before the change, because setenv may invalidate the pointer from getenv.
        if (const char* now = std::getenv(name.c_str()))
            previous = now;
        setenv(name.c_str(), value.c_str(), 1);
    }
    ~EnvironmentVariable() { previous ? setenv(name.c_str(), previous->c_str(), 1) : unsetenv(name.c_str()); }
    EnvironmentVariable(const EnvironmentVariable&) = delete;

private:
    std::string name;
    std::optional<std::string> previous;
};

} // namespace vorpex
