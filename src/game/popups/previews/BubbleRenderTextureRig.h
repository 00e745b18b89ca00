#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// A camera that films a small region of the world into a texture, for a popup to show.
class BubbleRenderTextureRig : public Component
{
public:
    /// The lower left corner of the stack of rigs, far from everything that the screens show.
    static constexpr Vector3 STACK_BOTTOM_POSITION{-200, 0, -100};

    enum class Placement { ByCaller, InStack };
    /// Logs an error and stays uninitialized unless the texture has a width and a height.
    void Initialize(Vector2 argWorldSpaceSize, int pixelWidth, int pixelHeight, Placement placement);
    /// It draws into the same texture, and its object is destroyed with the rig.
    void AddRenderTextureCamera(Camera& camera);
    void SetRigActive(bool isActive);
    /// A still picture of what the rig films now; null before Initialize. RenderTexture() is another one
    /// afterwards.
    std::shared_ptr<Texture> GetSnapshotTexture();

    bool IsInitialized() const { return renderTexture != nullptr; }
    Camera& RenderTextureCamera() const { return *renderTextureCamera; }
    const std::shared_ptr<Texture>& RenderTexture() const { return renderTexture; }
    Vector2 WorldSpaceSize() const { return worldSpaceSize; }
    /// The rig's place in the stack.
    Rect WorldSpaceRect() const { return worldSpaceRect; }

    /// Into the lowest gap between two rigs that is high enough, else on top.
    static void PositionNewRig(BubbleRenderTextureRig& rig, Vector2 argWorldSpaceSize);
    static void RemoveRig(BubbleRenderTextureRig& rig);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnDestroyed() override;

private:
    static inline std::vector<Ref<BubbleRenderTextureRig>> activeRenderTextureRigs; // from the bottom up

    Ref<Camera> renderTextureCamera;
    std::vector<Ref<Camera>> additionalRenderTextureCameras;
    std::shared_ptr<Texture> renderTexture;
    Vector2 worldSpaceSize;
    Rect worldSpaceRect;
};

} // namespace vorpex
