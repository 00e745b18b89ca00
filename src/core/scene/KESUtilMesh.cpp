/*
 * Fills a mesh with a rectangle of four corners and two triangles. Positions, texture coordinates
 * and triangles are set separately but share one corner order: bottom left, top left, bottom
 * right, top right.
 */
#include "core/scene/KESUtilMesh.h"

#include "platform/draw/Mesh.h"

namespace vorpex::KESUtil
{
namespace
{

constexpr Vector2 QUAD_VERTICES[] = {{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}};
// Both triangles run clockwise with y up and share the diagonal from corner 1 to corner 2.
constexpr std::uint16_t QUAD_TRIANGLES[] = {0, 1, 2, 3, 2, 1};

} // namespace

void SetQuadMeshSize(Mesh& mesh, float width, float height, float offsetX, float offsetY)
{
    mesh.vertices.clear();
    for (const Vector2 vertex : QUAD_VERTICES)
        mesh.vertices.push_back(vertex * Vector2{width, height} + Vector2{offsetX, offsetY});
}

void SetQuadMeshUVs(Mesh& mesh, const Rect& coordinates)
{
    const Vector2 min = coordinates.Min();
    const Vector2 max = coordinates.Max();
    // Must follow the order of QUAD_VERTICES, or the picture appears turned or mirrored.
    mesh.uvs = {min, {min.x, max.y}, {max.x, min.y}, max};
}

void CreateSimpleQuadMesh(Mesh& mesh, float width, float height, const Rect& coordinates)
{
    SetQuadMeshSize(mesh, width, height);
    SetQuadMeshUVs(mesh, coordinates);
    mesh.triangles.assign(std::begin(QUAD_TRIANGLES), std::end(QUAD_TRIANGLES));
}

std::shared_ptr<Mesh> CreateSimpleQuadMesh(float width, float height, const Rect& coordinates)
{
    auto mesh = std::make_shared<Mesh>();
    CreateSimpleQuadMesh(*mesh, width, height, coordinates);
    return mesh;
}

void SetVertexColor(Mesh& mesh, Color color)
{
    // Takes the count from the vertices, so they have to be set first.
    mesh.colors.assign(mesh.vertices.size(), ToColor32(color));
}

} // namespace vorpex::KESUtil
