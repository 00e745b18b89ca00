#pragma once

#include "engine/level/BubblePlacement.h"
#include "platform/draw/Texture.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

class BubbleDefinitions;
class BubbleScoringParameters;

/// The plain sprites with which the tools draw boards, and two settings that they share. Every lookup answers
/// null for what has no sprite, also for a colour that doesn't exist.
class BubbleToolsDefinitions : public DataAsset
{
public:
    using Picture = std::shared_ptr<Sprite>;
    struct ColorPair {
        int x = 0;
        int y = 0;
        void Describe(FieldVisitor& fields);
    };

    /// `assets/data/tools/Definitions.json`; throws when it can't be loaded.
    static std::shared_ptr<BubbleToolsDefinitions> instance();

    std::vector<Picture> colorTextures;
    Picture desaturatedTexture;
    Picture specialSidewaysTexture, specialRadiusTexture, specialUpwardTexture, specialDownwardTexture,
        specialPaintBombTexture, specialLightningTexture, specialFireflyTexture;
    Picture obstacleDiamondTexture, obstacleSpongeTexture, obstacleArmorTexture, obstacleHeavyArmorTexture,
        obstacleBooleanOnTexture, obstacleBooleanOffTexture, obstacleCounter3Texture, obstacleCounter2Texture,
        obstacleCounter1Texture, obstacleBlackHoleTexture, obstacleIronTexture, obstacleClearTexture,
        obstacleRandomTexture;
    Picture placementEmptyOnlyTexture, placementBasicOnlyTexture, placementSelfOnlyTexture,
        placementAnythingTexture, placementAnyBubbleTexture, placementBasicOrEmptyTexture,
        placementBasicOrSelfTexture, placementEmptyOrSelfTexture, placementSideWallTexture,
        placementTargetTexture, placementColorATexture, placementNotColorATexture;
    Picture bulletRadiusTexture, bulletSidewaysTexture, bulletPaintBombTexture, bulletLaserTexture;
    std::vector<ColorPair> colorsThatCantBeUsedTogether;
    std::shared_ptr<BubbleScoringParameters> scoringParameters;
    std::shared_ptr<BubbleDefinitions> gameLooks; // of kinds that have no sprite here

    Picture GetTextureForBubbleColor(int colorIndex) const;
    Picture GetBaseTextureForBubbleType(BubbleType bubbleType, int colorIndex) const;
    Picture GetBaseTextureForBubble(const Bubble& bubble) const;
    Picture GetPlacementInfoTextureForType(PlacementInfoType placementInfoType) const;
    Picture GetPlacementInfoTextureForBubble(const BubblePlacementInfo& placementInfo) const;
    /// The picture of the bubble's top effector.
    Picture GetTextureForBubbleEffector(const Bubble& bubble) const;
    Picture GetTextureForBubbleEffector(const BubbleEffector& effector) const;
    Picture GetTextureForBullet(const BulletBubble& bullet) const;
    Picture GetTextureForBulletType(BulletBubbleType bulletType, int colorIndex) const;

    /// In the order of the pairs.
    std::vector<int> GetColorsThatCantBeUsedWithColor(int color) const;

    std::vector<std::string> FindMistakes() const override;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
