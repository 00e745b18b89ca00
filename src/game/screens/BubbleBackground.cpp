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
    const Vector3 place = GetTransform().LocalPosition();
    GetTransform().SetLocalPosition({place.x, 0, BubbleScreenController::BACKGROUND_Z_DEPTH});
}

void BubbleBackground::SetPicture(std::shared_ptr<Texture> picture)
{
    backgroundMeshRenderer->texture = std::move(picture);
    KESUtil::SetQuadMeshUVs(*backgroundMeshRenderer->mesh, VisiblePart());
}

void BubbleBackground::ResizeWithRect(const Rect& argRect)
{
    rect = argRect;
    KESUtil::CreateSimpleQuadMesh(*backgroundMeshRenderer->mesh, rect.width, rect.height, VisiblePart());
    backgroundMeshRenderer->GetTransform().SetLocalPosition({0, 0, MESH_Z_OFFSET});
}

Rect BubbleBackground::VisiblePart() const
{
    const Texture* picture = backgroundMeshRenderer->texture.get();
    if (!picture || rect.width <= 0 || rect.height <= 0)
        return KESUtil::DEFAULT_UV_RECT;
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
    gridSpriteRenderer->fill = DrawList::Fill::Tiled;
    gridSpriteRenderer->size = {};
    gridSpriteRenderer->SetEnabled(true);
    gridSpriteRenderer->GetTransform().SetLocalPosition({0, 0, GRID_Z_OFFSET});
}

void BubbleBackgroundGameplay::ResizeWithRect(const Rect& argRect)
{
    BubbleBackground::ResizeWithRect(argRect);
    const float tile = targetGridWidth / gridCellsPerTileRatio;
    const float scale = argRect.width / tile;
    gridSpriteRenderer->size = {tile, argRect.height / scale};
    gridSpriteRenderer->GetTransform().SetLocalScale(scale);
}

void BubbleBackgroundGameplay::Describe(FieldVisitor& fields)
{
    BubbleBackground::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, gridSpriteRenderer);
    VORPEX_FIELDS(fields, targetGridWidth, gridCellsPerTileRatio);
}

} // namespace vorpex
