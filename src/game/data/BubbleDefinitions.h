// The designers' record of how every kind of bubble and shot looks and what it gives.
#pragma once

#include "engine/Forward.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "platform/scene/DataAsset.h"

#include <map>
#include <vector>

namespace vorpex
{

class BubbleColorDefinitions;
class KESSpriteVariants;
class Material;
struct BubbleColorData;

/// How one kind of bubble looks, or one kind of effector that lies over a bubble.
struct BubbleTypeViewData {
    std::shared_ptr<Sprite> sprite;
    std::shared_ptr<KESSpriteVariants> spriteWithVariants; // in place of one sprite
    std::shared_ptr<Material> material;                    // null: the plain one
    std::shared_ptr<Template> subPrefab;     // a SubBubbleViewBase; an EffectorSubBubbleBase for effectors
    std::shared_ptr<Template> specialEffect; // when it pops
    // Where an effector leaves room for the colour symbol of the bubble below, which is this much smaller.
    Vector2 symbolOffset;
    float symbolScale = 1;

    /// `width` is a bubble's width on the screen, in pixels.
    std::shared_ptr<Sprite> GetSprite(float width) const;
    void Describe(FieldVisitor& fields);
};

class BubbleDefinitions : public DataAsset
{
public:
    float popChargeAmount = 0.2f;  // power-up charge for a popped bubble
    float dropChargeAmount = 0.3f; // and for a dropped one
    std::vector<BubblePowerUpDefinitionData> powerUpList;

    std::shared_ptr<Template> bubblePrefab;          // a BubbleView
    std::shared_ptr<Template> bulletPrefab;          // a BulletBubbleView
    std::shared_ptr<Template> laserShotEffectPrefab; // a BubbleLaserShotEffect
    std::shared_ptr<Template> fireballPrefab;        // what a flying fireball leaves behind in every frame

    /// The colours of the level in play. The level session sets them.
    std::shared_ptr<const BubbleColorDefinitions> colors;

    // Bubbles. Those of a colour look as their colour says; null for kinds that have no look. Widths are
    // pixels on the screen.

    /// The look of a kind of bubble or effector.
    const BubbleTypeViewData* GetViewDataForBubbleType(BubbleType type) const;
    const BubbleTypeViewData* GetViewDataForBubble(const Bubble& bubble) const;
    /// The look of the bubble's top effector.
    const BubbleTypeViewData* GetEffectorViewDataForBubble(const Bubble& bubble) const;
    std::shared_ptr<Sprite> GetSpriteForBubble(const Bubble& bubble, float width) const;
    std::shared_ptr<Material> GetMaterialForBubble(const Bubble& bubble) const;
    std::shared_ptr<Sprite> GetShadowSprite(float width) const;

    /// Null for bubbles without a colour.
    const BubbleColorData* GetColorDataForBubble(const Bubble& bubble) const;
    /// For particles and texts. White for bubbles without a colour.
    Color GetColorForBubble(const Bubble& bubble) const;
    std::shared_ptr<Sprite> GetSymbolSpriteForBubble(const Bubble& bubble) const;
    /// `colorIndex` is one of the board's colour numbers.
    const BubbleColorData& GetColorDataForIndex(int colorIndex) const;
    Color GetColorForIndex(int colorIndex) const;

    /// With an outline and a shadow in the bubble's colour. Bubbles of one colour share it.
    std::shared_ptr<Material> GetMaterialForScoreText(const Bubble& bubble) const;

    // Shots. Null stands for a shot that isn't known yet: plain and white.

    std::shared_ptr<Sprite> GetSpriteForBulletBubble(const BulletBubble* bullet) const;
    /// A coloured shot has that of coloured bubbles. Null: the plain one.
    std::shared_ptr<Material> GetMaterialForBulletBubble(const BulletBubble* bullet) const;
    Color GetColorForBulletBubble(const BulletBubble* bullet) const;
    std::shared_ptr<Sprite> GetSymbolSpriteForBulletBubble(const BulletBubble* bullet) const;
    /// Null for shots that are no power-ups.
    const BubblePowerUpDefinitionData* GetPowerUpDefinitionData(BulletBubbleType type) const;

    void LoadRemoteConfigDataForNewDealOrSession();

    void Describe(FieldVisitor& fields) override;

private:
    /// Whether the bubble has a colour, and then that colour, else the bubble's type.
    using ScoreTextKey = std::pair<bool, std::uint32_t>;

    std::shared_ptr<KESSpriteVariants> shadowSpriteVariants;
    std::map<BubbleType, BubbleTypeViewData> viewData;

    std::shared_ptr<Material> pointsTextMaterial; // the others are made of it
    Color defaultPointsTextOutlineColor{0.1f, 0.1f, 0.1f, 1};
    Color defaultPointsTextUnderlayColor{0.5f, 0.5f, 0.5f, 1};
    float pointsTextOutlineColorTint = 0.5f; // of the bubble's colour
    float pointsTextUnderlayColorTint = 0.8f;
    mutable std::map<ScoreTextKey, std::shared_ptr<Material>> pointsTextMaterials;
};

} // namespace vorpex
