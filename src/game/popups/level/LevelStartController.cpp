/*
 * Runs the popup before a level: films the board into a texture, fills texts and stars into the
 * layouts, then starts the level or backs out. SetLevel creates the rig that showing and leaving
 * both use, so it must precede ViewWillBeShown; the replay flag must come earlier still, since it
 * picks the board loader and the button label. Both ways out freeze the picture first, then start
 * the dismissal and tell the onDismiss listeners. Map input is blocked on showing and released
 * after the dismissal, unless a screen transition is running.
 */
#include "game/popups/level/LevelStartController.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESAppScreenManager.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/board/BubbleBoardView.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/map/BubbleSagaMap.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/previews/BubbleRenderTextureRig.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"

namespace vorpex
{

VORPEX_COMPONENT(LevelStartController);

void LevelStartController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    BubbleLevelPopup::Init(currentLayout, supportedLayouts);
    // The layouts share one handler for each button, so it doesn't matter which of them is
    // displayed when the tap comes.
    ForEachLayout(&Elements::SetPlayButtonCallback, Bind<&LevelStartController::OnPlayButtonPressed>(*this));
    ForEachLayout(&Elements::SetExitButtonCallback, Bind<&LevelStartController::OnExitButtonPressed>(*this));
    ForEachLayout(&Elements::Init);
}

void LevelStartController::SetLevel(std::shared_ptr<const BubbleBoard> board, int argLevelIndex)
{
    levelIndex = argLevelIndex;
    const LocKey message = board->isChallengeLevel ? LocKey::LEVEL_START_CHALLENGE_MESSAGE
                                                   : LocKey::LEVEL_START_STANDARD_MESSAGE;
    ForEachLayout(&Elements::SetHeaderText, BubbleGameLogic::instance->GetLevelName(levelIndex));
    ForEachLayout(&Elements::SetBodyText, LocStringExtentions::Get(message));
    // Comes last because the pointer is moved away here; the challenge flag has been read from the
    // board by then.
    InitializeLevelPreview(std::move(board));
}

void LevelStartController::SetNumStarsEarned(int count)
{
    // An in-game replay reads as a replay even with 0 stars. From the map, 0 stars give the play
    // label and 1 or more the replay label.
    const LocKey label = count > 0 || isInGameReplay ? LocKey::DOV_REPLAY : LocKey::DOV_PLAY;
    ForEachLayout(&Elements::SetPlayButtonText, LocStringExtentions::Get(label));
    ForEachLayout(&Elements::SetNumStarsEarned, count);
}

// The picture of the board.

void LevelStartController::InitializeLevelPreview(std::shared_ptr<const BubbleBoard> board)
{
    // Read now, because the board pointer is moved into the screen's loader below and can't be
    // relied on afterwards.
    const int lowestRow = board->bubbleGrid.GetLowestRow();
    BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    if (isInGameReplay)
        screen.LoadInGameReplayPreviewBoard(std::move(board), levelIndex);
    else
        screen.LoadPreviewBoard(std::move(board), levelIndex, NUM_LEVEL_PREVIEW_ROWS - 1);
    InitializeRenderTextureRig(lowestRow);
    // Without a texture the rig has set no size either, so there is nothing valid to show or to
    // divide.
    if (!renderTextureRig->IsInitialized())
        return;
    const Vector2 size = renderTextureRig->WorldSpaceSize();
    ForEachLayout(&Elements::SetLevelPreviewTexture, renderTextureRig->RenderTexture());
    ForEachLayout(&Elements::SetLevelPreviewAspectRatio, size.x / size.y);
}

void LevelStartController::InitializeRenderTextureRig(int lowestRow)
{
    // The padding widens the filmed region beyond 10 by 7 units. A padding of {1, 0.5} gives 11 by
    // 7.5, and the layouts then get an aspect ratio of about 1.47.
    const Vector2 size = levelPreviewPadding + Vector2{NUM_LEVEL_PREVIEW_COLUMNS, NUM_LEVEL_PREVIEW_ROWS};
    // Twice the density of the screen itself: 1000 pixels across a camera rect 10 units wide give
    // 200 pixels per unit, so a region 11 units wide becomes 2200 pixels.
    const float pixelsPerUnit =
        2 * static_cast<float>(KESScreen::width()) / BubbleScreenController::instance()->CameraRect().width;
    renderTextureRig = renderTextureRigPrefab->Instantiate<BubbleRenderTextureRig>();
    // This rig films the board where it stands, so it is positioned below and takes no place in
    // the stack of rigs.
    renderTextureRig->Initialize(size, static_cast<int>(size.x * pixelsPerUnit),
                                 static_cast<int>(size.y * pixelsPerUnit),
                                 BubbleRenderTextureRig::Placement::ByCaller);
    if (!renderTextureRig->IsInitialized())
        return;
    // The camera's centre is derived from the lowest row: if that is 9, the centre lies 0.5 above
    // the world height of row 7.
    const float height = BubbleBoardView::GetWorldPositionForGridCoordinates({lowestRow - 2, 0}).y + 0.5f;
    renderTextureRig->GetTransform().SetPosition({0, height, 0});

    const BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    Camera& camera = renderTextureRig->RenderTextureCamera();
    // The order matters beyond normal drawing: GetSnapshotTexture sorts the cameras by it, which
    // decides whether board or background is drawn on top.
    camera.clearMode = screen.ScreenCamera().clearMode;
    camera.order = screen.ScreenCamera().order;

    Camera& background = screen.CloneBackgroundCamera();
    background.Object().SetName("[BG RenderTexture Camera]");
    // The same view height as the rig's camera keeps background and board at one scale. Initialize
    // has set that height, so this can't move ahead of it.
    background.size = camera.size;
    renderTextureRig->AddRenderTextureCamera(background);
}

/// The board behind the picture is dealt anew while the popup still fades.
void LevelStartController::FreezeLevelPreview()
{
    // The snapshot has to be taken before the rig is switched off. An uninitialized rig yields
    // null, which the layouts accept.
    ForEachLayout(&Elements::SetLevelPreviewTexture, renderTextureRig->GetSnapshotTexture());
    renderTextureRig->SetRigActive(false);
}

// While it shows.

void LevelStartController::UpdateRectTransformSize(KESIMultiLayoutElementFull& element)
{
    BubbleLevelPopup::UpdateRectTransformSize(element);
    // Decided again on each resize, since the answer depends on the screen's proportions and on
    // the displayed layout's own cutoff.
    DisplayedLayout<Elements>().SetChallengeLevelFireObjectsActive(NeedsRoomForFire());
}

bool LevelStartController::NeedsRoomForFire() const
{
    // With the default cutoff of 1.75, a challenge level has room at 16:9 (about 1.78) but not at
    // 4:3 (about 1.33).
    return IsChallengeLevel() && KESAppScreenManager::GetTargetScreenSizeFactor() >=
                                     DisplayedLayout<Elements>().aspectRatioCutoffToDisableFireGraphic;
}

void LevelStartController::ViewWillBeShown()
{
    BubbleLevelPopup::ViewWillBeShown();
    BubbleGameplayScreen::instance()->ShowPreviewBoard();
    renderTextureRig->SetRigActive(true);
    BubbleAudioHooks::instance().PlayLevelStartPopupAppearSound(IsChallengeLevel());
    // Stays set through the fade as well, so that the map underneath takes no input until
    // ViewWasDismissed.
    BubbleSagaMap::instance()->isInputBlocked = true;
    BubbleUIManager::gameInstance()->SagaMapFooter()->HideCurrentLevelButton();
}

void LevelStartController::ViewWasShown()
{
    if (IsLeaving())
        return; // tapped away while it came in
    BubbleLevelPopup::ViewWasShown();
    BubbleDailyBonusManager& bonus = *BubbleDailyBonusManager::instance;
    if (!bonus.ShouldShowDailyBonusReward())
        return HandlePreLevelBoosterFTUE();
    // Postpones the booster introductions until the bonus menu reports back, so that the two don't
    // appear on top of each other.
    const Listener<> goOn(*this, [this] {
        SetCanvasGroupInteractable(true);
        HandlePreLevelBoosterFTUE();
    });
    // Must precede the call that opens the menu: if goOn ran at once, switching off afterwards
    // would leave the popup dead to taps.
    SetCanvasGroupInteractable(false);
    bonus.ShowDailyBonusMenu(goOn);
}

/// Each booster brings a gift once, and is introduced if this is its first level.
void LevelStartController::HandlePreLevelBoosterFTUE()
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    bool wasAnyAwarded = false;
    inventory.ForEachPreLevelBooster([&](const BubblePreLevelBoosterItemData& booster) {
        const BubblePreLevelBoosterType type = booster.boosterType;
        // A locked booster is passed over without being marked, so it can still have its turn at a
        // later showing.
        if (booster.hasSeenFTUE || !inventory.IsPreLevelBoosterUnlocked(type))
            return;
        if (inventory.ShouldShowPreLevelBoosterFTUEForType(type))
            BubbleUIManager::gameInstance()->AttemptToShowFTUEBoosterPopup(type);
        // Marking and awarding don't depend on the introduction above: a booster that needs none
        // still brings its gift.
        inventory.OnPreLevelBoosterFTUEShown(type);
        inventory.AwardPreLevelBoosterFTUEItemsForType(type);
        wasAnyAwarded = true;
    });
    // One save after the loop covers the whole round of gifts, and none is requested when nothing
    // was given.
    if (wasAnyAwarded)
        KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::WithinASecond);
}

void LevelStartController::DoUpdate(const KESTimeVals& timeVals)
{
    ForEachLayout(&Elements::DoUpdate, timeVals);
}

// Leaving.

void LevelStartController::OnPlayButtonPressed()
{
    // Play, close and back share this gate, so a tap that arrives once the popup is leaving
    // neither starts a level nor logs a second click.
    if (!BeginLeaving())
        return;
    BubbleAudioHooks::instance().playButtonSound.Play();
    BubbleMusicManager::gameInstance()->PauseMusic();
    LogPopupClicked(PopupName(), "Play");
    // Has to come before the level is started below, or the rig would still be filming while the
    // board changes.
    DismissToPlay();
    if (isInGameReplay)
        BubbleGameLogic::instance->ReplayGame();
    else
        BubbleGameLogic::instance->BeginLevel(levelIndex);
}

void LevelStartController::OnExitButtonPressed()
{
    if (!BeginLeaving())
        return;
    LogPopupClicked(PopupName(), "Close");
    // The chosen boosters are dropped because no level follows; the coin count in the header is
    // synchronized after that.
    BubbleInventoryManager::instance->ClearActivePreLevelBoosters();
    BubbleUIManager::gameInstance()->SyncInventoryHeaderCoinCount();
    DismissToExit();
}

// Returns true also when the popup is already leaving, so a repeated press gets the same answer as
// the first.
bool LevelStartController::HandleBackButtonPressed()
{
    if (BeginLeaving()) {
        LogPopupClicked(PopupName(), "Close");
        DismissToExit();
    }
    return true;
}

void LevelStartController::DismissToExit()
{
    FreezeLevelPreview();
    BubbleAudioHooks::instance().PlayLevelStartPopupDismissSound(IsChallengeLevel());
    Dismiss();
    BubbleInventoryManager::instance->ResetLastPurchaseLevelIndexForPreLevelBoosters();
    onDismiss(true);
}

void LevelStartController::DismissToPlay()
{
    FreezeLevelPreview();
    BubbleAudioHooks::instance().windowOutSound.Play();
    // Replaces the usual dismissal animation with a fade of the whole root group from 1 to 0, but
    // keeps the duration set for dismissals.
    const auto fade = KESCanvasGroupAlphaTweener::Create(
        1, 0, RootGroup(), {.duration = GetPresentationParams()->dismissParameters.tweenDuration});
    KESUIManager::instance->DismissView(*this, {.tweener = fade});
    onDismiss(false);
}

void LevelStartController::ViewWasDismissed()
{
    // A transition that has begun meanwhile frees the map when it ends.
    if (!BubbleScreenController::instance()->IsAnimatingScreenTransition())
        BubbleSagaMap::instance()->isInputBlocked = false;
    BubbleLevelPopup::ViewWasDismissed();
}

void LevelStartController::OnDestroyed()
{
    // Null if SetLevel was never called. Otherwise the rig was instantiated here and has to be
    // destroyed here; its OnDestroyed takes the cloned background camera along.
    if (renderTextureRig)
        renderTextureRig->Object().Destroy();
    BubbleLevelPopup::OnDestroyed();
}

void LevelStartController::Describe(FieldVisitor& fields)
{
    BubbleLevelPopup::Describe(fields);
    // The prefab is dereferenced without a check when the rig is built, hence required; the
    // padding may be left out.
    VORPEX_REQUIRED_FIELDS(fields, renderTextureRigPrefab);
    VORPEX_FIELDS(fields, levelPreviewPadding);
}

} // namespace vorpex
