// A sprite in the world.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/draw/DrawList.h"
#include "platform/draw/Material.h"
#include "platform/draw/Renderer.h"
#include "platform/draw/Texture.h"

#include <memory>

namespace vorpex
{

enum class Masking { None, VisibleInside, VisibleOutside };
VORPEX_ENUM_NAMES(Masking, None, VisibleInside, VisibleOutside);
VORPEX_ENUM_NAMES(DrawList::Fill, Stretched, Sliced, Tiled);

class SpriteRenderer : public Renderer
{
public:
    std::shared_ptr<Sprite> sprite;
    Color color;
    std::shared_ptr<Material> material; // null: the default one
    DrawList::Fill fill = DrawList::Fill::Stretched;
    Vector2 size; // in local units; zero: the sprite's own
    Masking masking = Masking::None;

    /// Where the sprite lies around its pivot.
    Rect LocalRect() const;

    void Draw(DrawList& list) override;
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;
};

/// The upright rectangle around a transformed one.
Rect BoundsOf(const Affine2D& transform, const Rect& localRect);

/// Shows or hides parts of the sprites that ask for it, by the shape of its own sprite.
class SpriteMask : public Renderer
{
public:
    std::shared_ptr<Sprite> sprite;
    float alphaCutoff = 0.2f;

    bool IsMask() const override { return true; }
    void Draw(DrawList& list) override;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
