/*
 * Draws the layers behind the bubbles or the map: a picture that fills the screen and, in
 * gameplay, a fading landscape and a tiled grid. InitBackground creates the meshes when the
 * component is created, and the later calls rewrite them in place, so it has to come first.
 * Textures and the screen's rect may arrive in either order, because each change recomputes the
 * visible part from whatever is known by then.
 */
#include "game/screens/BubbleBackground.h"

#include "core/scene/KESUtilMesh.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/draw/Camera.h"
#include "platform/draw/Mesh.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleBackground);
VORPEX_COMPONENT(BubbleBackgroundGameplay);

void BubbleBackground::InitBackground()
{
    backgroundMeshRenderer->mesh = KESUtil::CreateSimpleQuadMesh();
    // Only x is kept; height and depth are set anew.
    const Vector3 place = GetTransform().LocalPosition();
    GetTransform().SetLocalPosition({place.x, 0, BubbleScreenController::BACKGROUND_Z_DEPTH});
}

void BubbleBackground::SetPicture(std::shared_ptr<Texture> picture)
{
    backgroundMeshRenderer->texture = std::move(picture);
    // The texture is read back from the renderer because the parameter was moved from and is now
    // empty.
    KESUtil::SetQuadMeshUVs(*backgroundMeshRenderer->mesh,
                            VisiblePart(backgroundMeshRenderer->texture.get()));
}

void BubbleBackground::ResizeWithRect(const Rect& argRect)
{
    // Stored before the mesh is built, since VisiblePart reads it.
    rect = argRect;
    KESUtil::CreateSimpleQuadMesh(*backgroundMeshRenderer->mesh, rect.width, rect.height,
                                  VisiblePart(backgroundMeshRenderer->texture.get()));
    backgroundMeshRenderer->GetTransform().SetLocalPosition({0, 0, MESH_Z_OFFSET});
}

Rect BubbleBackground::VisiblePart(const Texture* picture) const
{
    // Without a picture or an area there is no ratio to compute, and a width of zero would lead to
    // a division by zero below.
    if (!picture || rect.width <= 0 || rect.height <= 0)
        return KESUtil::DEFAULT_UV_RECT;
    // The height the picture has when scaled to the rect's width. In a 9 by 16 rect, a 1024 by
    // 2048 picture becomes 18 high, so its lower 16/18 shows. A square one becomes 9 high; the
    // limit of 1 then shows it whole, stretched upwards.
    const float pictureHeight =
        rect.width * static_cast<float>(picture->Height()) / static_cast<float>(picture->Width());
    return {0, 0, 1, std::min(rect.height / pictureHeight, 1.0f)};
}

void BubbleBackground::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, backgroundCamera, backgroundMeshRenderer);
}

void BubbleBackgroundGameplay::InitBackground()
{
    BubbleBackground::InitBackground();
    landscapeMeshRenderer->mesh = std::make_shared<Mesh>();
    landscapeMeshRenderer->GetTransform().SetLocalPosition({0, 0, LANDSCAPE_Z_OFFSET});
    gridSpriteRenderer->fill = DrawList::Fill::Tiled;
    // Without area until ResizeWithRect gives it one.
    gridSpriteRenderer->size = {};
    gridSpriteRenderer->SetEnabled(true);
    gridSpriteRenderer->GetTransform().SetLocalPosition({0, 0, GRID_Z_OFFSET});
}

void BubbleBackgroundGameplay::SetLandscape(std::shared_ptr<Texture> landscape)
{
    landscapeMeshRenderer->texture = std::move(landscape);
    LayOutLandscape();
}

void BubbleBackgroundGameplay::LayOutLandscape()
{
    const Rect part = VisiblePart(landscapeMeshRenderer->texture.get());
    Mesh& mesh = *landscapeMeshRenderer->mesh;
    mesh = {};
    // Three rows of two vertices: 0 and 1 at the bottom, 2 and 3 at 0.45 of the height, 4 and 5 at
    // the top. Only the top row is transparent, so the landscape is opaque up to the middle row
    // and fades out above it.
    for (const float height : {0.0f, LANDSCAPE_FADES_FROM, 1.0f}) {
        for (const float side : {0.0f, 1.0f}) {
            mesh.vertices.push_back({(side - 0.5f) * rect.width, (height - 0.5f) * rect.height});
            mesh.uvs.push_back(part.Min() + part.Size() * Vector2{side, height});
            mesh.colors.push_back(ToColor32(height < 1 ? Color::White() : Color{1, 1, 1, 0}));
        }
    }
    // Two triangles for each of the two bands, which share vertices 2 and 3. The indices rely on
    // the order in which the loops add the vertices.
    mesh.triangles = {0, 2, 1, 3, 1, 2, 2, 4, 3, 5, 3, 4};
}

void BubbleBackgroundGameplay::ResizeWithRect(const Rect& argRect)
{
    // The base class stores the rect that LayOutLandscape then reads.
    BubbleBackground::ResizeWithRect(argRect);
    LayOutLandscape();
    // With the default values a tile is 7 / 2 = 3.5 wide. For a 14 by 28 rect the scale is 4 and
    // the size 3.5 by 7, which the scale brings back to 14 by 28.
    const float tile = targetGridWidth / gridCellsPerTileRatio;
    const float scale = argRect.width / tile;
    gridSpriteRenderer->size = {tile, argRect.height / scale};
    gridSpriteRenderer->GetTransform().SetLocalScale(scale);
}

void BubbleBackgroundGameplay::Describe(FieldVisitor& fields)
{
    BubbleBackground::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, landscapeMeshRenderer, gridSpriteRenderer);
    VORPEX_FIELDS(fields, targetGridWidth, gridCellsPerTileRatio);
}

} // namespace vorpex
