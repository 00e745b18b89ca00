#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "game/Forward.h"
#include "platform/scene/Clip.h"

namespace vorpex
{

class WorldText;

/// Large words above the shooter when a power-up has charged, and its shot, which flies down to its button.
class BubblePowerUpChargedAnimation : public Component
{
public:
    /// Above the shooter; null without a screen, or when designers want none.
    static BubblePowerUpChargedAnimation* Make();

    /// Unstarted. Without a button the shot stays with the words.
    TweenerPtr GetPowerUpChargedTween(BulletBubbleType type, Transform* powerUpContainer, float delay);

    void Describe(FieldVisitor& fields) override;

private:
    TweenerPtr GetFlightTween(BulletBubbleView& bullet, Transform& button);

    Ref<ClipPlayer> animator; // its default clip is shown, never played
    Ref<Transform> bubbleContainer;
    Ref<WorldText> messageText;
};

} // namespace vorpex
