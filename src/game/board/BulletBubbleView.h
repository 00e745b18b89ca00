// One shot: in the shooter, in flight, or over a power-up button.
#pragma once

#include "game/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class BulletBubbleView : public Component
{
public:
    const BulletBubblePtr& BulletBubbleModel() const;
    bool IsPowerUpBullet() const;

    void Initialize(const BulletBubblePtr& argModel);
    void UpdateBubbleView();
    void UpdateBubbleSymbolVisibility();
    void SetChargedState(bool argCharged);
    void SetAlpha(float argAlpha);
    TweenerPtr GetPowerUpFlashTweener(float argPulseScaleFactor, float argDuration, float argDelay);
    void OnBulletLaunched();
    void OnBulletLanded();
    BulletBubbleView* InstantiateClone(SceneObject& argParent);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
