#pragma once

#include "platform/draw/Renderer.h"
#include "platform/text/TextBlock.h"

namespace vorpex
{

/// A text in the world: scores, cheers, numbers on the map. Stands around its object's position as its
/// alignment says. Sizes are units of its object's own space, so a small scale allows sizes as in the
/// interface.
class WorldText : public Renderer, public TextBlock
{
public:
    Color color = Color::White();

    const std::shared_ptr<Material>& GetMaterial() const { return material; }
    void SetTextMaterial(std::shared_ptr<Material> argMaterial) override
    {
        material = std::move(argMaterial);
    }

    void Draw(DrawList& list) override;
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

protected:
    Rect TextBox() const override;

private:
    Vector2 boxSize; // without a width the text doesn't wrap
    std::shared_ptr<Material> material;
};

} // namespace vorpex
