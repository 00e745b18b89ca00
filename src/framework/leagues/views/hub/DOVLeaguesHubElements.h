#pragma once

#include "core/containers/KESEvent.h"
#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/leagues/views/HubRefresh.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVLeaguesHubLeaderboardListView;
class DOVLeaguesHubNextGameView;
class DOVLeaguesHubPlayerTierView;

/// The hub in one layout.
class DOVLeaguesHubElements : public KESMultiLayoutElementBase
{
public:
    KESEvent<> onButtonCloseClicked;

    /// Also makes the footer, from the template for this layout.
    void Init();
    void Refresh(HubRefresh refresh);
    void ScrollToPlayer();
    DOVLeaguesHubLeaderboardListView& Leaderboard() const;
    void OnViewShown();
    void OnViewDismissed();

    // The animation after a game, in DOVLeaguesHubElementsEndGame.cpp. The buttons are off while it plays.
    void PlayEndGameAnimation();
    void AnimateParticipantsNewRankPositions();
    /// Shows the next opponents. Does nothing before the first end of a game.
    void StartReveal();
    /// Gives the buttons back. A promotion that is due still follows. Refresh then shows the outcome.
    void CancelAllLeaderboardHubAnimations();

    void Describe(FieldVisitor& fields) override;

private:
    using Tweener = std::shared_ptr<KESTweenerBase>;

    void HandleCloseButtonClicked();
    void SetAllButtonsInteractable(bool isInteractable);
    void GiveButtonsBack();

    // The animation's steps, in their order.
    void SendTallyBadge();
    void HoldNextGame();
    void CountPoints();
    void LandPointsBadge();
    void StartFade();
    void HandleFadeCompleted();
    void Promote();
    void HandleRevealBegan();
    void HandleRevealCompleted();
    /// Ends all but the promotion's timer; no step leads on to the next.
    void StopTweeners();

    Ref<Button> buttonClose;
    Ref<Button> buttonHelp;
    Ref<DOVLeaguesHubPlayerTierView> playerTier;
    Ref<SceneObject> nextGameFooterContainer;
    Ref<DOVLeaguesHubNextGameView> nextGame; // null when no template fits
    Ref<DOVLeaguesHubLeaderboardListView> leaderboard;
    // Optional: they make room for the footer.
    Ref<ClipPlayer> nextGameAnimationComponent;
    std::shared_ptr<Clip> nextGameInAnimation;
    std::shared_ptr<Clip> nextGameOutHoldAnimation;

    std::shared_ptr<KESTweenSequencer> pointsNumberedLabelTweenerSequence;
    std::shared_ptr<KESTweenSequencer> playerRankPositionTweenerSequence;
    Tweener pointsBadgeAnimationTweener;
    Tweener nextGameAnimationTweener;
    Tweener pointsDisappearGenericTweener;
    Tweener scrollAboveFooter;
    bool isFadeDue = false; // from the animation's start until the fade has ended
};

} // namespace vorpex
