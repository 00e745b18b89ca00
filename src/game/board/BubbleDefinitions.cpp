/*
 * Finds the data of a power-up by its shot type, and passes the call to load remote values on to
 * each entry of the list.
 */
#include "game/board/BubbleDefinitions.h"

namespace vorpex
{

const RegisterDataAsset<BubbleDefinitions> registration("BubbleDefinitions");

const BubblePowerUpDefinitionData* BubbleDefinitions::GetPowerUpDefinitionData(BulletBubbleType argType) const
{
    // The first match wins. The pointer leads into powerUpList, so it is good only until that list
    // changes.
    for (const BubblePowerUpDefinitionData& data : powerUpList)
        if (data.powerUpType() == argType)
            return &data;
    return nullptr;
}

void BubbleDefinitions::LoadRemoteConfigDataForNewDealOrSession()
{
    for (BubblePowerUpDefinitionData& data : powerUpList)
        data.LoadRemoteConfigDataForNewDealOrSession();
}

void BubbleDefinitions::Describe(FieldVisitor& fields)
{
    fields("popChargeAmount", popChargeAmount);
    fields("dropChargeAmount", dropChargeAmount);
    fields("powerUpList", powerUpList);
}

} // namespace vorpex
