#include "game/board/InstructionPreview.h"

#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/board/BubbleView.h"
#include "game/board/BulletBubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

namespace vorpex
{

static BubblePtr ColourlessBubble(BubbleType effectorType = BubbleType::Invalid)
{
    const auto bubble = std::make_shared<BubbleBasic>(-1);
    if (effectorType != BubbleType::Invalid)
        bubble->AddEffector(BubbleEffector::NewEffectorOfBubbleType(effectorType));
    return bubble;
}

/// Null for power-ups.
static BubblePtr GetPreviewBubble(InstructionPopupType argType)
{
    switch (argType) {
    case InstructionPopupType::Iron:
        return Bubble::NewBubbleOfBubbleType(BubbleType::ObstacleIron);
    case InstructionPopupType::Diamond:
        return Bubble::NewBubbleOfBubbleType(BubbleType::ObstacleDiamond);
    case InstructionPopupType::Sponge:
        return Bubble::NewBubbleOfBubbleType(BubbleType::ObstacleSponge);
    case InstructionPopupType::Clear:
        return Bubble::NewBubbleOfBubbleType(BubbleType::ObstacleClear);
    case InstructionPopupType::BlackHole:
        return Bubble::NewBubbleOfBubbleType(BubbleType::ObstacleBlackHole);
    case InstructionPopupType::Radius:
        return Bubble::NewBubbleOfBubbleType(BubbleType::SpecialRadius);
    case InstructionPopupType::Sideways:
        return Bubble::NewBubbleOfBubbleType(BubbleType::SpecialSideways);
    case InstructionPopupType::Lightning:
        return Bubble::NewBubbleOfBubbleType(BubbleType::SpecialLightning);
    case InstructionPopupType::Upward:
        return Bubble::NewBubbleOfBubbleType(BubbleType::SpecialUpward);
    case InstructionPopupType::PaintBomb:
        return Bubble::NewBubbleOfBubbleType(BubbleType::SpecialPaintBomb);
    case InstructionPopupType::Armor:
        return ColourlessBubble(BubbleType::ObstacleArmor);
    case InstructionPopupType::Boolean:
        return ColourlessBubble(BubbleType::ObstacleBoolean);
    case InstructionPopupType::Firefly:
        return ColourlessBubble(BubbleType::SpecialFirefly);
    case InstructionPopupType::HeavyArmor:
        return ColourlessBubble(BubbleType::ObstacleHeavyArmor);
    case InstructionPopupType::None:
    case InstructionPopupType::BoosterThirdBubbleSwap:
    case InstructionPopupType::BoosterExtraShots:
    case InstructionPopupType::BoosterPopulateBombs:
    case InstructionPopupType::BoosterPopulateFireFlies:
        return ColourlessBubble();
    case InstructionPopupType::PowerUpRadius:
    case InstructionPopupType::PowerUpLaser:
    case InstructionPopupType::PowerUpSideways:
    case InstructionPopupType::PowerUpRainbow:
    case InstructionPopupType::PowerUpGlitter:
    case InstructionPopupType::PowerUpFireball:
        break;
    }
    return nullptr;
}

/// The shot of a power-up type, else Invalid.
static BulletBubbleType GetPreviewBulletType(InstructionPopupType argType)
{
    constexpr struct {
        InstructionPopupType popup;
        BulletBubbleType bullet;
    } SHOTS[] = {
        {InstructionPopupType::PowerUpRadius, BulletBubbleType::Radius},
        {InstructionPopupType::PowerUpLaser, BulletBubbleType::Laser},
        {InstructionPopupType::PowerUpSideways, BulletBubbleType::Sideways},
        {InstructionPopupType::PowerUpRainbow, BulletBubbleType::Rainbow},
        {InstructionPopupType::PowerUpGlitter, BulletBubbleType::Glitter},
        {InstructionPopupType::PowerUpFireball, BulletBubbleType::Fireball},
    };
    for (const auto& shot : SHOTS)
        if (shot.popup == argType)
            return shot.bullet;
    return BulletBubbleType::Invalid;
}

SceneObject& InstructionPreview::GetInstructionPopupPreviewObject(InstructionPopupType argType)
{
    if (const BubblePtr bubble = GetPreviewBubble(argType))
        return GetBubbleView(bubble).Object();
    BulletBubbleView& shot = GetBulletBubbleView(GetPreviewBulletType(argType));
    shot.SetChargedState(true);
    return shot.Object();
}

BubbleView& InstructionPreview::GetBubbleView(const BubblePtr& argBubble)
{
    BubbleView& view =
        *BubbleGameLogic::instance->GetBubbleDefinitions().bubblePrefab->Instantiate<BubbleView>();
    view.Initialize(argBubble);
    view.Object().SetName("[RenderTexture Bubble]");
    return view;
}

BulletBubbleView& InstructionPreview::GetBulletBubbleView(BulletBubbleType argType)
{
    BulletBubbleView& view =
        *BubbleGameLogic::instance->GetBubbleDefinitions().bulletPrefab->Instantiate<BulletBubbleView>();
    view.Initialize(BulletBubble::NewBulletOfBulletType(argType));
    view.Object().SetName("[RenderTexture Bullet]");
    return view;
}

} // namespace vorpex
