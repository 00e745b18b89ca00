// Log statements as a mail.
#pragma once

#include <string>
#include <vector>

namespace vorpex
{

/// In the order of the list. Long analytics events are shortened, and so is the whole.
std::string LogMailBody(const std::vector<std::string>& statements);

} // namespace vorpex
