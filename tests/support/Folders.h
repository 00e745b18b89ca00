// Where the checkout and its build lie. Only this file's source knows, so all others compile alike
// everywhere.
#pragma once

#include "platform/base/Files.h"

namespace vorpex
{

Path SourceFolder();
Path BuildFolder();

} // namespace vorpex
