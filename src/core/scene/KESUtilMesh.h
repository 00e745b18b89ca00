// Flat rectangles as meshes: backgrounds, previews.
#pragma once

#include "platform/base/Geometry.h"

#include <memory>

namespace vorpex
{

class Mesh;

namespace KESUtil
{

inline constexpr Rect DEFAULT_UV_RECT{0, 0, 1, 1};

/// Places the four corners around an offset; triangles and texture coordinates stay.
void SetQuadMeshSize(Mesh& mesh, float width, float height, float offsetX = 0, float offsetY = 0);
void SetQuadMeshUVs(Mesh& mesh, const Rect& coordinates);
void CreateSimpleQuadMesh(Mesh& mesh, float width, float height, const Rect& coordinates = DEFAULT_UV_RECT);
std::shared_ptr<Mesh> CreateSimpleQuadMesh(float width = 1, float height = 1,
                                           const Rect& coordinates = DEFAULT_UV_RECT);
/// One colour for the whole mesh.
void SetVertexColor(Mesh& mesh, Color color);

} // namespace KESUtil
} // namespace vorpex
