/*
 * Lists the icons of the asset as named fields, one for each toolbar slot.
 */
#include "framework/ui/toolbar/DOVToolbarIconSet.h"

#include "platform/draw/Texture.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVToolbarIconSet);

void DOVToolbarIconSet::Describe(FieldVisitor& fields)
{
    // Keep the order of DOVToolbarButtonSlot, since GetIconForSlot uses the slot as index.
    constexpr const char* NAMES[] = {"farLeftButtonIcon", "midLeftButtonIcon", "centerButtonIcon",
                                     "midRightButtonIcon", "farRightButtonIcon"};
    for (std::size_t i = 0; i < icons.size(); ++i)
        fields(NAMES[i], icons[i]);
}

} // namespace vorpex
