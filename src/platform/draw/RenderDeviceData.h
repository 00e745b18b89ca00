// The device's OpenGL names. Included by drawing sources only.
#pragma once

#include "platform/draw/DrawListData.h"
#include "platform/draw/RenderDevice.h"
#include "platform/draw/Shaders.h"
#include "platform/draw/VertexStream.h"

#include <SDL.h>

#include <limits>
#include <memory>
#include <optional>
#include <unordered_map>

namespace vorpex
{

struct RenderDevice::Data {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::vector<Shader> shaders; // by ShaderProgram; built when the first is needed
    unsigned vertexArray = 0;
    VertexStream vertices;
    unsigned quadIndexBuffer = 0; // 0 1 2, 0 2 3, 4 5 6 …
    unsigned meshIndexBuffer = 0;
    std::size_t quadIndexCapacity = 0;
    /// Stands in for the window's own buffer when the frame has another size.
    std::shared_ptr<Texture> frame;
    struct Blur {
        std::shared_ptr<Texture> half;
        std::shared_ptr<Texture> quarter;
        std::shared_ptr<Texture> other; // of the same size; blur passes alternate between the two
    } blur;
    Statistics statistics;
    static constexpr std::int64_t UNLIMITED = std::numeric_limits<std::int64_t>::max();
    std::int64_t pixelAllowance = UNLIMITED; // what this frame may still unpack

    /// The pictures in graphics memory that can be unpacked again.
    struct Unloadable {
        Ref<const Texture> texture;
        double lastDrawn = 0; // by `clock`
    };
    std::unordered_map<const Texture*, Unloadable> unloadables;
    double clock = 0;      // seconds; unlike those of the views, it never starts anew
    float viewSeconds = 0; // of the last view
    void AdvanceClock(float seconds);
    /// The OpenGL name of a texture that is about to be drawn.
    unsigned Use(const Texture& texture, const View& view);
    void ReuseMemoryFor(const Texture& texture);
    void UnloadIdlePictures();

    /// What is drawn on: the frame or a texture.
    struct Surface {
        unsigned frameBuffer = 0; // OpenGL name; 0 is the window's own
        int width = 0;
        int height = 0;
        Affine2D worldToClip;

        /// All following drawing goes there, unclipped.
        void Select() const;
    };
    /// Nothing for a texture that can't be drawn into.
    std::optional<Surface> SurfaceFor(const View& view) const;

    const Shader& GetShader(ShaderProgram program);
    void EnsureQuadIndices(std::size_t quads);
    void SendGeometry(const DrawList::Data& list);
    void DrawBatches(const DrawList::Data& list, const Surface& surface, const View& view);
    /// Blurs what was drawn so far into a smaller texture and answers its OpenGL name. Leaves another surface
    /// and program selected.
    unsigned BlurBackdrop(const Surface& surface, float factor);
};

} // namespace vorpex
