/*
 * Turns an asset's three colours into the ColorBlock that controls take; anything else in the
 * block stays as ColorBlock constructs it.
 */
#include "core/ui/widgets/KESStateColors.h"

namespace vorpex
{

VORPEX_DATA_ASSET(KESStateColors);

KESStateColors::operator ColorBlock() const
{
    ColorBlock block;
    block.normalColor = normalColor;
    block.highlightedColor = highlightedColor;
    block.disabledColor = disabledColor;
    return block;
}

void KESStateColors::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    VORPEX_FIELDS(fields, normalColor, highlightedColor, disabledColor);
}

} // namespace vorpex
