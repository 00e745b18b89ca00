// The game's view stack, and what always stands around the two full screens: headers, footers, the borders
// beside the board, and the area in which touches aim.
#pragma once

#include "core/ui/Animate.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "game/Forward.h"
#include "game/map/Forward.h"
#include "game/session/stage/SessionPlayfield.h"
#include "game/session/stage/SessionPopups.h"
#include "game/session/stage/SessionShop.h"
#include "game/ui/AskingQueue.h"
#include "platform/text/SpriteSet.h"

#include <memory>

namespace vorpex
{

class BubbleBackgroundBlurDimmer;
class BubbleBoosterIntroPopup;
class BubbleContinueScreenController;
class BubbleInventoryHeaderController;
class BubbleLazyLoadingDefinitions;
class BubbleLevelIntroPopupBox;
class BubbleMessageBoxController;
class BubbleMovesLeftAnimationSequence;
class BubblePrizeBoxData;
class BubblePrizeBoxPopupController;
class BubbleResultsScreenController;
class BubbleSettingsMenuController;
class DOVGoalsController;
class LevelFailedScreenController;
class LevelStartController;
enum class BubblePreLevelBoosterType;
enum class InstructionPopupType;

class BubbleUIManager : public DOVStandardUIManager,
                        public SessionPlayfield,
                        public SessionPopups,
                        public SessionShop
{
public:
    ~BubbleUIManager() override;
    /// Null in scenes without the game's interface.
    static Ref<BubbleUIManager> gameInstance() { return dynamic_cast<BubbleUIManager*>(instance.Get()); }

    // Parts of the interface.

    Ref<BubbleGameScreenHeaderController> GameScreenHeader() const;
    Ref<BubbleGameScreenFooterController> GameScreenFooter() const { return gameScreenFooterController; }
    const BubbleLazyLoadingDefinitions& bubblePrefabDefs() const;
    /// Behind the game's bubbles: power-up buttons, borders.
    Canvas* BackgroundCanvas() const;
    Camera* UIBackgroundCamera() const { return uiBackgroundCamera.Get(); }
    /// The area between the borders beside the board.
    RectTransform* GameAreaContainer() const { return gameAreaContainer.Get(); }
    /// Bubbles for texts; with symbols when the player wants them.
    std::shared_ptr<SpriteSet> CurrentBubbleIconSpriteAsset() const;

    // The header. Heights are canvas units.

    void SetHeaderHeight(float totalHeight);
    float GetHeaderContainerHeight() const;
    bool IsScreenPointBlockedByHeader(Vector2 point) const override;
    bool IsScreenPointBlockedByButtons(Vector2) const override { return false; }
    /// The header's buttons do nothing while a view shows, a won board is cleared, or the game is between two
    /// states.
    bool IsHeaderInputBlocked() const;
    /// Call it before the player opens a menu: it hides the banner. False when no menu may open.
    bool MakeRoomForMenu();

    // Around the level map, in BubbleUIManagerMap.cpp.

    Ref<BubbleSagaMapHeaderController> SagaMapHeader() const { return sagaMapHeader; }
    Ref<BubbleSagaMapFooterController> SagaMapFooter() const { return sagaMapFooterController; }
    void UpdateStarsCountText(int count);
    /// Also those of the level map's header.
    void SetHeaderButtonsInteractable(bool allow) override;
    /// The footer's button comes back when the player leaves the popup without playing.
    void ShowLevelSelectPopupOverMap(int levelIndex, const Listener<>& onShown = {},
                                     AnswersTaps answersTaps = AnswersTaps::Soon);
    void ReopenLevelStartPopup() override;

    // Beside the board.

    /// Both in world units. A camera that is wider than the board shows a border on each side.
    void UpdateBorderSize(float boardWidth, float cameraWidthWorldSpace);
    void UpdateGameplayUIForColorScheme(const BubbleScreenColorScheme& scheme);
    void UpdateGameplayLetterBoxForColorScheme(const BubbleScreenColorScheme& scheme);
    void SetGameplayLetterBoxAlpha(float alpha);
    TweenerPtr GetLetterBoxAlphaTween(float startAlpha, float endAlpha, float duration, float delay);
    Vector2 GetGameAreaSizeScreenSpace() const; // pixels

    // Where touches aim.

    struct Insets {
        float left = 0; // canvas units
        float right = 0;
        float bottom = 0;
        float top = 0;
    };
    void UpdatePlayfieldInputArea(const Insets& insets);
    /// False after a change of the screen's size until the layout has run.
    bool IsScreenPointWithinPlayfieldInputArea(Vector2 point) const override;

    // The gameplay screen's banner. Popups hide it.

    /// Does nothing over a view or another screen, or between two states.
    void TryToShowGameplayScreenBannerAd();
    /// Canvas units to keep free for it; 0 without banners.
    float GetCurrentUIAdjustedBannerAdHeight() const;
    float GetCurrentBannerAdHeight() const; // the same in 160ths of an inch

    // Popups.

    using DOVStandardUIManager::ShowView;
    /// Also tells analytics that the popup of this name was shown.
    void ShowView(KESIPresentableUIView& view, std::string_view popupName,
                  const ViewTransition& transition = {});
    /// Opens a popup that the player didn't ask for, when its turn comes: see AskingQueue. It is dropped if
    /// the screen that it belongs to has gone by then.
    void Ask(Asking what, Listener<> open) override;
    void ShowNotEnoughCurrencyPopup();
    bool ShowAdProblem(AdProblem problem, Listener<> onDismiss) override;
    /// Introduces a booster and marks it as introduced; false when the popup can't be made.
    bool AttemptToShowFTUEBoosterPopup(BubblePreLevelBoosterType type);

    // The daily goals, in BubbleUIManagerGoals.cpp.

    void HandleGoalsButtonPressed() override;
    /// Awards what is achieved first. Null when the screen can't be made.
    DOVGoalsController* ShowGoalsUI(const Listener<>& onDone = {},
                                    AnswersTaps answersTaps = AnswersTaps::OnceSeen);
    void ShowGoals() override { ShowGoalsUI(); }
    bool IsGoalsUIShowing() const;
    void ShowGoalsLockedPopup();
    void ShowGoalsTutorialPopup(const Listener<>& onDone);
    void UpdateBubbleSpriteTextIcons() override;
    /// The check mark in the current screen's header.
    RectTransform* GetGoalsCheckmark() const;
    void SetGoalsButtonBadged(bool show);
    void SetGoalsCheckMarkCompleteStatus(bool isComplete);

    // Questions after a won level, in BubbleUIManagerPrompts.cpp.

    bool TryToShowEndGamePrompt() override;
    void AskForNotifications() override;

    // The maker's other apps, in BubbleUIManagerPromotion.cpp. Heights are canvas units.

    /// The map's tray opens when it has something to show and nothing else goes on. True when it is open.
    bool ShowCrossPromoTrayIfAble();
    void HideCrossPromoTray();
    float GetCrossPromoTrayFixedHeight() const;
    float GetCrossPromoTrayOpenPosition() const;
    /// What the map keeps free for it at the bottom; 0 while it has nothing to show.
    float GetRoomForCrossPromoTray() const;
    bool IsScreenPointBlockedByUI(Vector2 screenPoint) const override;
    void UpdateResultsScreenCrossPromoTrayLayout();
    /// Shows nothing within a day of the installation.
    static bool TryToShowBurstPromotion();

    // The settings and the headers' badges, in BubbleUIManagerSettings.cpp.

    void ShowSettingsMenu(Listener<> onTweenInComplete = {}) override;
    /// Also resumes the music.
    void DismissSettingsMenu() override;
    void DismissHeaderMenus() override;
    void RefreshSettingsMenu() override;
    bool ShowSymbolsInfoPopup() override;
    /// Marks the way to the help button while a reply of the support team waits.
    void UpdateCustomerServiceBadging(bool show);
    void SetHeaderButtonBadged(HeaderButton button, bool show);

    // The warning that few shots are left.

    bool ShouldShowMovesLeftWarning(int currentBullets) const override;
    void StartMovesLeftWarningSequence() override;
    void StopMovesLeftWarningSequence() override;

    // The popups before and after a level, in BubbleUIManagerLevelPopups.cpp.

    /// `onDismiss` is told true when the player leaves it without playing.
    void ShowLevelSelectPopup(int levelIndex, Listener<bool> onDismiss = {}, Listener<> onShown = {},
                              bool isInGameReplay = false, AnswersTaps answersTaps = AnswersTaps::Soon);
    bool AttemptToShowLevelStartPopups(Listener<> onDismiss) override;
    /// False when the popup can't be made.
    bool ShowInstructionPopup(InstructionPopupType type, const Listener<>& onDismiss);
    void ShowContinueLevelScreen(const BubbleBoard& board, bool showRVButton) override;
    void ShowLevelFailedScreen(const BubbleBoard& board) override;
    void ShowResultsScreen(const BubbleBoard& board, Listener<> onAnimationComplete) override;
    /// True until the results are on top and have come to rest.
    bool IsResultsScreenInputBlocked() const;
    Ref<BubbleLevelIntroPopupBox> LevelIntroPopupBox() const { return levelIntroPopupBox; }
    Ref<BubbleBoosterIntroPopup> BoosterIntroPopup() const { return boosterIntroPopup; }

    // The popup before a level that was open at the last save, until its turn comes.
    bool levelStartScreenShouldShowOnStartup = false;
    int levelStartScreenOnStartupLevelIndex = 0;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

    // Coins, purchases and gifts, in BubbleUIManagerCoins.cpp.

    Ref<BubbleInventoryHeaderController> InventoryHeader() const { return inventoryHeaderController; }
    void DoInventoryHeaderFirstUpdate() override;
    void SyncInventoryHeaderCoinCount() override;
    void SetInventoryHeaderShown(bool show, Animate animate);
    void ShowInventoryHeaderAboveDimmer();
    /// For a popup's ViewWillBeShown: the coins fade in above it.
    void ShowInventoryHeaderForPopup();
    /// For its ViewWillBeDismissed: they go back into the map's header, or fade out.
    void DismissInventoryHeaderForPopup();
    void ShowPurchasePowerUpPopup(BulletBubbleType type, Listener<> onPurchaseComplete) override;
    void ShowBoosterPurchasePopup(BubblePreLevelBoosterType type, const Listener<>& onDismiss);
    /// The callback comes when the claimed items have landed.
    void ShowPrizeBoxPopupForLevel(int levelIndex, const Listener<>& onDismissed);
    /// Not shown yet; null when its template is missing.
    BubblePrizeBoxPopupController* GetPrizeBoxPopupForData(const BubblePrizeBoxData& box);
    void ShowDailyBonusMenu(int dayIndex, Listener<> onDismissed) override;
    bool IsDailyBonusUIShowing() const override;
    bool HasRoomForDailyBonus() const override;

    /// CreateMessageBox, for callers that need the game's own kind.
    BubbleMessageBoxController* CreateGameMessageBox();
    DOVMessageBoxController* CreateMessageBox() override;
    std::string GetMessageBoxAppIcon() const override { return "BUBBLE_messagebox_app_icon"; }
    bool CanDisplayToast() override;

    void HandleScreenResize(int width, int height) override;
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void HandlePushedView(KESIPresentableUIView& view, AnswersTaps answersTaps) override;
    void HandlePoppedView(KESIPresentableUIView& view) override;
    // The game's popups play their own sounds.
    void HandleViewPushAnimationStarted(bool) override {}
    void HandleViewPopAnimationStarted(bool) override {}
    void SetUpHeader() override;
    void SetupToastSystem() override;
    void CreateSettingsMenu() override {} // the game's settings are a popup of its own

private:
    /// The entry point names the screen to analytics.
    void ConnectSettingsButton(DOVHeaderController& argHeader, const char* entryPoint);
    void AskForWaitingReplies();
    void SetUpDebugWidgets();
    void ConnectGoalsButton();
    void SetUpSagaMapHeader();
    void SetUpInventoryHeader();
    void CreateCrossPromoTrays();
    bool IsCrossPromoTrayReady() const;
    bool IsPlaceFor(Asking what) const;
    bool HasRoomToAsk() const;
    void HandleCrossPromoTrayChanged();

    std::shared_ptr<BubbleUIAnimationParameters> bubbleUIAnimationParams;
    Ref<Camera> uiBackgroundCamera;
    Ref<BubbleBackgroundBlurDimmer> blurDimmer;
    Ref<RectTransform> headerContainer;
    Ref<RectTransform> headerSafeAreaContainer; // its part below the notch
    Ref<BubbleSagaMapHeaderController> sagaMapHeader;
    Ref<BubbleSagaMapFooterController> sagaMapFooterController;
    Ref<BubbleGameScreenFooterController> gameScreenFooterController;
    Ref<BubbleInventoryHeaderController> inventoryHeaderController;
    Ref<RectTransform> gameAreaContainer;
    Ref<RectTransform> gameAreaContainerBackground;
    Ref<RectTransform> gameAreaBehindHeader;
    Ref<Image> leftBorderImage;
    Ref<Image> rightBorderImage;
    Ref<Image> leftBorderImageGameplay; // in the level's colours
    Ref<Image> rightBorderImageGameplay;
    std::shared_ptr<SpriteSet> bubbleIconSpriteAssetDefault;
    std::shared_ptr<SpriteSet> bubbleIconSpriteAssetSymbols;
    std::shared_ptr<SpriteSet> uiIconsSpriteAsset;
    Ref<BubbleLevelIntroPopupBox> levelIntroPopupBox;
    Ref<BubbleBoosterIntroPopup> boosterIntroPopup;
    // For testers; a scene may leave them out.
    Ref<Button> tempDebugNextLevelButton;
    Ref<SceneObject> debugFPSLabel;
    Ref<SceneObject> debugToolReturnButton;

    AskingQueue asking;
    Ref<DOVCrossPromoTrayController> crossPromoTray;
    Ref<LevelStartController> levelStartScreenController;
    Ref<BubbleContinueScreenController> continueLevelScreenController;
    Ref<LevelFailedScreenController> levelFailedScreenController;
    Ref<BubbleResultsScreenController> bubbleResultsScreenController;
    Ref<BubbleSettingsMenuController> settingsMenuController;
    Ref<DOVGoalsController> goalsController;
    Ref<BubbleMessageBoxController> goalsLockedPopup;
    std::shared_ptr<BubbleMovesLeftAnimationSequence> movesLeftAnimationSequence;
    bool isSetUp = false;         // the first update may run twice
    bool isBannerWaiting = false; // for the finger that aims
    Rect playfieldInputArea;      // in the world of the interface's camera
};

} // namespace vorpex
