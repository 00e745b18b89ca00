#pragma once

#include "platform/base/EnumNames.h"
#include "platform/ui/Graphic.h"

namespace vorpex
{

/// A sprite in an interface rectangle. Fills its rectangle. In layout groups it keeps the size that it has.
class Image : public Graphic
{
public:
    enum class Type { Simple, Sliced, Tiled, Filled };
    enum class FillMethod { Horizontal, Vertical, Radial };

    Type type = Type::Simple; // a sprite without borders is never sliced
    /// Simple and filled images keep the sprite's proportions inside the rectangle.
    bool keepsAspectRatio = false;
    /// Larger values make the borders of sliced and tiled images thinner.
    float borderDivisor = 1;

    /// For Type::Filled. A sprite with borders is drawn as a shorter sliced bar, so that its ends keep their
    /// shape.
    FillMethod fillMethod = FillMethod::Horizontal;
    float fillAmount = 1; // 0..1; horizontal from the left, vertical from the bottom, radial from the top
    bool fillReversed = false; // from the other side; radial: counter-clockwise

    const std::shared_ptr<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(std::shared_ptr<Sprite> argSprite) { sprite = std::move(argSprite); }
    /// Shown in place of the sprite until set to null.
    void SetOverrideSprite(std::shared_ptr<Sprite> argSprite) { overrideSprite = std::move(argSprite); }
    const std::shared_ptr<Sprite>& ShownSprite() const { return overrideSprite ? overrideSprite : sprite; }

    void Draw(DrawList& list) override;
    void Describe(FieldVisitor& fields) override;

private:
    Rect DrawnRect(const Sprite& shown) const;
    void DrawFilled(DrawList& list, const Sprite& shown) const;
    void DrawBar(DrawList& list, const Sprite& shown, float part) const;

    std::shared_ptr<Sprite> sprite;
    std::shared_ptr<Sprite> overrideSprite;
};
VORPEX_ENUM_NAMES(Image::Type, Simple, Sliced, Tiled, Filled);
VORPEX_ENUM_NAMES(Image::FillMethod, Horizontal, Vertical, Radial);

} // namespace vorpex
