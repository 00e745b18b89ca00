#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>

namespace vorpex
{

class BubbleRenderTextureRig;

/// Shows one bubble or shot of the world, alive, inside the interface. The bubble fills the rectangle of
/// `previewImage`, and its glow reaches beyond. It appears in the first frame in which that rectangle has a
/// size.
class BubbleUISpaceBubbleViewRenderer : public Component
{
public:
    /// Takes the object over, and destroys the one that it showed before.
    void Init(SceneObject& objectToRender);
    bool IsInitialized() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { RequestFrames(); }
    void OnFrame(float seconds) override;
    void OnEnabled() override { SetRigActive(true); }
    void OnDisabled() override { SetRigActive(false); }
    void OnDestroyed() override { DestroyRig(); }

private:
    void InitializeRenderTextureRig(SceneObject& objectToRender);
    void SetRigActive(bool isActive);
    void DestroyRig();

    Ref<RawImage> bubbleRenderImage;
    Ref<RawImage> previewImage;
    std::shared_ptr<Template> renderTextureRigPrefab;
    Vector2 extendedBounds{0.4f, 0.4f}; // around the bubble, in bubbles

    Ref<BubbleRenderTextureRig> renderTextureRig;
};

} // namespace vorpex
