#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVLeaguesManager;

/// The badge of the player's tier, in up to three layers.
class DOVLeaguesBadge : public Component
{
public:
    void SetUpLeagueBadgeIcon(const DOVLeaguesManager& manager);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> leagueTierBadgeBase;
    Ref<Image> leagueTierBadgeLaurel;
    Ref<Image> leagueTierBadgePrize;
};

} // namespace vorpex
