/*
 * Turns a material's named values into the MaterialLook that the draw list takes. Set and
 * SetTextureOffset change the source values and drop the cached look, and the next GetLook builds
 * it again for the current shader. The getters answer with a fallback when a name is missing, so
 * GetLook can ask for names that the material doesn't have. Describe runs the names listed here
 * past a visitor and stores those that come back with a value.
 */
#include "platform/draw/Material.h"

#include "platform/scene/Describe.h"

#include <limits>
#include <utility>

namespace vorpex
{

VORPEX_DATA_ASSET(Material);

namespace
{

// Describe asks for these names and for FLOAT_NAMES. A new value that files may set needs its name
// in one of the lists.
constexpr std::string_view COLOR_NAMES[] = {"_Color",    "_HighlightColor", "_color_manual",
                                            "_ColorAdd", "_OverlayColor",   "_UnderlayColor"};
constexpr std::string_view FLOAT_NAMES[] = {"_BlurFactor",  "_EffectToggle", "_GleamSpeed",   "_StripeAlpha",
                                            "thickening",   "outlineWidth",  "shadowOffsetX", "shadowOffsetY",
                                            "shadowSpread", "shadowSoftness"};

} // namespace

const std::shared_ptr<Material>& Material::Default()
{
    // One object for the whole program: a Set on it would change everything that draws with it.
    // Take a Copy first.
    static const auto material = std::make_shared<Material>();
    return material;
}

std::shared_ptr<Material> Material::Copy() const
{
    // Textures among the values stay shared, since only their pointers are copied. Later calls of
    // Set on the copy leave this material alone.
    return std::make_shared<Material>(*this);
}

bool Material::Has(std::string_view name) const
{
    return values.find(name) != values.end();
}

void Material::Set(std::string_view name, Value value)
{
    values.insert_or_assign(std::string(name), std::move(value));
    look.reset();
}

float Material::GetFloat(std::string_view name, float fallback) const
{
    const auto found = values.find(name);
    // A value of another type gives null here, so it counts as missing and the caller gets the
    // fallback.
    const float* value = found == values.end() ? nullptr : std::get_if<float>(&found->second);
    return value ? *value : fallback;
}

Color Material::GetColor(std::string_view name, Color fallback) const
{
    const auto found = values.find(name);
    const Color* value = found == values.end() ? nullptr : std::get_if<Color>(&found->second);
    return value ? *value : fallback;
}

std::shared_ptr<Texture> Material::GetTexture(std::string_view name) const
{
    const auto found = values.find(name);
    const auto* value =
        found == values.end() ? nullptr : std::get_if<std::shared_ptr<Texture>>(&found->second);
    return value ? *value : nullptr;
}

void Material::SetTextureOffset(Vector2 offset)
{
    textureOffset = offset;
    look.reset();
}

// The result refers to the cache itself. Don't keep it across Set or SetTextureOffset, which
// destroy it.
const MaterialLook& Material::GetLook() const
{
    if (look)
        return *look;

    MaterialLook& made = look.emplace();
    // Each effect of the game names its tint in its own way.
    made.tint = GetColor("_Color") * GetColor("_HighlightColor") * GetColor("_color_manual");
    // Missing tints are white and leave the product above unchanged. Here the fallback has to be
    // clear, or materials without the name would add white.
    made.add = GetColor("_ColorAdd", Color::Clear());
    made.textureOffset = {textureOffset.x, -textureOffset.y};
    switch (shader) {
    case Shader::Sprite: {
        const bool isRecolored = GetFloat("_EffectToggle") >= 0.5f;
        const float gleamSpeed = GetFloat("_GleamSpeed");
        const float stripeAlpha = GetFloat("_StripeAlpha");
        if (!isRecolored && gleamSpeed == 0 && stripeAlpha <= 0)
            break;
        made.program = ShaderProgram::Effect;
        made.uniforms[0] = {isRecolored ? 1.0f : 0.0f, gleamSpeed, stripeAlpha, 0};
        // The tint moves to the uniforms and white takes its place; otherwise the vertices would
        // tint the picture in addition to recolouring it.
        if (isRecolored)
            made.uniforms[1] = std::exchange(made.tint, Color::White());
        break;
    }
    case Shader::Additive:
        made.isAdditive = true;
        break;
    case Shader::Text:
        made.program = ShaderProgram::Text;
        made.uniforms = {GetColor("_OverlayColor", Color::Black()),
                         GetColor("_UnderlayColor", Color::Clear()),
                         Color{GetFloat("thickening"), GetFloat("outlineWidth"), GetFloat("shadowSpread"),
                               GetFloat("shadowSoftness")},
                         Color{GetFloat("shadowOffsetX"), GetFloat("shadowOffsetY"), 0, 0}};
        break;
    case Shader::Blur:
        made.program = ShaderProgram::Blur;
        made.uniforms[0].r = GetFloat("_BlurFactor");
        break;
    }
    return made;
}

void Material::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    VORPEX_FIELDS(fields, shader, textureOffset);
    // Only what a file mentions becomes a value: code asks whether a material has it.
    constexpr float UNTOUCHED = std::numeric_limits<float>::lowest();
    for (const std::string_view name : COLOR_NAMES) {
        // The impossible red marks a colour that neither the material nor the visitor supplied.
        // Without it, each listed name would be stored as white and Has would find it.
        Color color = GetColor(name, {UNTOUCHED, 0, 0, 0});
        fields(name, color);
        if (color.r != UNTOUCHED)
            Set(name, color);
    }
    for (const std::string_view name : FLOAT_NAMES) {
        float number = GetFloat(name, UNTOUCHED);
        fields(name, number);
        if (number != UNTOUCHED)
            Set(name, number);
    }
    std::shared_ptr<Texture> texture = GetTexture("texture");
    fields("texture", texture);
    if (texture)
        Set("texture", texture);
}

} // namespace vorpex
