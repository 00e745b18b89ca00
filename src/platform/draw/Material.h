// How pixels are computed: one of a few shaders with named values.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/draw/MaterialLook.h"
#include "platform/draw/Texture.h"
#include "platform/scene/DataAsset.h"

#include <map>
#include <optional>
#include <string>
#include <variant>

namespace vorpex
{

/// What glyph atlases and the text shader agree on.
///
/// An atlas texel's alpha is the distance to the glyph's outline: 0.5 on the outline, 1 at `spread` texels
/// inside it and beyond, 0 at `spread` texels outside it. Vertices of Shader::Text carry in
///   color  the face's colour; its alpha fades outline and underlay too
///   add.r  0: the whole glyph. 1: only what lies behind the face (outline and underlay). 2: only the face.
///          Draw a word's backs first and its faces then, or outlines cover their left neighbours.
///   add.g  extra weight in 1/1000 em, for bold runs
/// The material gives the rest, lengths in em (parts of the font size):
///   thickening                       added to the face on every side
///   outlineWidth, _OverlayColor      the outline around the face
///   shadowOffsetX, shadowOffsetY     the shadow (underlay); y is up
///   shadowSpread, shadowSoftness     its extra width and its blur
///   _UnderlayColor                   its colour
struct GlyphField {
    static constexpr float TEXELS_PER_EM = 64;
    static constexpr float SPREAD = 12;
};

/// Shared by all its users; Copy gives one of them a private material. In files, inline or under assets/data:
/// `{ "type": "Material", "shader": "Additive", "_Color": "#FFD65A" }`.
///
/// Sprites and Additive take these names; missing ones do nothing:
///   _Color, _HighlightColor, _color_manual    tints
///   _ColorAdd                                 added to the picture: flashes
///   texture                                   used when the renderer has none of its own
///   _EffectToggle                             1: `_Color` recolours the picture in place of tinting it
///   _GleamSpeed                               sweeps of light for each second
///   _StripeAlpha                              strength of moving stripes
/// Blur shows what lies behind: _BlurFactor from 0 (sharp) to 4. For Text see GlyphField.
class Material : public DataAsset
{
public:
    enum class Shader { Sprite, Additive, Text, Blur };
    using Value = std::variant<float, Color, std::shared_ptr<Texture>>;

    explicit Material(Shader argShader = Shader::Sprite) : shader(argShader) {}
    /// The plain one that everything without a material uses.
    static const std::shared_ptr<Material>& Default();
    std::shared_ptr<Material> Copy() const;

    Shader GetShader() const { return shader; }
    /// The names are listed above: "_Color", "_BlurFactor", "outlineWidth" …
    bool Has(std::string_view name) const;
    void Set(std::string_view name, Value value);
    float GetFloat(std::string_view name, float fallback = 0) const;
    Color GetColor(std::string_view name, Color fallback = Color::White()) const;
    std::shared_ptr<Texture> GetTexture(std::string_view name) const;
    /// Moves the picture over the surface, in parts of the texture; y is up.
    Vector2 TextureOffset() const { return textureOffset; }
    void SetTextureOffset(Vector2 offset);

    void Describe(FieldVisitor& fields) override;

    /// The values in the form that the draw list needs; cached until the next change.
    const MaterialLook& GetLook() const;

private:
    Shader shader;
    std::map<std::string, Value, std::less<>> values;
    Vector2 textureOffset;
    mutable std::optional<MaterialLook> look;
};
VORPEX_ENUM_NAMES(Material::Shader, Sprite, Additive, Text, Blur);

} // namespace vorpex
