/*
 * Draws triangles that code supplies, or a quad built from a size. OnCreated makes the quad once
 * if no mesh is there yet; Draw then moves the vertices into world space for each call and hands
 * them to the draw list with the mesh's own indices.
 */
#include "platform/draw/Mesh.h"

#include "platform/draw/DrawList.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

VORPEX_COMPONENT(MeshRenderer);

Rect Mesh::Bounds() const
{
    if (vertices.empty())
        return {};
    // Starts at a real vertex and not at zero, which would stretch the bounds of a distant mesh to
    // the origin.
    Vector2 min = vertices.front();
    Vector2 max = min;
    for (const Vector2& vertex : vertices) {
        min = {std::min(min.x, vertex.x), std::min(min.y, vertex.y)};
        max = {std::max(max.x, vertex.x), std::max(max.y, vertex.y)};
    }
    return Rect::FromMinMax(min, max);
}

void MeshRenderer::OnCreated()
{
    // A mesh that is already set wins over quadSize.
    if (mesh || quadSize == Vector2{})
        return;
    const Vector2 half = quadSize / 2;
    mesh = std::make_shared<Mesh>();
    mesh->vertices = {-half, {-half.x, half.y}, {half.x, -half.y}, half};
    mesh->uvs = {{0, 0}, {0, 1}, {1, 0}, {1, 1}};
    // Both triangles share the diagonal from 1, the upper left, to 2, the lower right.
    mesh->triangles = {0, 1, 2, 3, 2, 1};
}

void MeshRenderer::Draw(DrawList& list)
{
    if (!mesh)
        return;
    // Shared by all mesh renderers, so its content holds only until the next Draw.
    static std::vector<Vertex> vertices; // kept for its memory
    vertices.clear();
    const Affine2D& transform = GetTransform().WorldMatrix();
    for (std::size_t i = 0; i < mesh->vertices.size(); ++i) {
        const Vector2 uv = i < mesh->uvs.size() ? mesh->uvs[i] : Vector2{};
        const Color own = i < mesh->colors.size() ? ToColor(mesh->colors[i]) : Color::White();
        // A texture's first row is its top one.
        vertices.push_back({transform.Point(mesh->vertices[i]), {uv.x, 1 - uv.y}, ToColor32(own * color)});
    }
    list.Triangles(texture.get(), material.get(), vertices, mesh->triangles);
}

Rect MeshRenderer::WorldBounds() const
{
    return mesh ? BoundsOf(GetTransform().WorldMatrix(), mesh->Bounds()) : Rect{};
}

void MeshRenderer::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    fields("mesh", mesh); // for copies: files have none
    VORPEX_FIELDS(fields, texture, material, color, quadSize);
}

} // namespace vorpex
