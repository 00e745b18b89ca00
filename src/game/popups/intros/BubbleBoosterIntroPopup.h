// The banners that tell, over the top of a new level, which boosters change its bubbles.
#pragma once

#include "game/economy/PreLevelBoosters.h"
#include "game/popups/intros/IntroBanner.h"
#include "platform/scene/Component.h"

#include <vector>

namespace vorpex
{

struct BubbleBoosterIntroInfo : IntroBanner {
    BubblePreLevelBoosterType boosterType = BubblePreLevelBoosterType::Invalid;
    void Describe(FieldVisitor& fields);
};

/// The tweens are not started. The times are the seconds after which the level goes on.
class BubbleBoosterIntroPopup : public Component
{
public:
    // Null and 0 for a booster without a banner.
    TweenerPtr GetPopupTween(BubblePreLevelBoosterType type, float delay) const;
    float GetAnimationTime(BubblePreLevelBoosterType type) const;

    // For bombs and fireflies together.
    TweenerPtr GetCombinedBoosterAnimTween(float delay) const;
    float GetCombinedAnimationTime() const { return combinedBanner.popupAnimationShowDuration; }

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    const BubbleBoosterIntroInfo* GetInfoWithBoosterType(BubblePreLevelBoosterType type) const;

    IntroBanner combinedBanner;
    std::vector<BubbleBoosterIntroInfo> boosterIntroInfoList;
};

} // namespace vorpex
