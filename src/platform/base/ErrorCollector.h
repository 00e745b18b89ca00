#pragma once

#include <string>
#include <vector>

namespace vorpex
{

/// For readers that turn the complaints of the code below them into one answer. Collects this thread's errors
/// as long as it lives, in place of logging and counting them.
class ErrorCollector
{
public:
    ErrorCollector();
    ~ErrorCollector();
    ErrorCollector(const ErrorCollector&) = delete;

    std::vector<std::string> errors;

private:
    ErrorCollector* previous;
};

} // namespace vorpex
