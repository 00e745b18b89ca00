// Triangles made by code.
#pragma once

#include "platform/draw/Material.h"
#include "platform/draw/Renderer.h"
#include "platform/draw/Texture.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace vorpex
{

class Mesh : public Asset
{
public:
    std::vector<Vector2> vertices;
    std::vector<Vector2> uvs;    // origin at the lower left of the texture; missing ones are (0, 0)
    std::vector<Color32> colors; // missing ones are white
    std::vector<std::uint16_t> triangles;

    Rect Bounds() const;
};

/// Draws a mesh with the texture or the material's "texture". Designers give it a size and get a quad.
class MeshRenderer : public Renderer
{
public:
    std::shared_ptr<Mesh> mesh;
    std::shared_ptr<Texture> texture;
    std::shared_ptr<Material> material;
    Color color;

    void Draw(DrawList& list) override;
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    Vector2 quadSize;
};

} // namespace vorpex
