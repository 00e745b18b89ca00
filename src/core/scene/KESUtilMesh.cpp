#include "core/scene/KESUtilMesh.h"

#include "platform/draw/Mesh.h"

namespace vorpex
{
namespace KESUtil
{
namespace
{

constexpr Vector2 quadVertices[] = {{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}};
constexpr std::uint16_t quadTriangles[] = {0, 1, 2, 3, 2, 1};

} // namespace

void SetQuadMeshSize(Mesh& argMesh, float argWidth, float argHeight, float argOffsetX, float argOffsetY)
{
    argMesh.vertices.clear();
    for (const Vector2 vertex : quadVertices)
        argMesh.vertices.push_back(vertex * Vector2{argWidth, argHeight} + Vector2{argOffsetX, argOffsetY});
}

void SetQuadMeshUVs(Mesh& argMesh, const Rect& argCoordinates)
{
    const Vector2 min = argCoordinates.Min();
    const Vector2 max = argCoordinates.Max();
    argMesh.uvs = {min, {min.x, max.y}, {max.x, min.y}, max};
}

void CreateSimpleQuadMesh(Mesh& argMesh, float width, float height, const Rect& argCoordinates)
{
    SetQuadMeshSize(argMesh, width, height);
    SetQuadMeshUVs(argMesh, argCoordinates);
    argMesh.triangles.assign(std::begin(quadTriangles), std::end(quadTriangles));
}

std::shared_ptr<Mesh> CreateSimpleQuadMesh(float width, float height, const Rect& argCoordinates)
{
    auto mesh = std::make_shared<Mesh>();
    CreateSimpleQuadMesh(*mesh, width, height, argCoordinates);
    return mesh;
}

void SetVertexColor(Mesh& argMesh, Color argColor)
{
    argMesh.colors.assign(argMesh.vertices.size(), ToColor32(argColor));
}

} // namespace KESUtil
} // namespace vorpex
