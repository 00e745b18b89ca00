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

private:
    static constexpr float MESH_Z_OFFSET = 2;
    Rect VisiblePart() const;

    Ref<Camera> backgroundCamera;
    Ref<MeshRenderer> backgroundMeshRenderer;
    Rect rect;
};

/// With a tiled grid over the picture.
class BubbleBackgroundGameplay : public BubbleBackground
{
public:
    void ResizeWithRect(const Rect& argRect) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void InitBackground() override;

private:
    static constexpr float GRID_Z_OFFSET = -0.05f;

    Ref<SpriteRenderer> gridSpriteRenderer;
    float targetGridWidth = 7; // bubbles
    float gridCellsPerTileRatio = 2;
};

} // namespace vorpex
