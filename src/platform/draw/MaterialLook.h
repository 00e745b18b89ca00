// A material's named values in the form that vertices and shaders take.
#pragma once

#include "platform/base/Geometry.h"

#include <array>
#include <cstdint>

namespace vorpex
{

enum class ShaderProgram : std::uint8_t {
    Sprite,
    Flash,  // a sprite whose vertices add colour
    Effect, // recoloured pictures, gleams and stripes
    Text,
    Blur,
    BlurPass, // one pass of the backdrop blur
    MaskShape
};
constexpr int SHADER_PROGRAM_COUNT = 7;

struct MaterialLook {
    ShaderProgram program = ShaderProgram::Sprite;
    bool isAdditive = false;
    // These go into the vertices, so that sprites with different ones still draw in one batch.
    Color tint = Color::White();
    Color add = Color::Clear();
    Vector2 textureOffset; // v counts down

    /// What the program reads as `values`; equal ones draw in one batch.
    using Uniforms = std::array<Color, 4>;
    Uniforms uniforms{Color::Clear(), Color::Clear(), Color::Clear(), Color::Clear()};
};

} // namespace vorpex
