// What the two full screens, the level map and the gameplay screen, have in common.
#pragma once

#include "core/managers/KESIUpdatable.h"
#include "game/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class BubbleScreenBase : public Component, public KESIUpdatable
{
public:
    virtual Camera& ScreenCamera() const = 0;
    virtual void Init(BubbleScreenController& argController);
    virtual void ShowImmediately() = 0;
    virtual void HideImmediately() = 0;
    virtual void UpdateLayout(const BubbleScreenLayoutValues& argValues);
    /// Half the height that the screen's cameras see.
    virtual void SetCameraOrthographicSize(float argSize) = 0;
    virtual void OnScreenTransitionStateChanged(bool argIsPlaying) = 0;

protected:
    const BubbleScreenLayoutValues& LayoutValues() const;
    Rect CameraRect() const;

    Ref<BubbleScreenController> screenController;
};

} // namespace vorpex
