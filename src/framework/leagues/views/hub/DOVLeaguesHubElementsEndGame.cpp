// What the hub plays after a league game:
//   1.00 s  the tally badge flies to the player's row
//   1.75 s  it lands, and the total counts point by point
//   then    the row climbs, the received points fade,
//           the promotion popup comes if it is due, and the next opponents are revealed
#include "framework/leagues/views/hub/DOVLeaguesHubElements.h"

#include "core/scene/extensions/EngineAnimationExtensions.h"
#include "core/time/KESTimers.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/data/DOVLeaguesAudioHooks.h"
#include "framework/leagues/views/DOVLeaguesPointsTallyBadge.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "framework/leagues/views/hub/DOVLeaguesHubLeaderboardListView.h"
#include "framework/leagues/views/hub/DOVLeaguesHubNextGameView.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
namespace
{

using LeaderboardRow = DOVLeaguesHubLeaderboardLineItemView;
using TallyBadge = DOVLeaguesPointsTallyBadge;

// In anchored-position units, upwards from the label's resting place.
constexpr float POINTS_NUMBER_LABEL_Y_TRAVEL_DISTANCE = 20;
// Seconds.
constexpr float POINTS_NUMBER_LABEL_Y_TRAVEL_DURATION = 0.1f; // each way
// By the times above, 1.00 s of waiting and 0.75 s of flight make 1.75 s.
constexpr float BADGE_ARRIVAL_SECONDS =
    TallyBadge::BADGE_TRANSITION_DELAY_TIME + TallyBadge::BADGE_TRANSITION_ANIM_TIME;
// Climbing from rank 5 to rank 2 takes 3 * 0.4 = 1.2 s.
constexpr float OUTRANK_PARTICIPANT_ANIM_DURATION = 0.4f; // for each place
constexpr float POINTS_DISAPPEAR_DELAY_ANIM = 1.2f;
constexpr float POINTS_DISAPPEAR_DURATION = 0.3f;
constexpr float PROMOTED_FLOW_DELAY = 0.75f;
constexpr float NEXT_GAME_OPEN_DELAY_ANIM = 0.8f;

DOVLeaguesManager& Leagues()
{
    return *DOVLeaguesManager::instance;
}

// A smaller rank is higher in the table: 5 to 2 is a climb, 2 to 2 and 2 to 5 are not. A promoting
// player never counts as climbing, so the rows take their places without a slide.
bool HasClimbed(const LeaderboardRow& player)
{
    return player.GetRank() < player.GetPreviousRank() && !player.HasPromoted();
}

} // namespace

// Sets off the flight, the count and the landing together; each waits out its own delay. From the
// landing on, each step starts the next when it completes: the climb, the fade, then the promotion
// or the reveal.
void DOVLeaguesHubElements::PlayEndGameAnimation()
{
    StopTweeners();
    // Must follow StopTweeners, which clears it. StartFade does nothing while it is false.
    isFadeDue = true;
    SendTallyBadge();
    auto rows = leaderboard->GetLeaderboardBots();
    rows.emplace_back(leaderboard->GetLeaderboardPlayer());
    // Populate hid the points badges and the bots' arrows, so they are brought out here.
    // LandPointsBadge hides the player's again until the tally badge arrives.
    for (const auto& row : rows) {
        row->UpdateMovementIcon();
        row->UpdatePointsReceivedLabel();
    }
    // With no climb ahead the rows go to their final places now. Otherwise they are left alone, as
    // the climb starts from the old ones.
    if (!HasClimbed(leaderboard->GetLeaderboardPlayer()))
        leaderboard->PositionLeaderboardParticipants();
    HoldNextGame();
    CountPoints();
    LandPointsBadge();
}

void DOVLeaguesHubElements::SendTallyBadge()
{
    const Ref<TallyBadge> badge = Leagues().uiManager->TallyBadge();
    if (!badge)
        return;
    badge->ForcePointsTallyBadgeToTop(); // the hub has come in front of it
    // The target image is looked up when the timer fires, not when it is set.
    const Listener<> fly(*this, [this, badge] {
        badge->SetBadgeToTravelToDestination(leaderboard->GetLeaderboardPlayer().GetPointsBadgeImage());
    });
    std::make_shared<KESCountdownTimer>(TallyBadge::BADGE_TRANSITION_DELAY_TIME, fly)->Start();
}

// Keeps the footer out of view and the buttons off until the reveal. HandleRevealCompleted or a
// cancel gives the buttons back.
void DOVLeaguesHubElements::HoldNextGame()
{
    using namespace EngineAnimationExtensions;
    buttonClose->Object().SetActive(false);
    SetAllButtonsInteractable(false);
    // Making a clip's tweener stops the clip player, so each hold comes after its tweener.
    if (nextGame) {
        nextGame->SetIsWaiting(true);
        nextGame->SetupContentInAnimation(NEXT_GAME_OPEN_DELAY_ANIM,
                                          Bind<&DOVLeaguesHubElements::HandleRevealCompleted>(*this));
        nextGame->AddContentInAnimationOnBegan(Bind<&DOVLeaguesHubElements::HandleRevealBegan>(*this));
        nextGame->PlayOutHoldAnimation();
    }
    if (nextGameAnimationComponent) {
        // Only made here; HandleRevealBegan starts it.
        nextGameAnimationTweener =
            KESEngineAnimationTweener::Create(nextGameAnimationComponent, nextGameInAnimation);
        SampleTime(*nextGameAnimationComponent, nextGameOutHoldAnimation, 0, AfterSample::Play);
        ScrollToPlayer(); // the list has more room now
    }
}

// Adds one hop for each point. From 100 to 103 the hops are delayed by 1.75, 1.95 and 2.15 s and
// show 101, 102 and 103; from 100 to 98 they show 99 and 98. With no change the sequence has no
// hops.
void DOVLeaguesHubElements::CountPoints()
{
    LeaderboardRow& row = leaderboard->GetLeaderboardPlayer();
    const int before = Leagues().GetHumanPlayerParticipantData()->previousPoints;
    const int change = Leagues().GetPlayerCurrentPoints() - before;
    const auto sounds = change > 0 ? LeaguesAudioType::GainPointsSounds : LeaguesAudioType::LosePointsSounds;
    // The label of the received points hops, while the text that counts is the row's total.
    RectTransform& label = row.GetPointsReceivedLabelRect();
    const Vector2 rest = label.AnchoredPosition();
    // Populate has already written the new total, so the old one is put back to count from.
    row.UpdatePlayerPointsNumberLabel(before);

    pointsNumberedLabelTweenerSequence = std::make_shared<KESTweenSequencer>();
    for (int i = 0; i < std::abs(change); ++i) {
        // A hop goes up and back in 2 * 0.1 s, which is also the spacing of the delays, so one
        // ends as the next begins.
        const auto hop = KESAnchoredPositionTweener::Create(
            rest, rest + Vector2(0, POINTS_NUMBER_LABEL_Y_TRAVEL_DISTANCE), label,
            {.duration = POINTS_NUMBER_LABEL_Y_TRAVEL_DURATION,
             .delay =
                 BADGE_ARRIVAL_SECONDS + 2 * POINTS_NUMBER_LABEL_Y_TRAVEL_DURATION * static_cast<float>(i),
             .style = PlayStyle::PingPongOnce});
        const int total = change > 0 ? before + i + 1 : before - i - 1;
        // The total changes as its hop begins. A change with more points than there are sounds
        // goes on silently.
        hop->onTweenBegan += Listener<>(row, [&row, total, sounds, i] {
            row.UpdatePlayerPointsNumberLabel(total);
            Leagues().PlayAudioIndex(sounds, i, DOVLeaguesManager::BeyondLast::Silence);
        });
        pointsNumberedLabelTweenerSequence->AddTweener(hop);
    }
    // Puts the label back at rest wherever a hop has left it.
    pointsNumberedLabelTweenerSequence->onSequenceCleanup +=
        Listener<bool, bool>(label, [&label, rest](bool, bool) { label.SetAnchoredPosition(rest); });
    pointsNumberedLabelTweenerSequence->StartSequence();
}

// Hides the player's badge and arrow until the tally badge lands. The delay equals that of the
// first hop, so the landing and the count begin together, and the climb follows once the landing
// completes.
void DOVLeaguesHubElements::LandPointsBadge()
{
    LeaderboardRow& row = leaderboard->GetLeaderboardPlayer();
    row.SetPointsBadgeActive(false);
    row.SetMovementIconActive(false);
    pointsBadgeAnimationTweener = row.GetPointsBadgeLandTweener(
        {.delay = BADGE_ARRIVAL_SECONDS,
         .onComplete = Bind<&DOVLeaguesHubElements::AnimateParticipantsNewRankPositions>(*this)});
    pointsBadgeAnimationTweener->onTweenBegan += Listener<>(row, [&row] {
        row.SetPointsBadgeActive(true);
        row.UpdateMovementIcon();
    });
    pointsBadgeAnimationTweener->Start();
}

// Slides the player up while each overtaken bot drops one place. It can also be called through the
// controller, so a call during a running climb is ignored.
void DOVLeaguesHubElements::AnimateParticipantsNewRankPositions()
{
    LeaderboardRow& player = leaderboard->GetLeaderboardPlayer();
    if (playerRankPositionTweenerSequence && playerRankPositionTweenerSequence->IsPlaying())
        return;
    // The chain still has to go on to the fade, or the buttons would never come back.
    if (!HasClimbed(player)) {
        leaderboard->PositionLeaderboardParticipants();
        StartFade();
        return;
    }
    const auto heightOf = [this](int rank) {
        return leaderboard->GetLeaderboardPlayerParticipantHeight(rank);
    };
    const float seconds =
        static_cast<float>(player.GetPreviousRank() - player.GetRank()) * OUTRANK_PARTICIPANT_ANIM_DURATION;
    const auto climb = playerRankPositionTweenerSequence = std::make_shared<KESTweenSequencer>();
    climb->AddTweener(player.GetParticipantRankTransitionTweener(
        heightOf(player.GetPreviousRank()), heightOf(player.GetRank()),
        {.duration = seconds, .easing = TweenEasing::IOSEaseInOut}));
    // Draws the player's row over those it passes.
    player.Object().MoveInFrontOfSiblings();

    auto passed = leaderboard->GetLeaderboardBots();
    // For a climb from 5 to 2 this keeps the bots now at 3, 4 and 5. Reversed, the one at 5 comes
    // first, as the player meets it first.
    std::erase_if(passed, [&](const auto& bot) { return !bot->ParticipantOutRanked(player); });
    std::ranges::reverse(passed);
    for (int i = 0; i < std::ssize(passed); ++i) {
        const int rank = passed[i]->GetRank();
        // A bot now at 5 starts from the place of rank 4, where it stood before the player passed.
        // In a 1.2 s climb past three bots the drops are delayed by 0, 0.4 and 0.8 s. The division
        // is reached only when at least one bot was passed.
        const auto drop = passed[i]->GetParticipantRankTransitionTweener(
            leaderboard->GetLeaderboardParticipantHeight(
                rank - 1, DOVLeaguesHubLeaderboardListView::Stands::AbovePlayer),
            heightOf(rank),
            {.duration = OUTRANK_PARTICIPANT_ANIM_DURATION,
             .delay = seconds / static_cast<float>(passed.size()) * static_cast<float>(i)});
        // Unlike the count, a long climb repeats the last sound for the remaining bots.
        drop->onTweenBegan += Listener<>(*this, [i] {
            Leagues().PlayAudioIndex(LeaguesAudioType::PlayerPassSounds, i,
                                     DOVLeaguesManager::BeyondLast::RepeatLast);
        });
        climb->AddTweener(drop);
    }
    climb->onSequenceCompleted += Listener<bool, bool>(*this, [this](bool, bool) { StartFade(); });
    climb->StartSequence();
}

/// Once for each game, though the climb may be replayed. The player's own arrow stays.
void DOVLeaguesHubElements::StartFade()
{
    // The flag stays up until the fade has ended, so the second test keeps a replayed climb from
    // starting another fade over a running one.
    if (!isFadeDue || (pointsDisappearGenericTweener && pointsDisappearGenericTweener->TweenRunning()))
        return;
    // The factor is how far the fade has come: at 0.25 the badges have an alpha of 0.75. The rows
    // get their full alphas back at their next Populate.
    const Listener<float> fade(*this, [this](float factor) {
        for (const auto& bot : leaderboard->GetLeaderboardBots()) {
            bot->SetMovementIconAlpha(1 - factor);
            bot->SetPointsBadgeAlpha(1 - factor);
        }
        leaderboard->GetLeaderboardPlayer().SetPointsBadgeAlpha(1 - factor);
    });
    pointsDisappearGenericTweener = KESGenericTweener::Create(
        fade, {.duration = POINTS_DISAPPEAR_DURATION,
               .delay = POINTS_DISAPPEAR_DELAY_ANIM,
               .onComplete = Bind<&DOVLeaguesHubElements::HandleFadeCompleted>(*this)});
    pointsDisappearGenericTweener->Start();
}

// Clearing the flag keeps a later replay of the climb from fading again.
// CancelAllLeaderboardHubAnimations also calls this, but only with a promotion due, so there it
// sets the timer and never starts the reveal.
void DOVLeaguesHubElements::HandleFadeCompleted()
{
    isFadeDue = false;
    if (Leagues().GetHumanPlayerParticipantData()->ShouldPromote())
        std::make_shared<KESCountdownTimer>(PROMOTED_FLOW_DELAY, Bind<&DOVLeaguesHubElements::Promote>(*this))
            ->Start();
    else
        StartReveal();
}

/// The popup starts the reveal as it closes. After a cancel the buttons work, so by now the player may have
/// been promoted by opening the hub again, or be in the next game.
void DOVLeaguesHubElements::Promote()
{
    // If the promotion is no longer wanted, the cancel ends the footer's wait and returns the
    // buttons. The flag was cleared before the timer was set, so this doesn't set another.
    if (Leagues().GetHumanPlayerParticipantData()->ShouldPromote() && !Leagues().IsLeaguesGameActive())
        Leagues().UpdateLeaguesPromotionDataAndDisplayPopup();
    else
        CancelAllLeaderboardHubAnimations();
}

// With no footer there is nothing to reveal, so it goes straight to the last step, which returns
// the buttons.
void DOVLeaguesHubElements::StartReveal()
{
    if (nextGame)
        nextGame->StartContentInAnimation();
    else
        HandleRevealCompleted();
}

void DOVLeaguesHubElements::HandleRevealBegan()
{
    // Needs no null test, since the footer itself calls this.
    nextGame->SetIsWaiting(false);
    // The hold from HoldNextGame is still on the clip player, so it is stopped before the clip
    // that makes room. Once that clip has completed, a further reveal doesn't replay it.
    if (nextGameAnimationTweener && !nextGameAnimationTweener->TweenCompleted()) {
        nextGameAnimationComponent->Stop();
        nextGameAnimationTweener->Start();
    }
    Leagues().PlayAudio(LeaguesAudioType::OpponentsReadySound);
}

void DOVLeaguesHubElements::HandleRevealCompleted()
{
    // The opened footer may now lie over the player's row.
    if (leaderboard->IsPlayerCoveredByFooterPopUp()) {
        scrollAboveFooter = leaderboard->ScrollLeaderboardToTopOfFooter();
        scrollAboveFooter->Start();
    }
    GiveButtonsBack();
    Leagues().ShowLeaguesInfoPopupIfNeeded();
}

// Cancelling.

void DOVLeaguesHubElements::CancelAllLeaderboardHubAnimations()
{
    // Read first, because StopTweeners clears it.
    const bool wasFadeDue = isFadeDue;
    StopTweeners();
    // If the fade had not ended, no promotion timer exists yet and one is set here. If it had, the
    // timer is already running and StopTweeners leaves it alone, so the popup isn't asked for
    // twice.
    if (wasFadeDue && Leagues().GetHumanPlayerParticipantData()->ShouldPromote())
        HandleFadeCompleted();
    GiveButtonsBack();
    if (nextGame)
        nextGame->SetIsWaiting(false);
}

void DOVLeaguesHubElements::StopTweeners()
{
    // From here StartFade does nothing until PlayEndGameAnimation raises the flag again.
    isFadeDue = false;
    for (const auto& sequence : {pointsNumberedLabelTweenerSequence, playerRankPositionTweenerSequence})
        if (sequence)
            sequence->CancelSequence();
    for (const Tweener& tweener : {pointsDisappearGenericTweener, scrollAboveFooter})
        if (tweener)
            tweener->EndTween();
    // Stopped before the jump below, so that the hold doesn't go on over the clip's end.
    if (nextGameAnimationComponent)
        nextGameAnimationComponent->Stop();
    // These jump to their end, so that a cancel leaves the points badge landed and the room for
    // the footer made.
    for (const Tweener& tweener : {pointsBadgeAnimationTweener, nextGameAnimationTweener})
        if (tweener)
            tweener->EndTween(TweenedValue::JumpsToItsEnd);
    if (nextGame)
        nextGame->CancelContentInAnimation();
}

} // namespace vorpex
