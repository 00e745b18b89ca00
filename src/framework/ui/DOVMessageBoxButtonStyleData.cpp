#include "framework/ui/DOVMessageBoxButtonStyleData.h"

namespace vorpex
{
namespace
{
const RegisterDataAsset<DOVMessageBoxButtonStyleData> registration("DOVMessageBoxButtonStyleData");
}

void DOVMessageBoxButtonStyleData::Initialize()
{
    phoneStyles.assign(std::size(EnumNames<MessageBoxButtonColor>::rows), {});
    tabletStyles = phoneStyles;
}

const DOVMessageBoxButtonStyle& DOVMessageBoxButtonStyleData::styleForColor(MessageBoxButtonColor argColor,
                                                                            bool argIsTablet) const
{
    const auto& styles = argIsTablet ? tabletStyles : phoneStyles;
    const auto index = static_cast<std::size_t>(argColor);
    return index < styles.size() ? styles[index] : fallbackStyle;
}

void DOVMessageBoxButtonStyle::Describe(FieldVisitor& fields)
{
    fields("sprite", sprite);
    fields("textColor", textColor);
    fields("textMaterial", textMaterial);
}

void DOVMessageBoxButtonStyleData::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    fields("fallbackStyle", fallbackStyle);
    fields("phoneStyles", phoneStyles);
    fields("tabletStyles", tabletStyles);
}

} // namespace vorpex
