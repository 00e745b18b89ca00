// How pixels are computed: one of a few shaders with named values.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/draw/Texture.h"

#include <map>
#include <optional>
#include <string>
#include <variant>

namespace vorpex
{

/// Shared by its users until one asks for its own copy (Copy).
class Material : public Asset
{
public:
    enum class Shader { Sprite, Additive, Text, Blur };
    using Value = std::variant<float, Color, std::shared_ptr<Texture>>;

    explicit Material(Shader shader = Shader::Sprite) : shader(shader) {}
    /// The plain one that everything without a material uses.
    static const std::shared_ptr<Material>& Default();
    std::shared_ptr<Material> Copy() const;

    Shader GetShader() const { return shader; }
    /// Names as the game knows them: "_Color", "_ColorAdd", "_BlurFactor", "_OutlineWidth" …
    bool Has(std::string_view name) const;
    void Set(std::string_view name, Value value);
    float GetFloat(std::string_view name, float fallback = 0) const;
    Color GetColor(std::string_view name, Color fallback = Color::White()) const;
    std::shared_ptr<Texture> GetTexture(std::string_view name) const;

    void Describe(FieldVisitor& fields);

private:
    Shader shader;
    std::map<std::string, Value, std::less<>> values;
};

} // namespace vorpex
