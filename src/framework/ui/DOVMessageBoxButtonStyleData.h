#pragma once

#include "platform/base/EnumNames.h"
#include "platform/draw/Material.h"
#include "platform/scene/DataAsset.h"

#include <memory>
#include <vector>

namespace vorpex
{

enum class MessageBoxButtonColor { Blue, Green, Red, Grey, Gold };
VORPEX_ENUM_NAMES(MessageBoxButtonColor, Blue, Green, Red, Grey, Gold);

struct DOVMessageBoxButtonStyle {
    std::shared_ptr<Sprite> sprite;
    Color textColor = Color::White();
    std::shared_ptr<Material> textMaterial;
    void Describe(FieldVisitor& fields);
};

/// How message-box buttons look, by colour.
class DOVMessageBoxButtonStyleData : public DataAsset
{
public:
    DOVMessageBoxButtonStyle fallbackStyle;
    std::vector<DOVMessageBoxButtonStyle> phoneStyles; // in the order of MessageBoxButtonColor
    std::vector<DOVMessageBoxButtonStyle> tabletStyles;

    /// One empty style for each colour.
    void Initialize();
    const DOVMessageBoxButtonStyle& styleForColor(MessageBoxButtonColor color, bool isTablet) const;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
