// The designers' record of how every kind of bubble and shot looks and what it gives.
#pragma once

#include "game/economy/BubblePowerUpDefinitionData.h"
#include "platform/scene/DataAsset.h"

#include <vector>

namespace vorpex
{

class BubbleDefinitions : public DataAsset
{
public:
    float popChargeAmount = 0.2f;  // power-up charge for a popped bubble
    float dropChargeAmount = 0.3f; // and for a dropped one
    std::vector<BubblePowerUpDefinitionData> powerUpList;

    /// Null for shots that are no power-ups.
    const BubblePowerUpDefinitionData* GetPowerUpDefinitionData(BulletBubbleType argType) const;
    void LoadRemoteConfigDataForNewDealOrSession();

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
