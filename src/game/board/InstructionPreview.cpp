/*
 * Builds the object that an instruction popup displays, from the popup's type. A type found in the
 * table of shots gives a charged bullet view; other types give a bubble view, made from a bubble
 * model or from a colourless bubble that carries an effector. Each call instantiates a new view
 * from the prefabs of BubbleGameLogic, whose instance must exist by then.
 */
#include "game/board/InstructionPreview.h"

#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/board/BubbleView.h"
#include "game/board/BulletBubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubbleInstructionPopupDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

namespace vorpex
{

/// An overlay, such as armour, is shown on a bubble without colour.
static BubblePtr GetPreviewBubble(InstructionPopupType type)
{
    const BubbleType kind = BubbleInstructionPopupDefinitions::GetIntroducedBubbleType(type);
    // The kind is tried as a bubble first. A null result leads to the second attempt, where it is
    // taken as an effector.
    if (const BubblePtr bubble = Bubble::NewBubbleOfBubbleType(kind))
        return bubble;
    const auto bubble = std::make_shared<BubbleBasic>(-1);
    // If this factory gives null too, the bare colourless bubble is returned, so the caller gets a
    // bubble in either case.
    if (const BubbleEffectorPtr effector = BubbleEffector::NewEffectorOfBubbleType(kind))
        bubble->AddEffector(effector);
    return bubble;
}

/// The shot of a power-up type, else Invalid.
static BulletBubbleType GetPreviewBulletType(InstructionPopupType type)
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
    // PowerUpLaser, for example, matches the second row and gives Laser. A type that has no row
    // falls through to Invalid, which sends the caller down the bubble path, so a new power-up
    // needs a row here.
    for (const auto& shot : SHOTS)
        if (shot.popup == type)
            return shot.bullet;
    return BulletBubbleType::Invalid;
}

SceneObject& InstructionPreview::GetInstructionPopupPreviewObject(InstructionPopupType type)
{
    const BulletBubbleType bullet = GetPreviewBulletType(type);
    if (bullet == BulletBubbleType::Invalid)
        return GetBubbleView(GetPreviewBubble(type)).Object();
    BulletBubbleView& shot = GetBulletBubbleView(bullet);
    // The view starts uncharged as far as this code is concerned, so the charged look is asked for
    // explicitly, after GetBulletBubbleView has initialized it.
    shot.SetChargedState(true);
    return shot.Object();
}

BubbleView& InstructionPreview::GetBubbleView(const BubblePtr& bubble)
{
    // The reference is to a fresh instance that is kept nowhere here, so a caller that drops it
    // loses its handle on the view.
    BubbleView& view =
        *BubbleGameLogic::instance->GetBubbleDefinitions().bubblePrefab->Instantiate<BubbleView>();
    view.Initialize(bubble);
    view.Object().SetName("[RenderTexture Bubble]");
    return view;
}

BulletBubbleView& InstructionPreview::GetBulletBubbleView(BulletBubbleType type)
{
    BulletBubbleView& view =
        *BubbleGameLogic::instance->GetBubbleDefinitions().bulletPrefab->Instantiate<BulletBubbleView>();
    view.Initialize(BulletBubble::NewBulletOfBulletType(type));
    view.Object().SetName("[RenderTexture Bullet]");
    return view;
}

} // namespace vorpex
