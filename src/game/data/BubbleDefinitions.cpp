#include "game/data/BubbleDefinitions.h"

#include "core/assets/KESSpriteVariants.h"
#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BubbleEffector.h"
#include "game/data/BubbleColorDefinitions.h"
#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "platform/draw/Material.h"
#include "platform/scene/Template.h"

namespace vorpex
{

namespace
{
VORPEX_DATA_ASSET(BubbleDefinitions);

/// The field that holds a kind's look: "specialRadiusData", "effectorArmorData". Returns a lasting string,
/// since visitors keep references to field names.
const std::string& LookFieldOf(BubbleType type)
{
    static std::map<BubbleType, std::string> fields{{BubbleType::Basic, "basicBubbleViewData"}};
    std::string& field = fields[type];
    if (field.empty()) {
        const std::string_view name = NameOf(type);
        const std::string_view family = name.starts_with("Special") ? "Special" : "Obstacle";
        const bool isEffector = BubbleEffector::IsBubbleTypeEffector(type);
        field = Format("{0}{1}Data", isEffector ? "effector" : ToLowerAscii(std::string(family)),
                       name.substr(family.size()));
    }
    return field;
}

std::shared_ptr<Sprite> VariantForWidth(const std::shared_ptr<KESSpriteVariants>& variants, float width)
{
    return variants && !variants->spriteVariants.empty() ? variants->GetBestVariantForTargetWidth(width)
                                                         : nullptr;
}

/// Null for shots without a palette colour; a paint bomb shows its own picture, whatever it paints.
const BulletBubbleBasic* AsBasic(const BulletBubble* bullet)
{
    return bullet && bullet->GetBulletType() == BulletBubbleType::Basic
               ? static_cast<const BulletBubbleBasic*>(bullet)
               : nullptr;
}
} // namespace

std::shared_ptr<Sprite> BubbleTypeViewData::GetSprite(float argWidth) const
{
    return sprite ? sprite : VariantForWidth(spriteWithVariants, argWidth);
}

void BubbleTypeViewData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sprite, spriteWithVariants, material, subPrefab, specialEffect, symbolOffset,
                  symbolScale);
}

// Bubbles.

const BubbleTypeViewData* BubbleDefinitions::GetViewDataForBubbleType(BubbleType argType) const
{
    const auto found = viewData.find(argType);
    return found == viewData.end() ? nullptr : &found->second;
}

const BubbleTypeViewData* BubbleDefinitions::GetViewDataForBubble(const Bubble& argBubble) const
{
    return GetViewDataForBubbleType(argBubble.GetBubbleType());
}

const BubbleTypeViewData* BubbleDefinitions::GetEffectorViewDataForBubble(const Bubble& argBubble) const
{
    const BubbleEffectorPtr effector = argBubble.GetTopEffector();
    return effector ? GetViewDataForBubbleType(effector->GetEffectorType()) : nullptr;
}

std::shared_ptr<Sprite> BubbleDefinitions::GetSpriteForBubble(const Bubble& argBubble, float argWidth) const
{
    if (const BubbleColorData* color = GetColorDataForBubble(argBubble))
        return color->bubbleSprite;
    const BubbleTypeViewData* look = GetViewDataForBubble(argBubble);
    return look ? look->GetSprite(argWidth) : nullptr;
}

std::shared_ptr<Material> BubbleDefinitions::GetMaterialForBubble(const Bubble& argBubble) const
{
    const BubbleTypeViewData* look = GetViewDataForBubble(argBubble);
    return look ? look->material : nullptr;
}

std::shared_ptr<Sprite> BubbleDefinitions::GetShadowSprite(float argWidth) const
{
    return VariantForWidth(shadowSpriteVariants, argWidth);
}

const BubbleColorData& BubbleDefinitions::GetColorDataForIndex(int argColorIndex) const
{
    return colors->GetColorDataForIndex(argColorIndex);
}

Color BubbleDefinitions::GetColorForIndex(int argColorIndex) const
{
    return GetColorDataForIndex(argColorIndex).color;
}

const BubbleColorData* BubbleDefinitions::GetColorDataForBubble(const Bubble& argBubble) const
{
    const BubbleBasic* basic = argBubble.AsBasic();
    return basic ? &GetColorDataForIndex(basic->colorIndex) : nullptr;
}

Color BubbleDefinitions::GetColorForBubble(const Bubble& argBubble) const
{
    const BubbleColorData* color = GetColorDataForBubble(argBubble);
    return color ? color->color : Color::White();
}

std::shared_ptr<Sprite> BubbleDefinitions::GetSymbolSpriteForBubble(const Bubble& argBubble) const
{
    const BubbleColorData* color = GetColorDataForBubble(argBubble);
    return color ? color->symbolSprite : nullptr;
}

std::shared_ptr<Material> BubbleDefinitions::GetMaterialForScoreText(const Bubble& argBubble) const
{
    const BubbleColorData* colorData = GetColorDataForBubble(argBubble);
    const Color32 color = ToColor32(colorData ? colorData->color : Color());
    const ScoreTextKey key{colorData != nullptr, colorData
                                                     ? color.r << 16 | color.g << 8 | color.b
                                                     : static_cast<std::uint32_t>(argBubble.GetBubbleType())};
    std::shared_ptr<Material>& material = pointsTextMaterials[key];
    if (!material && pointsTextMaterial) {
        material = pointsTextMaterial->Copy();
        const auto tinted = [&](float tint) { return (colorData->color * tint).WithAlpha(1); };
        material->Set("_UnderlayColor",
                      colorData ? tinted(pointsTextUnderlayColorTint) : defaultPointsTextUnderlayColor);
        material->Set("_OverlayColor",
                      colorData ? tinted(pointsTextOutlineColorTint) : defaultPointsTextOutlineColor);
    }
    return material;
}

// Shots.

std::shared_ptr<Sprite> BubbleDefinitions::GetSpriteForBulletBubble(const BulletBubble* argBullet) const
{
    if (const BulletBubbleBasic* basic = AsBasic(argBullet))
        return GetColorDataForIndex(basic->colorIndex).bubbleSprite;
    const BubblePowerUpDefinitionData* powerUp =
        argBullet ? GetPowerUpDefinitionData(argBullet->GetBulletType()) : nullptr;
    return powerUp ? powerUp->powerUpSprite() : nullptr;
}

std::shared_ptr<Material> BubbleDefinitions::GetMaterialForBulletBubble(const BulletBubble* argBullet) const
{
    const BubbleTypeViewData* look =
        AsBasic(argBullet) ? GetViewDataForBubbleType(BubbleType::Basic) : nullptr;
    return look ? look->material : nullptr;
}

Color BubbleDefinitions::GetColorForBulletBubble(const BulletBubble* argBullet) const
{
    const BulletBubbleBasic* basic = AsBasic(argBullet);
    return basic ? GetColorForIndex(basic->colorIndex) : Color::White();
}

std::shared_ptr<Sprite> BubbleDefinitions::GetSymbolSpriteForBulletBubble(const BulletBubble* argBullet) const
{
    const BulletBubbleBasic* basic = AsBasic(argBullet);
    return basic ? GetColorDataForIndex(basic->colorIndex).symbolSprite : nullptr;
}

const BubblePowerUpDefinitionData* BubbleDefinitions::GetPowerUpDefinitionData(BulletBubbleType argType) const
{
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
    VORPEX_REQUIRED_FIELDS(fields, bubblePrefab, bulletPrefab);
    VORPEX_FIELDS(fields, popChargeAmount, dropChargeAmount, powerUpList, laserShotEffectPrefab,
                  fireballPrefab, shadowSpriteVariants);
    for (const EnumName& row : EnumNames<BubbleType>::rows)
        if (const auto type = static_cast<BubbleType>(row.value); IsPartOfLevels(type))
            fields(LookFieldOf(type), viewData[type]);
    VORPEX_FIELDS(fields, pointsTextMaterial, defaultPointsTextOutlineColor, defaultPointsTextUnderlayColor,
                  pointsTextOutlineColorTint, pointsTextUnderlayColorTint);
}

} // namespace vorpex
