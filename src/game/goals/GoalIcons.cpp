/*
 * Turns colours, bubble types and bullet types into sprite tags for goal texts. A colour is
 * addressed by its number, while a special type or a power-up is addressed by a name. The
 * functions lean on each other for plain bubbles: a basic bullet is shown as a basic bubble, and
 * that as the red one.
 */
#include "game/goals/GoalIcons.h"

#include "engine/bubbles/BulletBubble.h"
#include "game/data/BubbleColorDefinitions.h"
#include "platform/base/Format.h"

namespace vorpex
{
namespace
{

constexpr const char* NO_ICON = "[Error]";

// Holds only the part after the common prefix: ObstacleHeavyArmor leads to the sprite name
// Bubble_HeavyArmor. A new type needs a row here to get a picture.
constexpr std::pair<BubbleType, std::string_view> BUBBLE_ICON_WORDS[] = {
    {BubbleType::SpecialRadius, "Bomb"},
    {BubbleType::SpecialSideways, "Sideways"},
    {BubbleType::SpecialUpward, "Upward"},
    {BubbleType::ObstacleDiamond, "Diamond"},
    {BubbleType::ObstacleSponge, "Sponge"},
    {BubbleType::ObstacleArmor, "Armor"},
    {BubbleType::ObstacleHeavyArmor, "HeavyArmor"},
    {BubbleType::ObstacleBlackHole, "BlackHole"},
    {BubbleType::ObstacleIron, "Iron"},
    {BubbleType::ObstacleClear, "Clear"},
    {BubbleType::ObstacleBoolean, "Boolean"},
    {BubbleType::SpecialPaintBomb, "PaintBomb"},
    {BubbleType::SpecialLightning, "Lightning"},
    {BubbleType::SpecialFirefly, "Firefly"},
};

} // namespace

std::string GetFontSpriteTagForBubbleColor(BubbleColorNameID color)
{
    // The enum's value is the sprite's index, so the order of the colours and that of the sprites
    // must change together.
    return IsDefined(color) ? Format("<sprite index={0}>", static_cast<int>(color)) : NO_ICON;
}

std::string GetFontSpriteTagForBubbleType(BubbleType type)
{
    for (const auto& [known, word] : BUBBLE_ICON_WORDS)
        if (known == type)
            return Format("<sprite name=Bubble_{0}>", word);
    return type == BubbleType::Basic ? GetFontSpriteTagForBubbleColor(BubbleColorNameID::Red) : NO_ICON;
}

std::string GetFontSpriteTagForBulletType(BulletBubbleType type)
{
    if (type == BulletBubbleType::Radius)
        return "<sprite name=PowerUp_Bomb>";
    if (type == BulletBubbleType::Laser)
        return "<sprite name=PowerUp_Laser>";
    return type == BulletBubbleType::Basic ? GetFontSpriteTagForBubbleType(BubbleType::Basic) : NO_ICON;
}

} // namespace vorpex
