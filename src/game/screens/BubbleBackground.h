// What lies behind a full screen's bubbles or map.
#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

#include <memory>

namespace vorpex
{

/// A picture as large as the screen. When it is too tall, its lower end counts.
class BubbleBackground : public Component
{
public:
    Camera* BackgroundCamera() const { return backgroundCamera.Get(); }
    void SetPicture(std::shared_ptr<Texture> picture);
    virtual void ResizeWithRect(const Rect& argRect);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() final { InitBackground(); }
    virtual void InitBackground();
    /// In texture coordinates.
    Rect VisiblePart(const Texture* picture) const;

    Rect rect;

private:
    static constexpr float MESH_Z_OFFSET = 2;

    Ref<Camera> backgroundCamera;
    Ref<MeshRenderer> backgroundMeshRenderer;
};

/// With a landscape, whose sky fades into the picture, and a tiled grid.
class BubbleBackgroundGameplay : public BubbleBackground
{
public:
    void SetLandscape(std::shared_ptr<Texture> landscape);
    void ResizeWithRect(const Rect& argRect) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void InitBackground() override;

private:
    static constexpr float LANDSCAPE_Z_OFFSET = 1;
    static constexpr float LANDSCAPE_FADES_FROM = 0.45f; // of the height
    static constexpr float GRID_Z_OFFSET = -0.05f;
    void LayOutLandscape();

    Ref<MeshRenderer> landscapeMeshRenderer;
    Ref<SpriteRenderer> gridSpriteRenderer;
    float targetGridWidth = 7; // bubbles
    float gridCellsPerTileRatio = 2;
};

} // namespace vorpex
