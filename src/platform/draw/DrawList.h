// What one camera draws in one frame: triangles in world space, batched by texture and material.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"

#include <cstdint>
#include <memory>
#include <span>

namespace vorpex
{

struct Vertex {
    Vector2 position;
    Vector2 uv;
    Color32 color;
    Color32 add{0, 0, 0, 0}; // added after the texture's colour: flashes; for text see GlyphField
};

/// Textures and materials must live until the list has been drawn or cleared.
class DrawList
{
public:
    DrawList();
    ~DrawList();

    /// Null texture: plain white. Null material: the default one.
    void Triangles(const Texture* texture, const Material* material, std::span<const Vertex> vertices,
                   std::span<const std::uint16_t> indices);
    /// Corners: bottom left, top left, top right, bottom right.
    void Quad(const Texture* texture, const Material* material, const Vertex (&corners)[4]);

    /// Sprites in a local rectangle. Sliced keeps the borders' size, Tiled repeats the middle. A pixel of a
    /// border or tile is `borderScale / pixelsPerUnit` long.
    enum class Fill { Stretched, Sliced, Tiled };
    void DrawSprite(const Sprite& sprite, const Affine2D& transform, const Rect& rect, Color color,
                    Fill fill = Fill::Stretched, const Material* material = nullptr, float borderScale = 1);

    /// What the camera sees of the world, so that a renderer with many pieces can leave out the others.
    void SetView(const Rect& worldRect);
    bool IsInView(const Rect& worldRect) const;

    /// Nothing shows outside this world rectangle until popped; nests.
    void PushClip(const Rect& worldRect);
    void PopClip();
    /// Multiplies the alpha of all that follows, for canvas groups. `Alone` ignores the alphas pushed before.
    enum class Blend { WithOuter, Alone };
    void PushAlpha(float alpha, Blend blend = Blend::WithOuter);
    void PopAlpha();
    float Alpha() const;

    /// What is drawn between Begin and End isn't seen but becomes part of the mask, where its texture's alpha
    /// reaches the cutoff. Masks come before what they show or hide.
    void BeginMaskShape(float alphaCutoff = 0.5f);
    void EndMaskShape();
    /// What is drawn between Push and Pop shows only inside (or outside) the mask.
    enum class MaskSide { Inside, Outside };
    void PushMasked(MaskSide side);
    void PopMasked();

    /// Note the count before drawing, then pass it to MoveSince to move what was drawn in between.
    std::size_t VertexCount() const;
    void MoveSince(std::size_t numVertices, Vector2 worldOffset);

    void Clear();

private:
    friend class RenderDevice;
    struct Data;
    std::unique_ptr<Data> data;
};

} // namespace vorpex
