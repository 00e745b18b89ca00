// What a draw list recorded, for the device that draws it.
#pragma once

#include "platform/draw/DrawList.h"
#include "platform/draw/MaterialLook.h"

#include <optional>
#include <vector>

namespace vorpex
{

enum class MaskTest : std::uint8_t { None, Inside, Outside };

/// Consecutive triangles with the same state.
struct DrawBatch {
    ShaderProgram program = ShaderProgram::Sprite;
    MaskTest mask = MaskTest::None;
    bool isQuads = true; // else `indices` tell the triangles
    bool hasAdd = false; // a vertex adds colour; the plain program leaves that out
    int clip = 0;        // index into `clips`
    int uniforms = -1;   // index into `uniforms`
    const Texture* texture = nullptr;
    float texelsPerArea = 0; // the batch's highest texture density, in texels per square world unit
    std::uint32_t first = 0; // quad or index
    std::uint32_t count = 0;

    bool HasStateOf(const DrawBatch& o) const
    {
        return program == o.program && mask == o.mask && isQuads == o.isQuads && clip == o.clip &&
               uniforms == o.uniforms && texture == o.texture;
    }
};

struct DrawList::Data {
    std::vector<Vertex> vertices; // a quad's four begin at a multiple of four
    std::vector<std::uint32_t> indices;
    std::vector<DrawBatch> batches;
    std::vector<MaterialLook::Uniforms> uniforms;
    std::vector<Rect> clips; // the first one is unused: everything shows
    bool usesMasks = false;

    // Used only while recording.
    std::optional<Rect> view; // nothing: all is seen
    std::vector<int> clipStack;
    std::vector<float> alphaStack;
    std::vector<MaskTest> maskStack;
    float alpha = 1;
    std::optional<MaterialLook> maskShape; // set while a mask is drawn

    struct Quads {
        Vertex* vertices;
        DrawBatch& batch;
    };
    /// Reserves quads in the last batch if its state matches, else in a new batch.
    Quads AddQuads(const Texture* texture, const MaterialLook& look, std::size_t count);
    enum class Shapes { Quads, Triangles };
    DrawBatch& BatchFor(const Texture* texture, const MaterialLook& materialLook, Shapes shapes);
};

} // namespace vorpex
