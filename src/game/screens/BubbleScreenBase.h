#pragma once

#include "core/managers/KESIUpdatable.h"
#include "game/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// What the two full screens, the level map and the gameplay screen, have in common.
class BubbleScreenBase : public Component, public KESIUpdatable
{
public:
    virtual Camera& ScreenCamera() const = 0;
    virtual void Init(BubbleScreenController& controller);
    virtual void ShowImmediately() = 0;
    virtual void HideImmediately() = 0;
    virtual void UpdateLayout(const BubbleScreenLayoutValues& values);
    /// Half the height that the screen's cameras see.
    virtual void SetCameraOrthographicSize(float size) = 0;
    virtual void OnScreenTransitionStateChanged(bool isPlaying) = 0;

protected:
    const BubbleScreenLayoutValues& LayoutValues() const;
    Rect CameraRect() const;

    Ref<BubbleScreenController> screenController;
};

} // namespace vorpex
