/*
 * Offers either a new league game or the one in progress, and runs the animation that reveals the
 * opponents. Populate asks the leagues manager which it is and sets the texts, the button's action
 * and the avatars to match. The reveal goes in order: PlayOutHoldAnimation,
 * SetupContentInAnimation, any further listeners, then StartContentInAnimation or
 * CancelContentInAnimation. They share one clip player, so the hold has to stop before the other
 * clip takes over.
 */
#include "framework/leagues/views/hub/DOVLeaguesHubNextGameView.h"

#include "core/localization/LocKeys.h"
#include "core/scene/extensions/EngineAnimationExtensions.h"
#include "core/tween/MotionTweeners.h"
#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/KESImageFlasher.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/hub/DOVLeaguesHubAvatarView.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesHubNextGameView);
VORPEX_COMPONENT(DOVLeaguesHub1v1NextGameView);

namespace
{

constexpr float PLAY_FLASH_INTENSITY = 0.8f;

} // namespace

void DOVLeaguesHubNextGameView::Populate()
{
    const DOVLeaguesConfiguration& texts = *DOVLeaguesManager::instance->leaguesConfiguration;
    const bool resumes = DOVLeaguesManager::instance->IsLeaguesGameActive();
    leagueGameStatusContainer->SetActive(true);
    SetNextGameLabel(
        LocStringExtentions::Get(resumes ? texts.nextGameResumeStatusText : texts.nextGameReadyStatusText));
    buttonPlay->label->SetText(
        LocStringExtentions::Get(resumes ? texts.nextGameResumeButtonText.locKey() : LocKey::DOV_PLAY));
    // The choice is captured here, so the button keeps the action that its label shows until the
    // next Populate, even if the manager's state changes meanwhile.
    buttonPlay->onClick.Set({*this, [this, resumes] { Play(resumes); }});
    UpdateAvatars();
}

void DOVLeaguesHubNextGameView::Play(bool resumes)
{
    DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    dismissRootViewAction();
    leagues.ForgetMovement();
    if (resumes)
        leagues.ResumeGame();
    else
        leagues.DealNextLeaguesGame();
}

void DOVLeaguesHubNextGameView::UpdateAvatars()
{
    // Opponents count from 1, so the first view takes player 1 and the second player 2. The index
    // also moves on past a missing player, which keeps the later views matched; that player's view
    // keeps its sprite.
    int index = 0;
    for (const auto& view : leagueOpponents)
        if (const auto opponent = DOVLeaguesManager::instance->GetActiveLeaguesPlayer(++index))
            view->SetAvatarSprite(opponent->avatar);
}

void DOVLeaguesHubNextGameView::SetIsWaiting(bool isWaiting)
{
    // Touches the status line and whether the button is enabled. The button's label and action
    // stay as Populate left them.
    const DOVLeaguesConfiguration& texts = *DOVLeaguesManager::instance->leaguesConfiguration;
    SetNextGameLabel(LocStringExtentions::Get(isWaiting ? texts.nextGameWaitingStatusText
                                                        : texts.nextGameReadyStatusText));
    buttonPlay->SetEnabled(!isWaiting);
}

void DOVLeaguesHubNextGameView::SetNextGameLabel(const std::string& text)
{
    leagueGameStatusLabel->SetText(text);
}

void DOVLeaguesHubNextGameView::SetAllButtonsInteractable(bool isInteractable)
{
    buttonPlay->SetInteractable(isInteractable);
}

void DOVLeaguesHubNextGameView::OnViewShown()
{
    nextDealFlasher->SetFlashing(true, PLAY_FLASH_INTENSITY);
}

void DOVLeaguesHubNextGameView::OnViewDismissed()
{
    nextDealFlasher->SetFlashing(false);
}

// The reveal.

void DOVLeaguesHubNextGameView::PlayOutHoldAnimation()
{
    using namespace EngineAnimationExtensions;
    SampleTime(*contentAnimationComponent, contentOutHoldAnimation, 0, AfterSample::Play);
}

// Each call makes a new tweener, so listeners added to the former one don't carry over and have to
// be added again.
void DOVLeaguesHubNextGameView::SetupContentInAnimation(float delay, Listener<> onCompleted)
{
    contentInAnimationTweener =
        KESEngineAnimationTweener::Create(contentAnimationComponent, contentInAnimation,
                                          {.delay = delay, .onComplete = std::move(onCompleted)});
    // The hold may loop.
    contentInAnimationTweener->onTweenBegan += Bind<&ClipPlayer::Stop>(*contentAnimationComponent);
}

void DOVLeaguesHubNextGameView::AddContentInAnimationOnBegan(const Listener<>& action)
{
    // Without a tweener the action is dropped, not kept for a later setup.
    if (contentInAnimationTweener)
        contentInAnimationTweener->onTweenBegan += action;
}

void DOVLeaguesHubNextGameView::StartContentInAnimation()
{
    // A second call during the reveal must not restart it. One that has ended needs the reset
    // before it can run again.
    if (!contentInAnimationTweener || contentInAnimationTweener->TweenRunning())
        return;
    contentInAnimationTweener->Reset();
    contentInAnimationTweener->Start();
}

void DOVLeaguesHubNextGameView::CancelContentInAnimation()
{
    // The tweener stops the hold when it begins, which may not have happened yet. Stopping it here
    // first keeps the hold from overwriting the end pose.
    contentAnimationComponent->Stop();
    if (contentInAnimationTweener)
        contentInAnimationTweener->EndTween(TweenedValue::JumpsToItsEnd);
}

void DOVLeaguesHubNextGameView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_REQUIRED_FIELDS(fields, leagueGameStatusContainer, leagueGameStatusLabel, buttonPlay,
                           nextDealFlasher, leagueOpponents, contentAnimationComponent, contentInAnimation,
                           contentOutHoldAnimation);
}

// Populate reaches this through the virtual call, so both sides are filled in one go. The first
// view of the player's team shows the user's avatar and any others are given none.
void DOVLeaguesHub1v1NextGameView::UpdateAvatars()
{
    for (const auto& view : playerTeamAvatars)
        view->SetAvatarSprite(
            view == playerTeamAvatars.front() ? DOVLeaguesManager::instance->GetUsersCurrAvatar() : nullptr);
    DOVLeaguesHubNextGameView::UpdateAvatars();
}

void DOVLeaguesHub1v1NextGameView::Describe(FieldVisitor& fields)
{
    DOVLeaguesHubNextGameView::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, playerTeamAvatars);
}

} // namespace vorpex
