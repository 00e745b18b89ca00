// The designers' values of one power-up shot.
#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "platform/base/EnumNames.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

class Template;

/// What fills a power-up during play.
enum class PowerUpChargeType { None = 0, PoppedBubbles = 1, DroppedBubbles = 2 };
VORPEX_ENUM_NAMES(PowerUpChargeType, None, PoppedBubbles, DroppedBubbles);

class BubblePowerUpDefinitionData
{
public:
    // Live values: the remote configuration may override the designers' own at every deal.
    int pricePerItem = 0;  // coins for one purchase
    int levelUnlocked = 1; // level number
    int purchaseQuantity = 1;

    BulletBubbleType powerUpType() const { return _powerUpType; }
    PowerUpChargeType chargeType() const { return _chargeType; }
    bool isChargeable() const { return _chargeType != PowerUpChargeType::None; }
    const std::shared_ptr<Sprite>& powerUpSprite() const { return _powerUpSprite; }
    const std::shared_ptr<Template>& subPrefab() const { return _subPrefab; }
    const std::shared_ptr<Template>& specialEffect() const { return _specialEffect; }
    int maxAmountOfCharges() const { return _maxAmountOfCharges; }
    int unlockRewardAmt() const { return _unlockRewardAmt; }
    /// Charge for one shot. On the level that introduces it, a bomb needs 100 and a laser 150.
    int chargeNeeded(int levelIndex) const;
    /// Whether these charge points make a shot. Allows for sums of floats that end just short of the whole.
    bool IsFullCharge(float progress, int levelIndex) const;

    void LoadRemoteConfigDataForNewDealOrSession();
    void Describe(FieldVisitor& fields);
    void OnLoaded();

private:
    BulletBubbleType _powerUpType = BulletBubbleType::Invalid;
    PowerUpChargeType _chargeType = PowerUpChargeType::None;
    std::shared_ptr<Sprite> _powerUpSprite;
    std::shared_ptr<Template> _subPrefab;     // what the shot's view shows beside its sprite
    std::shared_ptr<Template> _specialEffect; // where the shot lands
    int _maxAmountOfCharges = 2;
    int defaultPricePerItem = 0;
    int defaultLevelUnlocked = 1;
    int defaultPurchaseQuantity = 1;
    int _unlockRewardAmt = 0;
    int defaultChargeNeeded = 1;
    int liveChargeNeeded = 1;
};

} // namespace vorpex
