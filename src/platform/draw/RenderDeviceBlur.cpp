// The blur behind popups.
#include "platform/draw/OpenGl.h"
#include "platform/draw/RenderDeviceData.h"

#include <utility>

namespace vorpex
{

static void Shrink(unsigned from, int fromWidth, int fromHeight, unsigned to, int toWidth, int toHeight)
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(0, 0, fromWidth, fromHeight, 0, 0, toWidth, toHeight, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

// Returns a texture that `blur` keeps and the next call overwrites or replaces. Framebuffer,
// viewport, program and bound texture are left changed, and the scissor and stencil tests off;
// only blending is switched on again. The caller must set what it needs.
unsigned RenderDevice::Data::BlurBackdrop(const Surface& surface, float factor)
{
    const auto [width, height] = std::pair(surface.width, surface.height);
    const int halfWidth = std::max(width / 2, 1);
    const int halfHeight = std::max(height / 2, 1);
    const int quarterWidth = std::max(width / 4, 1);
    const int quarterHeight = std::max(height / 4, 1);
    // Comparing the half size is enough: the quarter size is half of it, rounded down, and at
    // least 1.
    if (!blur.half || blur.half->Width() != halfWidth || blur.half->Height() != halfHeight) {
        blur.half = Texture::CreateTarget(halfWidth, halfHeight);
        blur.quarter = Texture::CreateTarget(quarterWidth, quarterHeight);
        blur.other = Texture::CreateTarget(quarterWidth, quarterHeight);
    }
    const unsigned half = blur.half->FrameBuffer();
    const unsigned quarter = blur.quarter->FrameBuffer();
    const unsigned other = blur.other->FrameBuffer();

    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glColorMask(true, true, true, true);
    // In two steps, since a linear copy mixes at most 2 x 2 pixels; straight to a quarter it would
    // skip some.
    Shrink(surface.frameBuffer, width, height, half, halfWidth, halfHeight);
    Shrink(half, halfWidth, halfHeight, quarter, quarterWidth, quarterHeight);

    const Shader& shader = GetShader(ShaderProgram::BlurPass);
    glUseProgram(shader.program);
    glViewport(0, 0, quarterWidth, quarterHeight);
    glDisable(GL_BLEND);
    const auto pass = [&](const Texture& from, unsigned to, float stepX, float stepY) {
        // Turns a step in texels into texture coordinates: 1 texel of 270 is 1/270.
        const MaterialLook::Uniforms values{
            Color{stepX / static_cast<float>(quarterWidth), stepY / static_cast<float>(quarterHeight), 0, 0}};
        glUniform4fv(shader.values, static_cast<int>(values.size()), &values[0].r);
        glBindFramebuffer(GL_FRAMEBUFFER, to);
        glBindTexture(GL_TEXTURE_2D, from.Handle());
        glDrawArrays(GL_TRIANGLES, 0, 3);
    };
    // The same softness on every screen: with the usual greatest factor of 4, samples stand one texel apart
    // on a screen 1080 wide. A wider second round smooths what the first one leaves.
    const float step = std::clamp(factor, 0.0f, 8.0f) * static_cast<float>(std::min(width, height)) / 4320;
    // Each round blurs sideways into `other` and then upright back into `quarter`, as a texture
    // can't be read while it is drawn into. So the result ends in `quarter`. With factor 4 and a
    // shorter side of 1080, the steps are 4 * 1080 / 4320 = 1 and 1.7.
    for (const float round : {step, step * 1.7f}) {
        pass(*blur.quarter, other, round, 0);
        pass(*blur.other, quarter, 0, round);
    }
    glEnable(GL_BLEND);
    return blur.quarter->Handle();
}

} // namespace vorpex
