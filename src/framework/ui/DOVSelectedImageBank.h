#pragma once

#include "core/ui/widgets/HotSwapping.h"

namespace vorpex
{

enum class SelectedImages { Selected, NotSelected };
VORPEX_ENUM_NAMES(SelectedImages, Selected, NotSelected);

/// The two pictures of something that can be chosen.
class DOVSelectedImageBank : public KESTypedHotSwapImageBank<SelectedImages>
{
};

} // namespace vorpex
