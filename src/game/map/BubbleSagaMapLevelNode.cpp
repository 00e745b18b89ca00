/*
 * Turns a level index into the look of a map node and handles taps on it. Init wires the button,
 * and SetLevelData then fills the node as often as it is given a level, taking progress from the
 * session, colours from the map's definitions and the prize box state from the screen controller.
 * The button's interactable state decides which tap handler runs and, through a listener, whether
 * the locked cover shows. Both tap handlers ask the map first whether a level may be chosen.
 */
#include "game/map/BubbleSagaMapLevelNode.h"

#include "core/localization/GroupedNumber.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/map/BubbleSagaMap.h"
#include "game/map/BubbleSagaMapDefinitions.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/text/WorldText.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMapLevelNode);

WorldSpaceButton2D& BubbleSagaMapLevelNode::GetButton() const
{
    return *worldSpaceButton2D;
}

void BubbleSagaMapLevelNode::Init()
{
    // Reset before the colours are updated, because the tint is looked up by this index.
    levelIndex = -1;
    ToggleStarsVisibility(false);
    UpdateNodeColorForLevel();
    worldSpaceButton2D->AddOnClickListener(Bind<&BubbleSagaMapLevelNode::OnNodePressed>(*this));
    worldSpaceButton2D->AddOnClickWhileNotInteractableListener(Bind<&OnLockedNodePressed>());
    // The cover follows the button only through this listener, so it has to be in place before
    // SetLevelData sets the interactable state.
    worldSpaceButton2D->AddOnInteractiveStateChanged(Bind<&BubbleSagaMapLevelNode::ShowUnlocked>(*this));
}

// Appearance.

void BubbleSagaMapLevelNode::SetLevelData(int argLevelIndex)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    levelIndex = argLevelIndex;
    // Stored before UpdateNodeColorForLevel, which reads it for the bottom sprite and the effect.
    isChallengeLevel = session.IsChallengeLevel(levelIndex);
    // Also for the same level: the language may have changed.
    numberText->SetText(GroupedNumber(levelIndex + 1));

    // Stars are looked up by level number, so index 0 asks for level 1. The field is set before
    // SetNumStarsVisible, which takes the layout from it.
    starsRewarded = session.LevelSagaData().GetStarCountForLevel(levelIndex + 1);
    SetNumStarsVisible(starsRewarded);
    ToggleStarsVisibility(starsRewarded > 0);
    UpdateNodeColorForLevel();
    UpdateNumberFontSize();
    worldSpaceButton2D->SetInteractable(BubbleSagaMap::IsLevelIndexUnlocked(levelIndex));
    // The highest unlocked level is the current one, so finishing it moves the larger scale and
    // the effect to another node at the next update.
    SetCurrentLevelMode(levelIndex == session.HighestUnlockedLevelIndex());
    UpdatePrizeBox();
}

void BubbleSagaMapLevelNode::UpdatePrizeBox()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    const int lastAwarded = screens.HighestPrizeBoxAwardedLevelIndex();
    // With 20 as the last awarded index, node 25 can still show its box, node 20 only while the
    // award is recent, and node 15 no longer.
    const bool isStillThere = lastAwarded < levelIndex ||
                              (lastAwarded == levelIndex && screens.WasSagaMapPrizeBoxRecentlyAwarded());
    SetPrizeBoxVisible(isStillThere && session.IsPrizeBoxAtLevelIndex(levelIndex) &&
                       session.IsPrizeBoxVisibleAtLevelIndex(levelIndex));

    // While a box is being awarded it is open, although it doesn't count as awarded yet.
    SetPrizeBoxOpen(lastAwarded >= levelIndex ||
                    (screens.IsAwardingPrizeBox() && levelIndex == session.HighestUnlockedLevelIndex()));
}

void BubbleSagaMapLevelNode::UpdateNodeColorForLevel()
{
    // These are positions in the button's own lists of sprites and texts, so they have to match
    // the order in the template.
    constexpr int BOTTOM_SPRITE_INDEX = 0;
    constexpr int TOP_SPRITE_INDEX = 1;
    constexpr int CHALLENGE_SPRITE_INDEX = 2;
    constexpr int LEVEL_NUMBER_TEXT_INDEX = 0;

    const BubbleSagaMapDefinitions& definitions = BubbleSagaMap::instance()->SagaMapDefinitions();
    const Color tint = definitions.GetSagaMapNodeColorTintForLevelIndex(levelIndex);
    // A challenge level changes only the bottom sprite's colour; the top and the stars keep the
    // group tint, and the challenge sprite gets the shades untinted.
    const Color bottom = isChallengeLevel ? definitions.challengeLevelBottomSpriteColor : tint;
    leftStarSpriteContainer->color = centerStarSpriteContainer->color = rightStarSpriteContainer->color =
        tint;

    const ColorBlock& shades = definitions.buttonInteractionShades;
    worldSpaceButton2D->SetColorBlockForSprite(BOTTOM_SPRITE_INDEX, MultiplyColorBlock(shades, bottom));
    worldSpaceButton2D->SetColorBlockForSprite(TOP_SPRITE_INDEX, MultiplyColorBlock(shades, tint));
    worldSpaceButton2D->SetColorBlockForSprite(CHALLENGE_SPRITE_INDEX, shades);
    worldSpaceButton2D->SetColorBlockForText(LEVEL_NUMBER_TEXT_INDEX, definitions.textInteractionShades);
    if (challengeLevelEffect)
        challengeLevelEffect->SetActive(isChallengeLevel);
}

ColorBlock BubbleSagaMapLevelNode::MultiplyColorBlock(const ColorBlock& block, Color color)
{
    ColorBlock tinted = block;
    // Only the four state colours are multiplied; whatever else the block holds is copied
    // unchanged.
    for (Color* shade :
         {&tinted.normalColor, &tinted.highlightedColor, &tinted.pressedColor, &tinted.disabledColor})
        *shade = *shade * color;
    return tinted;
}

void BubbleSagaMapLevelNode::UpdateNumberFontSize()
{
    constexpr float DEFAULT_NUM_FONT_SIZE = 12;
    constexpr float REDUCED_NUM_FONT_SIZE = 10.5f;
    constexpr int REDUCE_NUM_FONT_SIZE_START_LEVEL_NUM = 10000;
    // Compares the number shown, not the index: index 9998 shows 9999 and keeps size 12, index
    // 9999 shows 10000 and gets 10.5.
    numberText->ChangeStyle().maximumSize = levelIndex + 1 >= REDUCE_NUM_FONT_SIZE_START_LEVEL_NUM
                                                ? REDUCED_NUM_FONT_SIZE
                                                : DEFAULT_NUM_FONT_SIZE;
}

void BubbleSagaMapLevelNode::ShowUnlocked(bool isUnlocked)
{
    if (lockedCover)
        lockedCover->SetActive(!isUnlocked);
}

void BubbleSagaMapLevelNode::SetCurrentLevelMode(bool isCurrent)
{
    const float currentScale = BubbleSagaMap::instance()->SagaMapDefinitions().currentLevelNodeScale;
    // The scale goes back to 1 for other levels, because the same node may have shown the current
    // level before.
    GetTransform().SetLocalScale(isCurrent ? currentScale : 1.0f);
    ToggleCurrentLevelEffect(isCurrent);
}

void BubbleSagaMapLevelNode::ToggleCurrentLevelEffect(bool isShown)
{
    currentLevelEffect->SetActive(isShown);
}

void BubbleSagaMapLevelNode::SetPrizeBoxVisible(bool isVisible)
{
    prizeBoxContainer->SetActive(isVisible);
}

void BubbleSagaMapLevelNode::SetPrizeBoxOpen(bool isOpen)
{
    prizeBoxClosedContainer->SetActive(!isOpen);
    prizeBoxOpenImage->SetActive(isOpen);
}

// Taps.

void BubbleSagaMapLevelNode::OnNodePressed(Vector2)
{
    // Checked at the time of the tap, since the button stays interactable during transitions.
    if (!BubbleSagaMap::instance()->MayChooseLevel())
        return;
    // There is no unlock check here because taps on a locked node are wired to
    // OnLockedNodePressed.
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    ui.SagaMapFooter()->HideCurrentLevelButton();
    ui.ShowLevelSelectPopupOverMap(levelIndex);
}

void BubbleSagaMapLevelNode::OnLockedNodePressed()
{
    // The same condition as for an unlocked node, so that a locked one makes no sound while input
    // is blocked.
    if (BubbleSagaMap::instance()->MayChooseLevel())
        BubbleAudioHooks::instance().lockedSagaNodeTappedSound.Play();
}

void BubbleSagaMapLevelNode::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, worldSpaceButton2D, numberText, currentLevelEffect, starGroupContainer,
                           leftStarSpriteContainer, centerStarSpriteContainer, rightStarSpriteContainer,
                           prizeBoxContainer, prizeBoxClosedContainer, prizeBoxOpenImage);
    // These two may be missing from the template, so each use checks them for null.
    VORPEX_FIELDS(fields, challengeLevelEffect, lockedCover);
}

} // namespace vorpex
