#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

/// Which wording of a title the player has chosen. The numbers stand in saves.
enum class KESGender { Unknown = 0, Female = 1, Male = 2 };
VORPEX_ENUM_NAMES(KESGender, Unknown, Female, Male);

} // namespace vorpex
