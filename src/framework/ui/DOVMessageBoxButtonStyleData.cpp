/*
 * Looks up the style of a message-box button by colour, from one list for phones and one for
 * tablets, both indexed by the colour's enum value.
 */
#include "framework/ui/DOVMessageBoxButtonStyleData.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVMessageBoxButtonStyleData);

void DOVMessageBoxButtonStyleData::Initialize()
{
    phoneStyles.assign(std::size(EnumNames<MessageBoxButtonColor>::ROWS), {});
    tabletStyles = phoneStyles;
}

const DOVMessageBoxButtonStyle& DOVMessageBoxButtonStyleData::styleForColor(MessageBoxButtonColor color,
                                                                            bool isTablet) const
{
    const auto& styles = isTablet ? tabletStyles : phoneStyles;
    const auto index = static_cast<std::size_t>(color);
    // A list shorter than the enum is allowed: with three entries, Gold at index 4 gets the
    // fallback. The reference points into this asset and lasts only while its lists are unchanged.
    return index < styles.size() ? styles[index] : fallbackStyle;
}

void DOVMessageBoxButtonStyle::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sprite, textColor, textMaterial);
}

void DOVMessageBoxButtonStyleData::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    VORPEX_FIELDS(fields, fallbackStyle, phoneStyles, tabletStyles);
}

} // namespace vorpex
