/*
 * Finds the sprite, material, colour and symbol for bubbles and shots. Basic bubbles and basic
 * shots take their sprite, colour and symbol from the colour definitions by colour index; other
 * bubbles use the viewData entry of their type, and other shots the sprite of their power-up. What
 * has no palette colour gets white, and a look that isn't there is null, so callers must be ready
 * for null. Describe fills viewData under field names that LookFieldOf builds, and score text
 * materials are made on first request and kept.
 */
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

VORPEX_DATA_ASSET(BubbleDefinitions);

namespace
{

/// The field that holds a kind's look: "specialRadiusData", "effectorArmorData". Returns a lasting string,
/// since visitors keep references to field names.
const std::string& LookFieldOf(BubbleType type)
{
    // Basic is entered by hand because its field name doesn't follow the pattern below. References
    // to elements of a std::map survive later insertions, which is what makes the returned string
    // last.
    static std::map<BubbleType, std::string> fields{{BubbleType::Basic, "basicBubbleViewData"}};
    // A type asked for the first time gets an empty string here, which marks its name as not yet
    // built.
    std::string& field = fields[type];
    if (field.empty()) {
        const std::string_view name = NameOf(type);
        // SpecialSideways splits into Special and Sideways and, unless it is an effector, gives
        // specialSidewaysData. A name that doesn't start with Special loses its first eight
        // characters whatever they are, and substr throws if it is shorter than that.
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
    // The type check is what makes the cast valid. Null goes in and comes out as null, so callers
    // needn't test the shot first.
    return bullet && bullet->GetBulletType() == BulletBubbleType::Basic
               ? static_cast<const BulletBubbleBasic*>(bullet)
               : nullptr;
}

} // namespace

std::shared_ptr<Sprite> BubbleTypeViewData::GetSprite(float width) const
{
    // A fixed sprite wins over the variants, and the width then plays no part.
    return sprite ? sprite : VariantForWidth(spriteWithVariants, width);
}

void BubbleTypeViewData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sprite, spriteWithVariants, material, subPrefab, specialEffect, symbolOffset,
                  symbolScale);
}

// Bubbles.

const BubbleTypeViewData* BubbleDefinitions::GetViewDataForBubbleType(BubbleType type) const
{
    // Uses find because this method is const and a lookup must not add an empty look for an
    // unknown type.
    const auto found = viewData.find(type);
    return found == viewData.end() ? nullptr : &found->second;
}

const BubbleTypeViewData* BubbleDefinitions::GetViewDataForBubble(const Bubble& bubble) const
{
    return GetViewDataForBubbleType(bubble.GetBubbleType());
}

const BubbleTypeViewData* BubbleDefinitions::GetEffectorViewDataForBubble(const Bubble& bubble) const
{
    // Only the top effector counts, even if the bubble has more; without one the result is null.
    const BubbleEffectorPtr effector = bubble.GetTopEffector();
    return effector ? GetViewDataForBubbleType(effector->GetEffectorType()) : nullptr;
}

std::shared_ptr<Sprite> BubbleDefinitions::GetSpriteForBubble(const Bubble& bubble, float width) const
{
    // A coloured bubble takes its sprite from the palette, so neither its type's look nor the
    // width matters here.
    if (const BubbleColorData* color = GetColorDataForBubble(bubble))
        return color->bubbleSprite;
    const BubbleTypeViewData* look = GetViewDataForBubble(bubble);
    return look ? look->GetSprite(width) : nullptr;
}

std::shared_ptr<Material> BubbleDefinitions::GetMaterialForBubble(const Bubble& bubble) const
{
    // Unlike the sprite, the material comes from the type's look for basic bubbles too, so it is
    // the same for every colour.
    const BubbleTypeViewData* look = GetViewDataForBubble(bubble);
    return look ? look->material : nullptr;
}

std::shared_ptr<Sprite> BubbleDefinitions::GetShadowSprite(float width) const
{
    return VariantForWidth(shadowSpriteVariants, width);
}

const BubbleColorData& BubbleDefinitions::GetColorDataForIndex(int colorIndex) const
{
    // Needs colors to be set. An index that can't be found still gives an entry, the default one,
    // so there is no null to check for.
    return colors->GetColorDataForIndex(colorIndex);
}

Color BubbleDefinitions::GetColorForIndex(int colorIndex) const
{
    return GetColorDataForIndex(colorIndex).color;
}

const BubbleColorData* BubbleDefinitions::GetColorDataForBubble(const Bubble& bubble) const
{
    const BubbleBasic* basic = bubble.AsBasic();
    return basic ? &GetColorDataForIndex(basic->colorIndex) : nullptr;
}

Color BubbleDefinitions::GetColorForBubble(const Bubble& bubble) const
{
    const BubbleColorData* color = GetColorDataForBubble(bubble);
    return color ? color->color : Color::White();
}

std::shared_ptr<Sprite> BubbleDefinitions::GetSymbolSpriteForBubble(const Bubble& bubble) const
{
    const BubbleColorData* color = GetColorDataForBubble(bubble);
    return color ? color->symbolSprite : nullptr;
}

std::shared_ptr<Material> BubbleDefinitions::GetMaterialForScoreText(const Bubble& bubble) const
{
    const BubbleColorData* colorData = GetColorDataForBubble(bubble);
    const Color32 color = ToColor32(colorData ? colorData->color : Color());
    // Colours are packed as 0xRRGGBB, so 255, 128, 0 becomes 0xFF8000. The flag in front keeps a
    // colour apart from a bubble type with the same number. Bubbles whose colours are equal in
    // these three channels share one material.
    const ScoreTextKey key{colorData != nullptr, colorData
                                                     ? color.r << 16 | color.g << 8 | color.b
                                                     : static_cast<std::uint32_t>(bubble.GetBubbleType())};
    // A reference into the cache, so the assignment below also stores the material. While
    // pointsTextMaterial is missing the entry stays null, and the next call tries again.
    std::shared_ptr<Material>& material = pointsTextMaterials[key];
    if (!material && pointsTextMaterial) {
        // Each key needs its own pair of colours, so these are set on a copy and not on the common
        // material.
        material = pointsTextMaterial->Copy();
        // Reads colorData, so it may be called only when the bubble has a colour; both uses below
        // check that first. Alpha is set to 1 whatever the tint.
        const auto tinted = [&](float tint) { return (colorData->color * tint).WithAlpha(1); };
        material->Set("_UnderlayColor",
                      colorData ? tinted(pointsTextUnderlayColorTint) : defaultPointsTextUnderlayColor);
        material->Set("_OverlayColor",
                      colorData ? tinted(pointsTextOutlineColorTint) : defaultPointsTextOutlineColor);
    }
    return material;
}

// Shots.

std::shared_ptr<Sprite> BubbleDefinitions::GetSpriteForBulletBubble(const BulletBubble* bullet) const
{
    if (const BulletBubbleBasic* basic = AsBasic(bullet))
        return GetColorDataForIndex(basic->colorIndex).bubbleSprite;
    // A null shot and a type that isn't in powerUpList both end as a null sprite.
    const BubblePowerUpDefinitionData* powerUp =
        bullet ? GetPowerUpDefinitionData(bullet->GetBulletType()) : nullptr;
    return powerUp ? powerUp->powerUpSprite() : nullptr;
}

std::shared_ptr<Material> BubbleDefinitions::GetMaterialForBulletBubble(const BulletBubble* bullet) const
{
    // A basic shot uses the material of basic bubbles; other shots get null.
    const BubbleTypeViewData* look = AsBasic(bullet) ? GetViewDataForBubbleType(BubbleType::Basic) : nullptr;
    return look ? look->material : nullptr;
}

Color BubbleDefinitions::GetColorForBulletBubble(const BulletBubble* bullet) const
{
    const BulletBubbleBasic* basic = AsBasic(bullet);
    return basic ? GetColorForIndex(basic->colorIndex) : Color::White();
}

std::shared_ptr<Sprite> BubbleDefinitions::GetSymbolSpriteForBulletBubble(const BulletBubble* bullet) const
{
    const BulletBubbleBasic* basic = AsBasic(bullet);
    return basic ? GetColorDataForIndex(basic->colorIndex).symbolSprite : nullptr;
}

const BubblePowerUpDefinitionData* BubbleDefinitions::GetPowerUpDefinitionData(BulletBubbleType type) const
{
    // The first entry of a type wins. The pointer leads into powerUpList, so don't keep it across
    // a change to that list.
    for (const BubblePowerUpDefinitionData& data : powerUpList)
        if (data.powerUpType() == type)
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
    // Walks the enum, so a new bubble type that is part of levels gets its field without a change
    // here. The [] creates the entry before the visitor sees it, so afterwards
    // GetViewDataForBubbleType finds each of these types, even one whose look was left blank.
    for (const EnumName& row : EnumNames<BubbleType>::ROWS)
        if (const auto type = static_cast<BubbleType>(row.value); IsPartOfLevels(type))
            fields(LookFieldOf(type), viewData[type]);
    VORPEX_FIELDS(fields, pointsTextMaterial, defaultPointsTextOutlineColor, defaultPointsTextUnderlayColor,
                  pointsTextOutlineColorTint, pointsTextUnderlayColorTint);
}

} // namespace vorpex
