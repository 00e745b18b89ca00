// How the device draws a list.
#include "platform/draw/RenderDevice.h"

#include "platform/device/Screen.h"
#include "platform/draw/DrawListData.h"
#include "platform/draw/OpenGl.h"
#include "platform/draw/RenderDeviceData.h"

#include <bit>

namespace vorpex
{

// The first call builds the programs for the whole device, so it needs the OpenGL context to be
// current; later calls only index the vector by the enum's value.
const Shader& RenderDevice::Data::GetShader(ShaderProgram program)
{
    if (shaders.empty())
        shaders = BuildShaders();
    return shaders.at(static_cast<std::size_t>(program));
}

void RenderDevice::Data::EnsureQuadIndices(std::size_t quads)
{
    if (quads <= quadIndexCapacity)
        return;
    // Rounding up to a power of two keeps growing lists from rebuilding the buffer each time: 5000
    // quads give 8192, and anything up to 4096 gives 4096.
    quadIndexCapacity = std::bit_ceil(std::max<std::size_t>(quads, 4096));
    std::vector<std::uint32_t> indices;
    indices.reserve(quadIndexCapacity * 6);
    // Quad n owns the vertices 4n to 4n + 3, so i steps through first vertices and not through
    // quads.
    for (std::uint32_t i = 0; i < quadIndexCapacity * 4; i += 4)
        indices.insert(indices.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, quadIndexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]),
                 indices.data(), GL_STATIC_DRAW);
}

namespace
{

/// The pixels that a clip rectangle leaves, whatever direction the camera maps its corners to.
void SetScissor(const Rect& clip, const Affine2D& worldToClip, int width, int height)
{
    // A camera that flips an axis swaps the two corners there, as the one for textures does with
    // y. Sorting them below keeps width and height from becoming negative, which glScissor
    // rejects.
    const Vector2 a = worldToClip.Point(clip.Min());
    const Vector2 b = worldToClip.Point(clip.Max());
    const auto pixel = [](float clipSpace, int size) {
        // From -1..1 to 0..size: 0.5 on a surface 1080 wide gives 1.5 / 2 * 1080 = 810. Through
        // the clamp, a rectangle wholly outside shrinks to no width or height and hides
        // everything.
        return static_cast<int>(
            std::lround((std::clamp(clipSpace, -1.0f, 1.0f) + 1) / 2 * static_cast<float>(size)));
    };
    const int left = pixel(std::min(a.x, b.x), width);
    const int right = pixel(std::max(a.x, b.x), width);
    const int bottom = pixel(std::min(a.y, b.y), height);
    const int top = pixel(std::max(a.y, b.y), height);
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, bottom, right - left, top - bottom);
}

void SetMaskTest(const DrawBatch& batch)
{
    // A mask shape leaves no colour, only a 1 in the stencil wherever its shader doesn't discard.
    // Later batches compare with that 1.
    const bool drawsMask = batch.program == ShaderProgram::MaskShape;
    glColorMask(!drawsMask, !drawsMask, !drawsMask, !drawsMask);
    if (drawsMask) {
        glEnable(GL_STENCIL_TEST);
        glStencilFunc(GL_ALWAYS, 1, 0xff);
        glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    } else if (batch.mask == MaskTest::None) {
        glDisable(GL_STENCIL_TEST);
    } else {
        glEnable(GL_STENCIL_TEST);
        glStencilFunc(batch.mask == MaskTest::Inside ? GL_EQUAL : GL_NOTEQUAL, 1, 0xff);
        glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    }
}

void Clear(const RenderDevice::View& view, bool usesMasks)
{
    // The stencil bit is asked for only when the list uses masks. glClear obeys the scissor and
    // the colour mask, so Select has to come first and the colour mask has to be open.
    unsigned what = usesMasks ? GL_STENCIL_BUFFER_BIT : 0;
    if (view.clearMode == Camera::ClearMode::Color) {
        const Color& c = view.background;
        // Blending expects premultiplied colours, so the background becomes one too: (1, 0.5, 0)
        // with alpha 0.5 is cleared to (0.5, 0.25, 0, 0.5).
        glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
        what |= GL_COLOR_BUFFER_BIT;
    }
    if (what != 0)
        glClear(what);
}

} // namespace

void RenderDevice::Data::Surface::Select() const
{
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glViewport(0, 0, width, height);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
}

std::optional<RenderDevice::Data::Surface> RenderDevice::Data::SurfaceFor(const View& view) const
{
    if (!view.target)
        return Surface{frame ? frame->FrameBuffer() : 0, Screen::Width(), Screen::Height(), view.worldToClip};
    const unsigned frameBuffer = view.target->FrameBuffer();
    if (frameBuffer == 0)
        return {};
    // Multiplied from the left, the flip acts last, in clip space: what would land at y = 1 lands
    // at -1, which is the texture's row 0.
    constexpr Affine2D UPSIDE_DOWN{1, 0, 0, -1, 0, 0}; // a texture's first row is its top one
    return Surface{frameBuffer, view.target->Width(), view.target->Height(), UPSIDE_DOWN * view.worldToClip};
}

void RenderDevice::Data::SendGeometry(const DrawList::Data& list)
{
    // The vertex array remembers the bound index buffer, so it must be bound before either index
    // buffer is touched.
    glBindVertexArray(vertexArray);
    // Rounded up, so that 10 vertices count as 3 quads. Vertices of meshes are counted too, which
    // makes this an upper bound for the quads of the list.
    EnsureQuadIndices((list.vertices.size() + 3) / 4);
    vertices.Send(list.vertices);
    if (list.indices.empty())
        return;
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, meshIndexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER,
                 static_cast<GLsizeiptr>(list.indices.size() * sizeof(std::uint32_t)), list.indices.data(),
                 GL_STREAM_DRAW);
}

void RenderDevice::Data::DrawBatches(const DrawList::Data& list, const Surface& surface, const View& view)
{
    const auto width = static_cast<float>(surface.width);
    const auto height = static_cast<float>(surface.height);
    // Clip space is 2 by 2, an area of 4. With a determinant of 0.01 on 1000 x 500 pixels, one
    // unit of world area covers 0.01 * 500000 / 4 = 1250 pixels.
    const float pixelsPerArea = std::abs(surface.worldToClip.Determinant()) * width * height / 4;
    // No shader and clip 0 match what Select left behind. The first batch therefore always sets
    // its program and matrix.
    const Shader* shader = nullptr;
    int clip = 0;
    for (const DrawBatch& batch : list.batches) {
        MaterialLook::Uniforms values{};
        if (batch.uniforms >= 0)
            values = list.uniforms[static_cast<std::size_t>(batch.uniforms)];
        // This may upload and so change the bound texture, which is why the binding for drawing
        // comes further below.
        unsigned texture = Use(*batch.texture, view);
        ShaderProgram program = batch.program;
        if (program == ShaderProgram::Sprite && batch.hasAdd) {
            program = ShaderProgram::Flash;
        } else if (program == ShaderProgram::Effect) {
            values[0].a = view.seconds;
            // Both axes are divided by the width, so the stripes keep their slant on any shape of
            // surface. At 1080 x 1920, y runs up to about 1.78.
            values[2].r = values[2].g = 1 / width;
        } else if (program == ShaderProgram::Blur) {
            // The blur changes surface and program, so the surface is selected again and both
            // remembered states are dropped; the checks below then restore clip and shader.
            texture = BlurBackdrop(surface, values[0].r);
            values[1] = {1 / width, 1 / height, 0, 0};
            surface.Select();
            shader = nullptr;
            clip = 0;
        }

        if (batch.clip != clip) {
            clip = batch.clip;
            if (clip == 0)
                glDisable(GL_SCISSOR_TEST);
            else
                SetScissor(list.clips[static_cast<std::size_t>(clip)], surface.worldToClip, surface.width,
                           surface.height);
        }
        // Uniforms belong to a program, so the matrix is sent again at each change of program. It
        // stays the same for the whole list.
        if (const Shader* wanted = &GetShader(program); wanted != shader) {
            shader = wanted;
            const Affine2D& m = surface.worldToClip;
            glUseProgram(shader->program);
            glUniform3f(shader->clipX, m.a, m.c, m.tx);
            glUniform3f(shader->clipY, m.b, m.d, m.ty);
        }
        if (batch.uniforms >= 0)
            glUniform4fv(shader->values, static_cast<int>(values.size()), &values[0].r);
        SetMaskTest(batch);
        // UseMipmaps works on the bound texture, so it must follow this line. For a blur the
        // backdrop is bound instead of the batch's own texture, hence the exception.
        glBindTexture(GL_TEXTURE_2D, texture != 0 ? texture : Texture::White()->Handle());
        if (program != ShaderProgram::Blur) // the smaller copy is nearer from half a step on
            batch.texture->UseMipmaps(batch.texelsPerArea > 2 * pixelsPerArea);

        // Quad batches count in quads, mesh batches in indices. Quads 10 to 12 are 18 indices from
        // byte 10 * 6 * 4 = 240 on.
        const unsigned indicesForEach = batch.isQuads ? 6 : 1;
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, batch.isQuads ? quadIndexBuffer : meshIndexBuffer);
        glDrawElements(
            GL_TRIANGLES, static_cast<GLsizei>(batch.count * indicesForEach), GL_UNSIGNED_INT,
            reinterpret_cast<void*>(std::size_t{batch.first} * indicesForEach * sizeof(std::uint32_t)));
        ++statistics.batches;
    }
}

void RenderDevice::Draw(const DrawList& list, const View& view)
{
    const auto surface = data ? data->SurfaceFor(view) : std::nullopt;
    if (!surface)
        return;
    // SurfaceFor has already made the frame buffer that AddStencil attaches to. It must happen
    // before Clear, which gives the new stencil its first values.
    if (const Texture* target = view.target ? view.target : data->frame.get(); target && list.data->usesMasks)
        target->AddStencil();
    surface->Select();
    Clear(view, list.data->usesMasks);
    if (list.data->batches.empty())
        return;

    // Use stamps textures with the clock, so it has to move on before the batches are drawn.
    data->AdvanceClock(view.seconds);
    data->SendGeometry(*list.data);
    glActiveTexture(GL_TEXTURE0);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); // colours come multiplied by their alpha
    data->DrawBatches(*list.data, *surface, view);
    // A list that ends with a mask shape leaves the colour mask closed, and the next glClear would
    // then leave the colours as they are.
    glColorMask(true, true, true, true);
    data->statistics.vertices += static_cast<int>(list.data->vertices.size());
}

} // namespace vorpex
