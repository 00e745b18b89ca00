#pragma once

#include "engine/Forward.h"
#include "game/popups/level/BubbleLevelPopup.h"
#include "game/popups/level/LevelStartElements.h"
#include "platform/base/ListenerList.h"

namespace vorpex
{

class BubbleRenderTextureRig;

/// The popup before a level: its name, the stars earned on it, a live picture of its board, and the boosters.
/// The popup stands on the map, or on the gameplay screen when the player wants that level again (in-game
/// replay).
class LevelStartController : public BubbleLevelPopup
{
public:
    using Elements = LevelStartElements;

    // Call these before the popup is shown, in this order.
    void SetIsInGameReplay(bool argIsInGameReplay) { isInGameReplay = argIsInGameReplay; }
    void SetLevel(std::shared_ptr<const BubbleBoard> board, int argLevelIndex);
    /// Told at once when it begins to leave: true when the player doesn't play.
    void AddOnDismissListener(const Listener<bool>& listener) { onDismiss += listener; }
    void SetNumStarsEarned(int count);

    int LevelIndex() const { return levelIndex; }
    std::string_view PopupName() const { return isInGameReplay ? "Level Replay" : "Level Start"; }

    void OnPlayButtonPressed();
    void OnExitButtonPressed();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void UpdateRectTransformSize(KESIMultiLayoutElementFull& element) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { HandleBackButtonPressed(); }
    void Describe(FieldVisitor& fields) override;

protected:
    bool NeedsRoomForFire() const override;
    bool OffersCrossPromoTray() const override { return false; }
    void OnDestroyed() override;

private:
    static constexpr int NUM_LEVEL_PREVIEW_COLUMNS = 10;
    static constexpr int NUM_LEVEL_PREVIEW_ROWS = 7;

    void InitializeLevelPreview(std::shared_ptr<const BubbleBoard> board);
    void InitializeRenderTextureRig(int lowestRow);
    void FreezeLevelPreview();
    void HandlePreLevelBoosterFTUE();
    void DismissToExit();
    void DismissToPlay();

    std::shared_ptr<Template> renderTextureRigPrefab;
    Vector2 levelPreviewPadding; // world units

    Ref<BubbleRenderTextureRig> renderTextureRig;
    int levelIndex = -1;
    bool isInGameReplay = false;
    ListenerList<bool> onDismiss;
};

} // namespace vorpex
