/*
 * Holds the GLSL sources and turns them into linked programs, one for each ShaderProgram value. A
 * fragment shader is put together from a common head, constants where needed, and a body; the
 * vertex shader is one of two. Compile and link errors are logged, and a program that fails to
 * link becomes an empty Shader in its place, so the vector can still be indexed by the enum.
 * Uniform locations are looked up once, after linking, and kept beside the program.
 */
#include "platform/draw/Shaders.h"

#include "platform/base/Log.h"
#include "platform/draw/Material.h"
#include "platform/draw/OpenGl.h"

#include <iterator>

namespace vorpex
{
namespace
{

// clipX and clipY are the rows of the world-to-clip matrix: clipX = (a, c, tx) gives x' = a * x +
// c * y + tx. The attribute locations 0 to 3 are fixed here, so the vertex stream must use the
// same numbers.
constexpr char VERTEX_SOURCE[] = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 textureCoordinates;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec4 vertexAdd;
uniform vec3 clipX;
uniform vec3 clipY;
out vec2 uv;
out vec4 color;
out vec4 add;
void main()
{
    gl_Position = vec4(dot(clipX, vec3(position, 1.0)), dot(clipY, vec3(position, 1.0)), 0.0, 1.0);
    uv = textureCoordinates;
    color = vertexColor;
    add = vertexAdd;
}
)";

// One triangle that covers everything, without vertices.
constexpr char WHOLE_SCREEN_SOURCE[] = R"(#version 300 es
out vec2 uv;
out vec4 color;
out vec4 add;
void main()
{
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    color = add = vec4(0.0);
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
)";

// The version line must come first in a source, so everything else is appended to this head. It
// has no main of its own. The sampler is never assigned and keeps its initial value 0, the texture
// unit that the device draws with.
constexpr char FRAGMENT_HEAD[] = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec4 values[4];
in vec2 uv;
in vec4 color;
in vec4 add;
out vec4 result;
)";

// The texel is premultiplied. Multiplying all four channels fades colour and coverage together.
constexpr char SPRITE_SOURCE[] = R"(
void main()
{
    result = texture(picture, uv) * color;
}
)";

// The added colour is weighted by the texel's alpha, so that it follows the shape of the picture:
// where alpha is 0.5, an added red of 0.4 contributes 0.2, and empty places stay empty.
constexpr char FLASH_SOURCE[] = R"(
void main()
{
    vec4 texel = texture(picture, uv);
    result = texel * color + texel.a * add;
}
)";

// values[0]: recolour (0 or 1), gleam speed, strength of the stripes, seconds. values[1]: the new colour.
// values[2].xy: one pixel as a part of the screen's width.
constexpr char EFFECT_SOURCE[] = R"(
void main()
{
    vec4 texel = texture(picture, uv);
    if (values[0].x > 0.5 && texel.a > 0.0) {
        // Dark stays dark and highlights stay white; between them the new colour shows.
        float light = dot(texel.rgb, vec3(0.299, 0.587, 0.114)) / texel.a;
        vec3 tinted = light < 0.5 ? 2.0 * light * values[1].rgb
                                  : 1.0 - 2.0 * (1.0 - light) * (1.0 - values[1].rgb);
        texel.rgb = tinted * texel.a;
    }
    vec2 place = gl_FragCoord.xy * values[2].xy;
    float sweep = fract(values[0].w * values[0].y) * 2.0 - 0.4 - (place.x + place.y * 0.4);
    float gleam = values[0].y > 0.0 ? smoothstep(0.07, 0.0, abs(sweep)) * 0.55 : 0.0;
    float stripe = smoothstep(0.35, 0.65, abs(fract((place.x - place.y) * 14.0 - values[0].w) * 2.0 - 1.0));
    // Outlines and soft shadows don't shine.
    float brightest = max(texel.r, max(texel.g, texel.b)) / max(texel.a, 0.001);
    float shine = (gleam + stripe * values[0].z * 0.35) * smoothstep(0.35, 0.6, brightest);
    result = texel * color + texel.a * (add + vec4(vec3(shine * color.a), 0.0));
}
)";

// Everything in em: distances of the field, widths, and the size of a screen pixel.
constexpr char TEXT_SOURCE[] = R"(
float Distance(vec2 at)
{
    return (texture(picture, at).a - 0.5) * 2.0 * SPREAD / TEXELS_PER_EM;
}
void main()
{
    vec2 size = vec2(textureSize(picture, 0));
    float pixel = max(length(fwidth(uv * size)) * 0.7071 / TEXELS_PER_EM, 1e-5);
    int part = int(add.r * 255.0 + 0.5);
    float thickening = values[2].x + add.g * 0.255;
    float toEdge = Distance(uv) + thickening;
    float face = clamp(toEdge / pixel + 0.5, 0.0, 1.0);
    vec4 faceColor = vec4(color.rgb, 1.0);
    if (part == 2) {
        result = faceColor * (face * color.a);
        return;
    }

    float outline = clamp((toEdge + values[2].y) / pixel + 0.5, 0.0, 1.0);
    vec4 behind = vec4(values[0].rgb, 1.0) * (values[0].a * (values[2].y > 0.0 ? outline : 0.0));
    if (values[1].a > 0.0) {
        vec2 offset = vec2(-values[3].x, values[3].y) * TEXELS_PER_EM / size;
        float soft = max(values[2].w, pixel);
        float toShadow = Distance(uv + offset) + thickening + values[2].y + values[2].z;
        float shadow = clamp(toShadow / soft + 0.5, 0.0, 1.0);
        behind += vec4(values[1].rgb, 1.0) * (values[1].a * shadow * (1.0 - behind.a));
    }
    if (part == 1) // its face comes later; while fading, it must not shine through
        result = behind * (color.a < 1.0 ? 1.0 - face : 1.0) * color.a;
    else
        result = mix(behind, faceColor, face) * color.a;
}
)";

// The picture is what lay behind, already blurred, in the size of the screen.
constexpr char BLUR_SOURCE[] = R"(
void main()
{
    vec4 texel = texture(picture, gl_FragCoord.xy * values[1].xy);
    result = vec4(texel.rgb * color.rgb + add.rgb, color.a);
}
)";

// values[0].xy: the step between samples. Each sample but the first mixes two texels.
constexpr char BLUR_PASS_SOURCE[] = R"(
void main()
{
    vec2 near = values[0].xy * 1.3846;
    vec2 far = values[0].xy * 3.2308;
    result = texture(picture, uv) * 0.2270 +
             (texture(picture, uv + near) + texture(picture, uv - near)) * 0.3162 +
             (texture(picture, uv + far) + texture(picture, uv - far)) * 0.0703;
}
)";

// A discarded pixel doesn't reach the stencil, so the cutoff decides the shape of the mask: with
// 0.2, an alpha of 0.1 is left out and one of 0.2 still counts. The result's colour doesn't
// matter, as the device masks colour writes meanwhile.
constexpr char MASK_SOURCE[] = R"(
void main()
{
    if (texture(picture, uv).a < values[0].r)
        discard;
    result = vec4(0.0);
}
)";

// Answers a shader name even after an error, which is only logged here. The failure then shows in
// the link status that BuildShader checks. Logs longer than the buffer are cut off.
unsigned Compile(GLenum kind, const std::string& source)
{
    const unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        char message[1000] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        LogError(std::string("A shader doesn't compile: ") + message);
    }
    return shader;
}

// Each case completes the head with a body that has a main. A value without a case would get the
// bare head, and its program would fail to link.
std::string FragmentSource(ShaderProgram program)
{
    std::string source = FRAGMENT_HEAD;
    switch (program) {
    case ShaderProgram::Sprite:
        return source + SPRITE_SOURCE;
    case ShaderProgram::Flash:
        return source + FLASH_SOURCE;
    case ShaderProgram::Effect:
        return source + EFFECT_SOURCE;
    case ShaderProgram::BlurPass:
        return source + BLUR_PASS_SOURCE;
    case ShaderProgram::Text:
        // GLSL ES doesn't turn an int into a float, so the constants must be floating-point in C++
        // too: 4.0f is written as 4.000000, but an int 4 as 4, which wouldn't compile. They go
        // before the body because it uses them.
        source += "const float SPREAD = " + std::to_string(GlyphField::SPREAD) + ";\n";
        source += "const float TEXELS_PER_EM = " + std::to_string(GlyphField::TEXELS_PER_EM) + ";\n";
        return source + TEXT_SOURCE;
    case ShaderProgram::Blur:
        return source + BLUR_SOURCE;
    case ShaderProgram::MaskShape:
        return source + MASK_SOURCE;
    }
    return source;
}

Shader BuildShader(ShaderProgram program)
{
    Shader built;
    built.program = glCreateProgram();
    // The blur pass needs no vertex data. Vertex numbers 0, 1 and 2 become uv (0, 0), (2, 0) and
    // (0, 2), thus the corners (-1, -1), (3, -1) and (-1, 3), a triangle that contains all of clip
    // space.
    const char* vertices = program == ShaderProgram::BlurPass ? WHOLE_SCREEN_SOURCE : VERTEX_SOURCE;
    const unsigned parts[] = {Compile(GL_VERTEX_SHADER, vertices),
                              Compile(GL_FRAGMENT_SHADER, FragmentSource(program))};
    for (const unsigned part : parts)
        glAttachShader(built.program, part);
    glLinkProgram(built.program);
    // The linked program keeps its own code. Once detached, the shaders are really deleted; while
    // attached, they would only be marked for it.
    for (const unsigned part : parts) {
        glDetachShader(built.program, part);
        glDeleteShader(part);
    }
    int isLinked = 0;
    glGetProgramiv(built.program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char message[1000] = "";
        glGetProgramInfoLog(built.program, sizeof message, nullptr, message);
        LogError(std::string("A shader program doesn't link: ") + message);
        // The empty answer has program 0 and locations of -1, as the header promises.
        glDeleteProgram(built.program);
        return {};
    }
    // A uniform that a program doesn't use has the location -1, which glUniform calls ignore. So
    // the device can set all of them without asking which program it has.
    built.clipX = glGetUniformLocation(built.program, "clipX");
    built.clipY = glGetUniformLocation(built.program, "clipY");
    built.values = glGetUniformLocation(built.program, "values");
    return built;
}

} // namespace

std::vector<Shader> BuildShaders()
{
    std::vector<Shader> shaders;
    // The order must be that of the enum, because the device uses its values as indices. A failed
    // program is pushed as well, so those after it don't move up.
    for (int program = 0; program < SHADER_PROGRAM_COUNT; ++program)
        shaders.push_back(BuildShader(static_cast<ShaderProgram>(program)));
    glReleaseShaderCompiler(); // its built-in functions take 10 MB
    return shaders;
}

} // namespace vorpex
