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
void SetQuadMeshSize(Mesh& argMesh, float argWidth, float argHeight, float argOffsetX = 0,
                     float argOffsetY = 0);
void SetQuadMeshUVs(Mesh& argMesh, const Rect& argCoordinates);
void CreateSimpleQuadMesh(Mesh& argMesh, float width, float height,
                          const Rect& argCoordinates = DEFAULT_UV_RECT);
std::shared_ptr<Mesh> CreateSimpleQuadMesh(float width = 1, float height = 1,
                                           const Rect& argCoordinates = DEFAULT_UV_RECT);
/// One colour for the whole mesh.
void SetVertexColor(Mesh& argMesh, Color argColor);

} // namespace KESUtil
} // namespace vorpex
