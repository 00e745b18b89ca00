/*
 * Decides how much charge a power-up needs and when it is full, and lets remote config replace its
 * price, unlock level, quantity and charge. Describe fills the designed values, OnLoaded makes
 * them the live ones, and the remote load may then overwrite those.
 */
#include "game/data/BubblePowerUpDefinitionData.h"

#include "core/remote/FirebaseRemoteConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "platform/scene/Template.h"

#include <algorithm>
#include <cctype>

namespace vorpex
{

int BubblePowerUpDefinitionData::chargeNeeded(int levelIndex) const
{
    // levelUnlocked counts from 1 and levelIndex from 0, so an unlock level of 12 matches index
    // 11. On that level the fixed amounts below take precedence over the remote one.
    if (levelIndex == levelUnlocked - 1) {
        if (_powerUpType == BulletBubbleType::Radius)
            return 100;
        if (_powerUpType == BulletBubbleType::Laser)
            return 150;
    }
    return liveChargeNeeded;
}

bool BubblePowerUpDefinitionData::IsFullCharge(float progress, int levelIndex) const
{
    constexpr float ROUNDING_ERROR = 0.001f;
    // The tolerance makes up for rounding in summed charges: 99.999 is enough for 100. Requiring
    // at least 1 keeps an empty charge from counting as full when the need is 0.
    return progress >= static_cast<float>(std::max(chargeNeeded(levelIndex), 1)) - ROUNDING_ERROR;
}

void BubblePowerUpDefinitionData::LoadRemoteConfigDataForNewDealOrSession()
{
    // The type's name in lower case becomes part of each key, as in
    // powerupdata_radius_priceperitem. Renaming an enum value would therefore change its keys.
    const std::string name = ToLowerAscii(std::string(NameOf(_powerUpType)));
    const auto load = [&name](std::string_view suffix, int designed, int minimum, int maximum) {
        return FirebaseRemoteConfig::Shared().GetRemoteConfigValueIntClamped(
            Format("powerupdata_{0}_{1}", name, suffix), designed, minimum, maximum);
    };
    pricePerItem = load("priceperitem", defaultPricePerItem, 0, 999);
    levelUnlocked = load("levelunlocked", defaultLevelUnlocked, 1, 10000);
    purchaseQuantity = load("purchasequantity", defaultPurchaseQuantity, 1, 100);
    liveChargeNeeded = load("chargeneeded", defaultChargeNeeded, 1, 9999);
}

void BubblePowerUpDefinitionData::Describe(FieldVisitor& fields)
{
    fields("powerUpType", _powerUpType);
    fields("chargeType", _chargeType);
    fields("powerUpSprite", _powerUpSprite);
    fields("subPrefab", _subPrefab);
    fields("specialEffect", _specialEffect);
    fields("maxAmountOfCharges", _maxAmountOfCharges);
    // Stored without the "default" prefix; the live values of the same names aren't described.
    fields("pricePerItem", defaultPricePerItem);
    fields("levelUnlocked", defaultLevelUnlocked);
    fields("purchaseQuantity", defaultPurchaseQuantity);
    fields("unlockRewardAmt", _unlockRewardAmt);
    fields("chargeNeeded", defaultChargeNeeded);
}

// Gives the live values a designed start, so they can be used before a remote load.
void BubblePowerUpDefinitionData::OnLoaded()
{
    pricePerItem = defaultPricePerItem;
    levelUnlocked = defaultLevelUnlocked;
    purchaseQuantity = defaultPurchaseQuantity;
    liveChargeNeeded = defaultChargeNeeded;
}

} // namespace vorpex
