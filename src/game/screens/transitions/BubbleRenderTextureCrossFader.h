#pragma once

#include "core/tween/TweenEasing.h"
#include "game/Forward.h"
#include "platform/scene/Component.h"

#include <vector>

namespace vorpex
{

class RawImage;

/// Blends what one set of cameras sees into what another one sees. During a fade each set draws into a
/// texture, which a full-screen image shows. The textures' memory is freed after each fade.
class BubbleRenderTextureCrossFader : public Component
{
public:
    using Cameras = std::vector<Ref<Camera>>;

    void Initialize();
    /// Not started. However it ends, all cameras draw onto the screen again, and the outgoing ones are
    /// inactive.
    TweenerPtr GetCameraCrossFadeTweener(const Cameras& inCameras, const Cameras& outCameras, float duration,
                                         float delay, TweenEasing easing);
    TweenerPtr GetCameraCrossFadeTweener(Camera& inCamera, Camera& outCamera, float duration, float delay,
                                         TweenEasing easing);
    void ClearRenderTextures();

    void Describe(FieldVisitor& fields) override;

private:
    void SetFade(float factor);

    Ref<RawImage> fadeInImage;
    Ref<RawImage> fadeOutImage;
};

} // namespace vorpex
