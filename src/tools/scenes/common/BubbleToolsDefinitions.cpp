/*
 * Finds the sprite with which the tools draw a bubble, an effector, a placement mark or a bullet.
 * The lookups that take an object work out its type, and its colour where it has one, and pass
 * them to those that take a type. These search constant tables that pair each type with a field of
 * the definitions, while coloured kinds go by their index into `colorTextures`. The rest reads the
 * asset's fields and checks what they hold.
 */
#include "tools/scenes/common/BubbleToolsDefinitions.h"

#include "engine/bubbles/BulletBubble.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleScore.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleToolsDefinitions);

namespace
{

using Definitions = BubbleToolsDefinitions;
// A row names a field, not a sprite. So the tables can be constants, and the sprite is read from
// the loaded definitions at each lookup.
template <class Key> using SpriteRow = std::pair<Key, Definitions::Picture Definitions::*>;

// Basic isn't here because its sprite depends on the colour. ObstacleBoolean and ObstacleCounter
// have several sprites; these rows hold the one for "on" and the one for 3, and
// GetTextureForBubbleEffector picks the others before it looks here.
constexpr SpriteRow<BubbleType> BUBBLE_SPRITES[] = {
    {BubbleType::SpecialRadius, &Definitions::specialRadiusTexture},
    {BubbleType::SpecialSideways, &Definitions::specialSidewaysTexture},
    {BubbleType::SpecialUpward, &Definitions::specialUpwardTexture},
    {BubbleType::SpecialDownward, &Definitions::specialDownwardTexture},
    {BubbleType::SpecialPaintBomb, &Definitions::specialPaintBombTexture},
    {BubbleType::SpecialLightning, &Definitions::specialLightningTexture},
    {BubbleType::SpecialFirefly, &Definitions::specialFireflyTexture},
    {BubbleType::ObstacleDiamond, &Definitions::obstacleDiamondTexture},
    {BubbleType::ObstacleSponge, &Definitions::obstacleSpongeTexture},
    {BubbleType::ObstacleArmor, &Definitions::obstacleArmorTexture},
    {BubbleType::ObstacleHeavyArmor, &Definitions::obstacleHeavyArmorTexture},
    {BubbleType::ObstacleBlackHole, &Definitions::obstacleBlackHoleTexture},
    {BubbleType::ObstacleIron, &Definitions::obstacleIronTexture},
    {BubbleType::ObstacleClear, &Definitions::obstacleClearTexture},
    {BubbleType::ObstacleBoolean, &Definitions::obstacleBooleanOnTexture},
    {BubbleType::ObstacleCounter, &Definitions::obstacleCounter3Texture},
    {BubbleType::ObstacleRandom, &Definitions::obstacleRandomTexture},
    {BubbleType::PlacementTarget, &Definitions::placementTargetTexture},
};

// A new placement type needs a row here, or it is drawn without a picture.
constexpr SpriteRow<PlacementInfoType> PLACEMENT_SPRITES[] = {
    {PlacementInfoType::EmptyOnly, &Definitions::placementEmptyOnlyTexture},
    {PlacementInfoType::BasicOnly, &Definitions::placementBasicOnlyTexture},
    {PlacementInfoType::SelfOnly, &Definitions::placementSelfOnlyTexture},
    {PlacementInfoType::Anything, &Definitions::placementAnythingTexture},
    {PlacementInfoType::AnyBubble, &Definitions::placementAnyBubbleTexture},
    {PlacementInfoType::BasicOrSelf, &Definitions::placementBasicOrSelfTexture},
    {PlacementInfoType::BasicOrEmpty, &Definitions::placementBasicOrEmptyTexture},
    {PlacementInfoType::EmptyOrSelf, &Definitions::placementEmptyOrSelfTexture},
    {PlacementInfoType::SideWall, &Definitions::placementSideWallTexture},
    {PlacementInfoType::ColorA, &Definitions::placementColorATexture},
    {PlacementInfoType::NotColorA, &Definitions::placementNotColorATexture},
};

// Only the bullets with a picture of their own. Those that GetTextureForBulletType draws by colour
// don't get as far as this table.
constexpr SpriteRow<BulletBubbleType> BULLET_SPRITES[] = {
    {BulletBubbleType::Radius, &Definitions::bulletRadiusTexture},
    {BulletBubbleType::PaintBomb, &Definitions::bulletPaintBombTexture},
    {BulletBubbleType::Sideways, &Definitions::bulletSidewaysTexture},
    {BulletBubbleType::Laser, &Definitions::bulletLaserTexture},
};

Definitions::Picture FindSprite(const Definitions& definitions, const auto& rows, auto wanted)
{
    // The first match wins. Null means that there is no row or that the row's field holds no
    // sprite; callers can't tell these apart.
    for (const auto& [key, sprite] : rows)
        if (key == wanted)
            return definitions.*sprite;
    return nullptr;
}

} // namespace

std::shared_ptr<BubbleToolsDefinitions> BubbleToolsDefinitions::instance()
{
    auto loaded = AssetLibrary::Shared().Load<BubbleToolsDefinitions>("tools/Definitions");
    // Thrown here, so that callers such as the controller's OnCreated can use the result without a
    // check.
    if (!loaded)
        throw std::runtime_error("The tools can't work without their definitions.");
    return loaded;
}

Definitions::Picture BubbleToolsDefinitions::GetTextureForBubbleColor(int colorIndex) const
{
    // The size is signed here, so -1, which callers pass for "no colour", is compared as it is and
    // gives null. With eight sprites, 7 is the last index that has one.
    return colorIndex >= 0 && colorIndex < std::ssize(colorTextures) ? colorTextures[colorIndex] : nullptr;
}

Definitions::Picture BubbleToolsDefinitions::GetBaseTextureForBubbleType(BubbleType bubbleType,
                                                                         int colorIndex) const
{
    if (bubbleType == BubbleType::Basic)
        return GetTextureForBubbleColor(colorIndex);
    // The tools' own sprite comes before the game's look, which serves only for types without one.
    // Basic has returned above, so a wrong colour gives null and not the game's look.
    if (const Picture ownSprite = FindSprite(*this, BUBBLE_SPRITES, bubbleType))
        return ownSprite;
    const BubbleTypeViewData* look = gameLooks->GetViewDataForBubbleType(bubbleType);
    return look ? look->sprite : nullptr;
}

Definitions::Picture BubbleToolsDefinitions::GetBaseTextureForBubble(const Bubble& bubble) const
{
    // Asked first, because a placement mark is told apart by its placement type, which the lookup
    // by bubble type doesn't see.
    if (const auto* placementInfo = dynamic_cast<const BubblePlacementInfo*>(&bubble))
        return GetPlacementInfoTextureForBubble(*placementInfo);
    const BubbleBasic* basic = bubble.AsBasic();
    // A bubble that isn't basic has no colour; the -1 isn't used for it, as only Basic looks at
    // the index.
    return GetBaseTextureForBubbleType(bubble.GetBubbleType(), basic ? basic->colorIndex : -1);
}

Definitions::Picture
BubbleToolsDefinitions::GetPlacementInfoTextureForType(PlacementInfoType placementInfoType) const
{
    return FindSprite(*this, PLACEMENT_SPRITES, placementInfoType);
}

Definitions::Picture
BubbleToolsDefinitions::GetPlacementInfoTextureForBubble(const BubblePlacementInfo& placementInfo) const
{
    return GetPlacementInfoTextureForType(placementInfo.GetPlacementType());
}

Definitions::Picture BubbleToolsDefinitions::GetTextureForBubbleEffector(const Bubble& bubble) const
{
    const BubbleEffectorPtr top = bubble.GetTopEffector();
    // Only the top effector gets a picture; those below it don't show. The controller hides the
    // overlay of a bubble without effectors.
    return top ? GetTextureForBubbleEffector(*top) : nullptr;
}

Definitions::Picture BubbleToolsDefinitions::GetTextureForBubbleEffector(const BubbleEffector& effector) const
{
    const auto* cage = dynamic_cast<const BubbleEffectorBoolean*>(&effector);
    // Only the closed state is handled here. One that can be matched goes on to the table, which
    // has the "on" sprite.
    if (cage && !cage->canBeMatched)
        return obstacleBooleanOffTexture;
    const auto* counter = dynamic_cast<const BubbleEffectorCounter*>(&effector);
    // 1 and 2 have their own sprites. Any other value goes on to the table, so a counter at 5
    // looks like one at 3.
    if (counter && counter->counterValue == 1)
        return obstacleCounter1Texture;
    if (counter && counter->counterValue == 2)
        return obstacleCounter2Texture;
    return FindSprite(*this, BUBBLE_SPRITES, effector.GetEffectorType());
}

Definitions::Picture BubbleToolsDefinitions::GetTextureForBullet(const BulletBubble& bullet) const
{
    const auto* basic = dynamic_cast<const BulletBubbleBasic*>(&bullet);
    // A bullet of another class passes -1, which has no sprite among the colours.
    return GetTextureForBulletType(bullet.GetBulletType(), basic ? basic->colorIndex : -1);
}

Definitions::Picture BubbleToolsDefinitions::GetTextureForBulletType(BulletBubbleType bulletType,
                                                                     int colorIndex) const
{
    using enum BulletBubbleType;
    // These four look like a bubble of their colour, so they need a valid index: without one the
    // answer is null, and the table isn't asked.
    const bool showsColor =
        bulletType == Basic || bulletType == Rainbow || bulletType == Glitter || bulletType == Fireball;
    return showsColor ? GetTextureForBubbleColor(colorIndex) : FindSprite(*this, BULLET_SPRITES, bulletType);
}

std::vector<int> BubbleToolsDefinitions::GetColorsThatCantBeUsedWithColor(int color) const
{
    std::vector<int> partners;
    // A pair counts in both directions. With the pairs (1, 4), (4, 6) and (2, 3), colour 4 gives 1
    // and 6, and colour 5 gives an empty list. A pair that is listed twice gives its partner
    // twice.
    for (const auto [x, y] : colorsThatCantBeUsedTogether)
        if (color == x || color == y)
            partners.push_back(color == x ? y : x);
    return partners;
}

std::vector<std::string> BubbleToolsDefinitions::FindMistakes() const
{
    std::vector<std::string> mistakes;
    if (colorTextures.size() != BubbleBoard::NUM_COLORS)
        mistakes.push_back("colorTextures must have one sprite for each of the 8 colours");
    // The smaller number is held against 0 and the larger against the count, which covers both.
    // The pair (3, 8) gives one message, and so does (-1, 9). The loop goes on after a mistake, so
    // all of them are reported together.
    for (const auto [x, y] : colorsThatCantBeUsedTogether)
        if (std::min(x, y) < 0 || std::max(x, y) >= BubbleBoard::NUM_COLORS)
            mistakes.push_back("colorsThatCantBeUsedTogether may only name colours from 0 to 7");
    return mistakes;
}

void BubbleToolsDefinitions::ColorPair::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, x, y);
}

void BubbleToolsDefinitions::Describe(FieldVisitor& fields)
{
    // A new sprite needs its field in the class, its name in one of these lists and, if it is
    // found by type, a row in a table above.
    VORPEX_REQUIRED_FIELDS(fields, colorTextures, desaturatedTexture, scoringParameters, gameLooks);
    VORPEX_REQUIRED_FIELDS(fields, specialSidewaysTexture, specialRadiusTexture, specialUpwardTexture,
                           specialDownwardTexture, specialPaintBombTexture, specialLightningTexture,
                           specialFireflyTexture);
    VORPEX_REQUIRED_FIELDS(fields, obstacleDiamondTexture, obstacleSpongeTexture, obstacleArmorTexture,
                           obstacleHeavyArmorTexture, obstacleBooleanOnTexture, obstacleBooleanOffTexture,
                           obstacleCounter3Texture, obstacleCounter2Texture, obstacleCounter1Texture,
                           obstacleBlackHoleTexture, obstacleIronTexture, obstacleClearTexture,
                           obstacleRandomTexture);
    VORPEX_REQUIRED_FIELDS(fields, placementEmptyOnlyTexture, placementBasicOnlyTexture,
                           placementSelfOnlyTexture, placementAnythingTexture, placementAnyBubbleTexture,
                           placementBasicOrEmptyTexture, placementBasicOrSelfTexture,
                           placementEmptyOrSelfTexture, placementSideWallTexture, placementTargetTexture,
                           placementColorATexture, placementNotColorATexture);
    VORPEX_REQUIRED_FIELDS(fields, bulletRadiusTexture, bulletSidewaysTexture, bulletPaintBombTexture,
                           bulletLaserTexture);
    // Not among the required fields: with an empty list, all colours may be used together.
    VORPEX_FIELDS(fields, colorsThatCantBeUsedTogether);
}

} // namespace vorpex
