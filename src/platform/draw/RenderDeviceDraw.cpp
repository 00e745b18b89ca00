// How the device draws a list.
#include "platform/draw/RenderDevice.h"

#include "platform/device/Screen.h"
#include "platform/draw/DrawListData.h"
#include "platform/draw/OpenGl.h"
#include "platform/draw/RenderDeviceData.h"

#include <bit>

namespace vorpex
{

const Shader& RenderDevice::Data::GetShader(ShaderProgram program)
{
    std::optional<Shader>& shader = shaders.at(static_cast<std::size_t>(program));
    if (!shader)
        shader = BuildShader(program);
    return *shader;
}

void RenderDevice::Data::EnsureQuadIndices(std::size_t quads)
{
    if (quads <= quadIndexCapacity)
        return;
    quadIndexCapacity = std::bit_ceil(std::max<std::size_t>(quads, 4096));
    std::vector<std::uint32_t> indices;
    indices.reserve(quadIndexCapacity * 6);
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
    const Vector2 a = worldToClip.Point(clip.Min());
    const Vector2 b = worldToClip.Point(clip.Max());
    const auto pixel = [](float clipSpace, int size) {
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

void Clear(const RenderDevice::View& view, bool hasMasks)
{
    unsigned what = hasMasks ? GL_STENCIL_BUFFER_BIT : 0;
    if (view.clearMode == Camera::ClearMode::Color) {
        const Color& c = view.background;
        glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
        what |= GL_COLOR_BUFFER_BIT;
    }
    if (what != 0)
        glClear(what);
}
} // namespace

void RenderDevice::Draw(const DrawList& list, const View& view)
{
    if (!data)
        return;
    const DrawList::Data& recorded = *list.data;
    const int width = view.target ? view.target->Width() : Screen::Width();
    const int height = view.target ? view.target->Height() : Screen::Height();
    unsigned frameBuffer = data->frame ? data->frame->FrameBuffer() : 0;
    Affine2D worldToClip = view.worldToClip;
    if (view.target) {
        frameBuffer = view.target->FrameBuffer();
        if (frameBuffer == 0)
            return;
        // A texture's first row is its top one.
        worldToClip = Affine2D{1, 0, 0, -1, 0, 0} * worldToClip;
    }

    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glViewport(0, 0, width, height);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    Clear(view, recorded.hasMasks);
    if (recorded.batches.empty())
        return;

    glBindVertexArray(data->vertexArray);
    data->EnsureQuadIndices((recorded.vertices.size() + 3) / 4);
    data->vertices.Send(recorded.vertices);
    if (!recorded.indices.empty()) {
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, data->meshIndexBuffer);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER,
                     static_cast<GLsizeiptr>(recorded.indices.size() * sizeof(std::uint32_t)),
                     recorded.indices.data(), GL_STREAM_DRAW);
    }
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glActiveTexture(GL_TEXTURE0);

    const float pixelsPerArea =
        std::abs(worldToClip.Determinant()) * static_cast<float>(width) * static_cast<float>(height) / 4;
    const Shader* shader = nullptr;
    int clip = 0;
    for (const DrawBatch& batch : recorded.batches) {
        unsigned texture = batch.texture->Handle();
        MaterialLook::Uniforms uniforms{};
        if (batch.uniforms >= 0)
            uniforms = recorded.uniforms[static_cast<std::size_t>(batch.uniforms)];
        if (batch.program == ShaderProgram::Effect) {
            uniforms[0].a = view.seconds;
            uniforms[2].r = uniforms[2].g = 1 / static_cast<float>(width);
        }
        if (batch.program == ShaderProgram::Blur) {
            texture = data->BlurBackdrop(frameBuffer, width, height, uniforms[0].r);
            uniforms[1] = {1 / static_cast<float>(width), 1 / static_cast<float>(height), 0, 0};
            glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
            glViewport(0, 0, width, height);
            shader = nullptr;
            clip = 0;
        }
        if (batch.clip != clip) {
            clip = batch.clip;
            if (clip == 0)
                glDisable(GL_SCISSOR_TEST);
            else
                SetScissor(recorded.clips[static_cast<std::size_t>(clip)], worldToClip, width, height);
        }
        if (texture == 0)
            texture = Texture::White()->Handle();
        const bool isFlash = batch.program == ShaderProgram::Sprite && batch.hasAdd;
        const ShaderProgram program = isFlash ? ShaderProgram::Flash : batch.program;
        if (const Shader* wanted = &data->GetShader(program); wanted != shader) {
            shader = wanted;
            glUseProgram(shader->program);
            glUniform3f(shader->clipX, worldToClip.a, worldToClip.c, worldToClip.tx);
            glUniform3f(shader->clipY, worldToClip.b, worldToClip.d, worldToClip.ty);
        }
        if (batch.uniforms >= 0)
            glUniform4fv(shader->values, static_cast<int>(uniforms.size()), &uniforms[0].r);
        SetMaskTest(batch);
        glBindTexture(GL_TEXTURE_2D, texture);
        if (texture == batch.texture->Handle()) // nearest to the smaller copy from half a step on
            batch.texture->UseMipmaps(batch.texelsPerArea > 2 * pixelsPerArea);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, batch.isQuads ? data->quadIndexBuffer : data->meshIndexBuffer);
        const std::size_t first = static_cast<std::size_t>(batch.first) * (batch.isQuads ? 6 : 1);
        const std::uint32_t count = batch.count * (batch.isQuads ? 6 : 1);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(first * sizeof(std::uint32_t)));
        ++data->statistics.batches;
    }
    data->statistics.vertices += static_cast<int>(recorded.vertices.size());
    glColorMask(true, true, true, true);
}

} // namespace vorpex
