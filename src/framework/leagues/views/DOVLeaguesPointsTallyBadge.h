// Carries a game's points from the results screen into the hub.
#pragma once

#include "core/tween/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// "+12", "-5", "0".
std::string SignedPointsText(int points);

/// Grows over its origin, waits, flies to its destination and hides. Its pivot must be its middle.
class DOVLeaguesPointsTallyBadge : public Component
{
public:
    // Seconds.
    static constexpr float BADGE_INIT_ANIM_TIME = 0.65f;
    static constexpr float BADGE_TRANSITION_DELAY_TIME = 1; // the hub waits this long before it calls
    static constexpr float BADGE_TRANSITION_ANIM_TIME = 0.75f;
    static constexpr float BADGE_INITIAL_SCALE_MODIFIER = 1.5f;

    void InitiateBadgeTransitionWithOriginImage(const Image* originImage);
    /// Does nothing unless a transition has been initiated.
    void SetBadgeToTravelToDestination(const Image* destinationImage);
    void CancelTransitionAnimation();
    bool isTransitioning() const { return _isTransitioning; }

    void SetPointsTallyBadgeActive(bool isActive);
    void ForcePointsTallyBadgeToTop();
    void SetPointsTallyBadgeSprite(std::shared_ptr<Sprite> sprite);
    void SetPointsTallyBadgePoints(int pointsDelta);

    void Describe(FieldVisitor& fields) override;

private:
    /// In the space of the badge's parent.
    Rect PlaceOf(const RectTransform& rectangle) const;
    /// Replaces the movement that runs.
    void Move(const Rect& from, const Rect& to, const TweenSettings& settings);

    Ref<Image> tallyBadgeImage;
    Ref<TextLabel> tallyBadgePoints;
    std::shared_ptr<KESTweenerBase> movement;
    bool _isTransitioning = false;
};

} // namespace vorpex
