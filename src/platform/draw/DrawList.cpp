/*
 * Records what a camera draws as vertices, indices and batches, which RenderDevice may read as a
 * friend of the class. Each drawing call picks a look and a texture, gets a batch for them from
 * BatchFor, and stores vertices already tinted and faded, so one batch can mix colours. Clips,
 * masks and alpha are stacks: a batch notes the clip and mask on top, while the alpha goes into
 * the vertices. State must therefore be pushed before the drawing it affects, and each pop needs
 * its push.
 */
#include "platform/draw/DrawList.h"

#include "platform/draw/DrawListData.h"
#include "platform/draw/Material.h"
#include "platform/draw/OpenGl.h"
#include "platform/draw/Texture.h"

#include <limits>
#include <stdexcept>

namespace vorpex
{
namespace
{

const MaterialLook& LookOf(const Material* material)
{
    static const MaterialLook plain;
    return material ? material->GetLook() : plain;
}

const Texture* TextureOf(const Texture* texture, const Material* material)
{
    if (texture)
        return texture;
    if (const auto own = material ? material->GetTexture("texture") : nullptr)
        return own.get(); // the material keeps it alive
    return Texture::White().get();
}

/// The colours of a vertex as the sprite program takes them: multiplied by alpha. An alpha of 0 beside
/// colour adds light, so additive and plain sprites share batches.
struct VertexColors {
    Color32 color;
    Color32 add;

    // With a white tint of alpha 0.5 under a list alpha of 0.5, `a` is 0.25 and a plain look
    // stores (0.25, 0.25, 0.25, 0.25). An additive look stores the same colour with alpha 0.
    VertexColors(const MaterialLook& look, Color tint, float alpha)
    {
        const Color c = tint * look.tint;
        const float a = c.a * alpha;
        color = ToColor32({c.r * a, c.g * a, c.b * a, look.isAdditive ? 0 : a});
        add = ToColor32({look.add.r * a, look.add.g * a, look.add.b * a, 0});
    }
};

bool IsSeen(Color32 add)
{
    return (add.r | add.g | add.b) != 0;
}

void PrepareVertex(Vertex& vertex, const MaterialLook& look, float alpha)
{
    vertex.uv += look.textureOffset;
    // Text keeps its colour unmultiplied, and its `add` stays as the caller set it.
    if (look.program == ShaderProgram::Text) {
        vertex.color = ToColor32(ToColor(vertex.color) * look.tint * Color{1, 1, 1, alpha});
        return;
    }
    const Color32 ownAdd = vertex.add;
    const VertexColors colors(look, ToColor(vertex.color), alpha);
    vertex.color = colors.color;
    vertex.add = colors.add;
    if (IsSeen(ownAdd)) {
        // An additive look has stored alpha 0, which would wipe out the vertex's own flash, so the
        // list's alpha scales it instead.
        const float a = look.isAdditive ? alpha : colors.color.a / 255.0f;
        const Color sum = ToColor(vertex.add) + ToColor(ownAdd) * a;
        vertex.add = ToColor32(sum.WithAlpha(0));
    }
}

/// A stretch of a sprite along one axis: where it stands and which texture coordinates it shows.
struct Strip {
    float from, to;
    float textureFrom, textureTo;
};

/// For batches whose pictures may be shrunk by any factor.
constexpr float UNKNOWN_DETAIL = std::numeric_limits<float>::infinity();

constexpr int MOST_TILES = 256; // along one axis; more would be a mistake in the data

/// One axis of a sprite that keeps its borders. Texture coordinates may run backwards.
struct SpriteAxis {
    float from, length;               // in local space
    float textureFrom, textureLength; // texture coordinates
    float pixels;
    float lowBorder, highBorder; // pixels
};

/// Cuts an axis into its borders and its stretched or repeated middle.
void CutIntoStrips(std::vector<Strip>& strips, const SpriteAxis& axis, DrawList::Fill fill, float borderPixel,
                   float tilePixel)
{
    strips.clear();
    if (axis.length <= 0 || axis.pixels <= 0)
        return;
    // Negative when the texture runs backwards, which turns the borders' coordinates around with
    // it.
    const float texturePerPixel = axis.textureLength / axis.pixels;
    const float textureLow = axis.textureFrom + axis.lowBorder * texturePerPixel;
    const float textureTo = axis.textureFrom + axis.textureLength;
    const float textureHigh = textureTo - axis.highBorder * texturePerPixel;
    const float low = axis.from + axis.lowBorder * borderPixel;
    const float to = axis.from + axis.length;
    const float high = to - axis.highBorder * borderPixel;

    if (axis.lowBorder > 0)
        strips.push_back({axis.from, low, axis.textureFrom, textureLow});
    // With 8 pixels, borders of 2 on both sides, pixels of length 1 and an axis 10 long, a tile is
    // 4 long and the middle 6. `tiles` is then 1.5: one whole tile and a second one cut in half.
    const float tile = (axis.pixels - axis.lowBorder - axis.highBorder) * tilePixel;
    const float tiles = tile > 0 ? (high - low) / tile : 0;
    if (fill == DrawList::Fill::Tiled && tiles > 0 && tiles <= MOST_TILES) {
        // A rest below a thousandth of a tile is taken for rounding and gets no strip.
        for (int i = 0; tiles - static_cast<float>(i) > 1e-3f; ++i) {
            const float start = low + static_cast<float>(i) * tile;
            const float shown = std::min(1.0f, tiles - static_cast<float>(i));
            strips.push_back(
                {start, start + shown * tile, textureLow, LerpUnclamped(textureLow, textureHigh, shown)});
        }
    } else if (high - low > axis.length * 1e-4f) {
        // A middle squeezed to a sliver shows one line of the picture: a mipmap would smear in what lies
        // beside it.
        const bool isSliver = tiles < 0.25f;
        const float textureMiddle = (textureLow + textureHigh) / 2;
        strips.push_back(
            {low, high, isSliver ? textureMiddle : textureLow, isSliver ? textureMiddle : textureHigh});
    }
    if (axis.highBorder > 0)
        strips.push_back({high, to, textureHigh, textureTo});
}

} // namespace

DrawList::DrawList() : data(std::make_unique<Data>())
{
    // Clear also lays the bottom entries of the stacks, which BatchFor reads even if nothing was
    // pushed.
    Clear();
}

// Defined here because destroying the unique_ptr needs the complete Data, which the header only
// declares.
DrawList::~DrawList() = default;

void DrawList::Clear()
{
    data->vertices.clear();
    data->indices.clear();
    data->batches.clear();
    data->uniforms.clear();
    // Index 0 stands for no clipping; PushClip tests for it.
    data->clips.assign(1, Rect{});
    data->usesMasks = false;
    data->view.reset();
    data->clipStack.assign(1, 0);
    data->alphaStack.clear();
    data->maskStack.assign(1, MaskTest::None);
    data->alpha = 1;
    data->maskShape.reset();
}

std::size_t DrawList::VertexCount() const
{
    return data->vertices.size();
}

void DrawList::MoveSince(std::size_t numVertices, Vector2 worldOffset)
{
    for (std::size_t i = numVertices; i < data->vertices.size(); ++i)
        data->vertices[i].position += worldOffset;
}

// Finds the batch that the next shapes belong to. Only the last one can be extended, as reusing an
// earlier one would change the drawing order. The reference holds until another batch is added,
// which may move the vector.
DrawBatch& DrawList::Data::BatchFor(const Texture* texture, const MaterialLook& materialLook, Shapes shapes)
{
    // While a mask is recorded, its look replaces the material's here. The callers still prepare
    // their vertices with the material's look, so its tint and alpha count in the mask too.
    const MaterialLook& look = maskShape ? *maskShape : materialLook;
    DrawBatch wanted;
    wanted.program = look.program;
    wanted.mask = maskStack.back();
    wanted.isQuads = shapes == Shapes::Quads;
    wanted.clip = clipStack.back();
    wanted.texture = texture;
    if (look.program != ShaderProgram::Sprite) {
        // Compared with the last entry only: equal values in a row share an index, which lets
        // HasStateOf join their batches.
        if (uniforms.empty() || uniforms.back() != look.uniforms)
            uniforms.push_back(look.uniforms);
        wanted.uniforms = static_cast<int>(uniforms.size()) - 1;
    }
    if (batches.empty() || !batches.back().HasStateOf(wanted) || look.program == ShaderProgram::Blur) {
        wanted.first = static_cast<std::uint32_t>(wanted.isQuads ? vertices.size() / 4 : indices.size());
        batches.push_back(wanted);
    }
    return batches.back();
}

DrawList::Data::Quads DrawList::Data::AddQuads(const Texture* texture, const MaterialLook& look,
                                               std::size_t count)
{
    // Rounded up to a multiple of four, since triangles may leave any count: after 6 vertices the
    // quad begins at 8 and two stay unused. Quads of one batch follow each other without a gap.
    const std::size_t first = (vertices.size() + 3) / 4 * 4;
    vertices.resize(first + count * 4);
    DrawBatch& batch = BatchFor(texture, look, Shapes::Quads);
    // BatchFor measured a new batch's start after the vertices had grown, so it is set back to the
    // first new quad.
    if (batch.count == 0)
        batch.first = static_cast<std::uint32_t>(first / 4);
    batch.count += static_cast<std::uint32_t>(count);
    // The pointer holds only until the vertices grow again, so the caller must fill the quads
    // before drawing more.
    return {&vertices[first], batch};
}

void DrawList::Triangles(const Texture* texture, const Material* material, std::span<const Vertex> vertices,
                         std::span<const std::uint16_t> indices)
{
    if (vertices.empty() || indices.size() < 3)
        return;
    // Checked before anything is recorded, so the exception leaves the list as it was.
    if (std::any_of(indices.begin(), indices.end(), [&](std::uint16_t i) { return i >= vertices.size(); }))
        throw std::out_of_range("A triangle names a vertex that isn't there.");

    const MaterialLook& look = LookOf(material);
    // Must come before the indices are appended: a new batch takes the current index count as its
    // start.
    DrawBatch& batch = data->BatchFor(TextureOf(texture, material), look, Data::Shapes::Triangles);
    batch.texelsPerArea = UNKNOWN_DETAIL;
    const std::size_t first = data->vertices.size();
    data->vertices.insert(data->vertices.end(), vertices.begin(), vertices.end());
    for (std::size_t i = first; i < data->vertices.size(); ++i)
        PrepareVertex(data->vertices[i], look, data->alpha);
    batch.hasAdd |=
        std::any_of(data->vertices.begin() + static_cast<std::ptrdiff_t>(first), data->vertices.end(),
                    [](const Vertex& vertex) { return IsSeen(vertex.add); });
    // An incomplete last triangle is dropped: 7 indices count as 6.
    const std::size_t count = indices.size() / 3 * 3;
    // The caller's indices count from its own first vertex, the stored ones from the list's. They
    // are widened to 32 bits because the whole list may outgrow 16.
    for (std::size_t i = 0; i < count; ++i)
        data->indices.push_back(static_cast<std::uint32_t>(first + indices[i]));
    batch.count += static_cast<std::uint32_t>(count);
}

void DrawList::Quad(const Texture* texture, const Material* material, const Vertex (&corners)[4])
{
    const MaterialLook& look = LookOf(material);
    const Data::Quads quad = data->AddQuads(TextureOf(texture, material), look, 1);
    quad.batch.texelsPerArea = UNKNOWN_DETAIL;
    for (int i = 0; i < 4; ++i) {
        Vertex& vertex = quad.vertices[i] = corners[i];
        PrepareVertex(vertex, look, data->alpha);
        quad.batch.hasAdd |= IsSeen(vertex.add);
    }
}

void DrawList::DrawSprite(const Sprite& sprite, const Affine2D& transform, const Rect& rect, Color color,
                          Fill fill, const Material* material, float borderScale)
{
    const MaterialLook& look = LookOf(material);
    const Texture* texture = TextureOf(sprite.texture.get(), material);
    const VertexColors colors(look, color, data->alpha);
    Rect uv = sprite.TextureCoordinates();
    uv.x += look.textureOffset.x;
    uv.y += look.textureOffset.y;
    // Writes one quad in the order that Quad asks for: bottom left, top left, top right, bottom
    // right.
    const auto put = [&](Vertex* quad, const Rect& part, const Rect& partUv) {
        const Vector2 right = transform.Direction({part.width, 0});
        const Vector2 up = transform.Direction({0, part.height});
        const Vector2 corner = transform.Point(part.Min());
        const Vector2 uvEnd = partUv.Max();
        quad[0] = {corner, {partUv.x, partUv.y}, colors.color, colors.add};
        quad[1] = {corner + up, {partUv.x, uvEnd.y}, colors.color, colors.add};
        quad[2] = {corner + up + right, uvEnd, colors.color, colors.add};
        quad[3] = {corner + right, {uvEnd.x, partUv.y}, colors.color, colors.add};
    };

    if (fill == Fill::Stretched || (fill == Fill::Sliced && sprite.border.IsEmpty())) {
        const Data::Quads quad = data->AddQuads(texture, look, 1);
        quad.batch.hasAdd |= IsSeen(colors.add);
        // The densest sprite decides for the batch: 64 by 64 pixels on one square unit give 4096,
        // and at twice the scale, with determinant 4, 1024. A batch already at UNKNOWN_DETAIL
        // stays infinite.
        quad.batch.texelsPerArea = std::max(quad.batch.texelsPerArea,
                                            sprite.pixels.width * sprite.pixels.height /
                                                std::abs(transform.Determinant() * rect.width * rect.height));
        put(quad.vertices, rect, uv);
        return;
    }

    const Sprite::Border& border = sprite.border;
    const SpriteAxis across{rect.x,      rect.width,  uv.x, uv.width, sprite.pixels.width,
                            border.left, border.right};
    const SpriteAxis up{rect.y,        rect.height, uv.y, uv.height, sprite.pixels.height,
                        border.bottom, border.top};
    const float pixel = sprite.pixelsPerUnit > 0 ? borderScale / sprite.pixelsPerUnit : 0;
    // Too small for its borders: all of them shrink alike, or round corners would turn oval.
    float shrink = 1;
    // Borders that need 2 units on an axis 1 long give 0.5, and the tighter axis decides for both.
    for (const SpriteAxis* axis : {&across, &up})
        if (const float borders = (axis->lowBorder + axis->highBorder) * pixel; borders > axis->length)
            shrink = std::min(shrink, axis->length / borders);
    static std::vector<Strip> columns, rows; // kept for their memory
    // Only the borders shrink; tiles keep their full pixel size.
    CutIntoStrips(columns, across, fill, pixel * shrink, pixel);
    CutIntoStrips(rows, up, fill, pixel * shrink, pixel);
    if (columns.empty() || rows.empty())
        return;
    // Reserved in one go, so that `quad` can step through all of them without the vector moving.
    const Data::Quads quads = data->AddQuads(texture, look, columns.size() * rows.size());
    quads.batch.hasAdd |= IsSeen(colors.add);
    quads.batch.texelsPerArea = UNKNOWN_DETAIL;
    Vertex* quad = quads.vertices;
    for (const Strip& row : rows) {
        for (const Strip& column : columns) {
            put(quad, Rect::FromMinMax({column.from, row.from}, {column.to, row.to}),
                Rect::FromMinMax({column.textureFrom, row.textureFrom}, {column.textureTo, row.textureTo}));
            quad += 4;
        }
    }
}

void DrawList::SetView(const Rect& worldRect)
{
    data->view = worldRect;
}

bool DrawList::IsInView(const Rect& worldRect) const
{
    return !data->view || data->view->Overlaps(worldRect);
}

void DrawList::PushClip(const Rect& worldRect)
{
    Rect clip = worldRect;
    // Only the directly enclosing clip matters, as it was itself cut to those around it.
    if (const int outer = data->clipStack.back()) {
        const Rect& limit = data->clips[static_cast<std::size_t>(outer)];
        const Vector2 min{std::max(clip.x, limit.x), std::max(clip.y, limit.y)};
        const Vector2 max{std::min(clip.Max().x, limit.Max().x), std::min(clip.Max().y, limit.Max().y)};
        // Rectangles that don't meet give an empty clip, not a negative one: 6 to 8 within 0 to 4
        // yields 6 to 6.
        clip = Rect::FromMinMax(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
    }
    // Clips are only appended until Clear, since recorded batches keep their index after the pop.
    data->clipStack.push_back(static_cast<int>(data->clips.size()));
    data->clips.push_back(clip);
}

void DrawList::PopClip()
{
    if (data->clipStack.size() == 1)
        throw std::logic_error("DrawList::PopClip without its PushClip.");
    data->clipStack.pop_back();
}

void DrawList::PushAlpha(float alpha, Blend blend)
{
    // The former value is saved whole, so PopAlpha restores it exactly, even after an alpha of 0.
    data->alphaStack.push_back(data->alpha);
    // 0.5 within 0.5 gives 0.25, or 0.5 again with Alone.
    data->alpha = Clamp01(alpha) * (blend == Blend::WithOuter ? data->alpha : 1);
}

void DrawList::PopAlpha()
{
    if (data->alphaStack.empty())
        throw std::logic_error("DrawList::PopAlpha without its PushAlpha.");
    data->alpha = data->alphaStack.back();
    data->alphaStack.pop_back();
}

float DrawList::Alpha() const
{
    return data->alpha;
}

void DrawList::BeginMaskShape(float alphaCutoff)
{
    // A second Begin would replace this look and the first End would remove it, so mask shapes
    // don't nest.
    MaterialLook& look = data->maskShape.emplace();
    look.program = ShaderProgram::MaskShape;
    look.uniforms[0].r = alphaCutoff;
    data->usesMasks = true;
}

void DrawList::EndMaskShape()
{
    data->maskShape.reset();
}

void DrawList::PushMasked(MaskSide side)
{
    data->usesMasks = true; // also without a mask: an older one may have left its shape
    // Only the innermost side counts: an Inside within an Outside doesn't combine with it.
    data->maskStack.push_back(side == MaskSide::Inside ? MaskTest::Inside : MaskTest::Outside);
}

void DrawList::PopMasked()
{
    if (data->maskStack.size() == 1)
        throw std::logic_error("DrawList::PopMasked without its PushMasked.");
    data->maskStack.pop_back();
}

} // namespace vorpex
