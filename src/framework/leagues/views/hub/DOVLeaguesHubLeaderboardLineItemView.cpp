/*
 * Shows one participant's row in the table. Populate comes first: it stores the participant,
 * copies both ranks and sets the resting look, and the other methods read what it stored. After a
 * game the hub brings out the arrow and the received points, moves the row and fades them again.
 * The tweeners made here are handed over unstarted; the caller starts, keeps and ends them.
 */
#include "framework/leagues/views/hub/DOVLeaguesHubLeaderboardLineItemView.h"

#include "core/localization/GroupedNumber.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/TransformTweeners.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/DOVLeaguesPointsTallyBadge.h"
#include "framework/leagues/views/hub/DOVLeaguesHubAvatarView.h"
#include "platform/draw/Texture.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesHubLeaderboardLineItemView);

void DOVLeaguesHubLeaderboardLineItemView::Populate(
    const DOVLeaguesTierDefinition& tier, std::shared_ptr<const DOVLeaguesParticipantData> participant)
{
    DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    currentParticipant = std::move(participant);
    // Copied, so the row keeps these ranks until the next Populate, while promotion and received
    // points are read from the participant when needed.
    tierRank = currentParticipant->currentRankInTier;
    previousTierRank = currentParticipant->previousRankInTier;
    const bool isHuman = currentParticipant->isHumanPlayer;

    SetPointsBadgeActive(false);
    // An earlier fade may have left the arrow and badge transparent.
    ResetAlphas();
    // A bot gets 0, which hides its arrow until UpdateMovementIcon. The human player going from 5
    // to 2 gets 3, an up arrow; from 2 to 5 gives -3, a down arrow.
    ShowMovement(isHuman ? previousTierRank - tierRank : 0);
    avatarView->SetAvatarSprite(isHuman ? leagues.GetUsersCurrAvatar() : currentParticipant->avatar);
    UpdatePlayerPointsNumberLabel(currentParticipant->currentPoints);
    SetNickname(currentParticipant->name);
    rankNumberLabel->SetText(Format("{0}.", tierRank));
    pointsReceivedBadgeImage->SetSprite(tier.GetPointsBadgeSprite());
    if (editContainer)
        editContainer->SetActive(isHuman);
    if (editButton)
        editButton->onClick.Set(Bind<&DOVLeaguesManager::ShowAvatarSelectorView>(leagues));
}

bool DOVLeaguesHubLeaderboardLineItemView::HasPromoted() const
{
    return currentParticipant->isPromoting;
}

// True when this row's current rank lies within the challenger's climb, both ends included. For a
// climb from 5 to 2 that is 2 to 5, where 2 is the challenger's own new rank. A challenger that
// fell outranks nobody, as no rank is both at most 2 and at least 5.
bool DOVLeaguesHubLeaderboardLineItemView::ParticipantOutRanked(
    const DOVLeaguesHubLeaderboardLineItemView& challenger) const
{
    return challenger.previousTierRank >= tierRank && tierRank >= challenger.tierRank;
}

// What the last game did.

void DOVLeaguesHubLeaderboardLineItemView::ShowMovement(int placesGained)
{
    SetMovementIconActive(placesGained != 0);
    movementIcon->SetSprite(placesGained < 0 ? movementDownSprite : movementUpSprite);
}

void DOVLeaguesHubLeaderboardLineItemView::UpdateMovementIcon()
{
    // A promoting participant gets the up arrow whatever its two ranks say.
    ShowMovement(HasPromoted() ? 1 : previousTierRank - tierRank);
}

void DOVLeaguesHubLeaderboardLineItemView::UpdatePointsReceivedLabel()
{
    // A bot that received nothing keeps its badge hidden, while the human player's is shown even
    // for 0.
    if (currentParticipant->pointsReceivedInLastGame == 0 && !currentParticipant->isHumanPlayer)
        return;
    SetPointsBadgeActive(true);
    pointsReceivedLabel->SetText(SignedPointsText(currentParticipant->pointsReceivedInLastGame));
}

void DOVLeaguesHubLeaderboardLineItemView::SetPointsBadgeActive(bool isActive)
{
    pointsReceivedBadgeImage->Object().SetActive(isActive);
}

void DOVLeaguesHubLeaderboardLineItemView::SetMovementIconActive(bool isActive)
{
    movementIcon->Object().SetActive(isActive);
}

void DOVLeaguesHubLeaderboardLineItemView::SetMovementIconAlpha(float factor)
{
    // Scales the icon's base alpha, so a factor of 1 restores its normal look rather than making
    // it opaque.
    movementIcon->color.a = factor * MOVEMENT_ICON_BASE_ALPHA;
}

void DOVLeaguesHubLeaderboardLineItemView::SetPointsBadgeAlpha(float factor)
{
    // Image and label are set together, so that the number fades with its badge.
    pointsReceivedBadgeImage->color.a = factor;
    pointsReceivedLabel->color.a = factor;
}

void DOVLeaguesHubLeaderboardLineItemView::ResetAlphas()
{
    SetMovementIconAlpha(1);
    SetPointsBadgeAlpha(1);
}

// Texts and the button.

void DOVLeaguesHubLeaderboardLineItemView::UpdatePlayerPointsNumberLabel(int currentPoints)
{
    // Takes the number from the caller, not from the participant, so that the count can show the
    // totals in between.
    pointsNumberLabel->SetText(GroupedNumber(currentPoints));
}

void DOVLeaguesHubLeaderboardLineItemView::SetNickname(const std::string& nickname)
{
    // Changes only the text; the next Populate writes the participant's own name again.
    avatarName->SetText(nickname);
}

void DOVLeaguesHubLeaderboardLineItemView::SetAllButtonsInteractable(bool isInteractable)
{
    // The button is optional, so rows without one are passed over.
    if (editButton)
        editButton->SetInteractable(isInteractable);
}

// Place and movement.

void DOVLeaguesHubLeaderboardLineItemView::SetItemViewPosition(float y)
{
    RectTransformExtensions::SetAnchoredPositionY(GetRectTransform(), y);
}

float DOVLeaguesHubLeaderboardLineItemView::GetHeight() const
{
    return GetRectTransform().Size().y;
}

std::shared_ptr<KESTweenerBase>
DOVLeaguesHubLeaderboardLineItemView::GetParticipantRankTransitionTweener(float yFrom, float yTo,
                                                                          const TweenSettings& settings)
{
    // Both ends share the current x, so the row moves only up or down.
    const float x = GetRectTransform().AnchoredPosition().x;
    return KESAnchoredPositionTweener::Create({x, yFrom}, {x, yTo}, GetRectTransform(), settings);
}

std::shared_ptr<KESTweenerBase>
DOVLeaguesHubLeaderboardLineItemView::GetPointsBadgeLandTweener(const TweenSettings& settings) const
{
    return KESEngineAnimationTweener::Create(pointsBadgeAnimationComponent, pointsBadgeLandAnimation,
                                             settings);
}

RectTransform& DOVLeaguesHubLeaderboardLineItemView::GetPointsReceivedLabelRect() const
{
    return pointsReceivedLabel->GetRectTransform();
}

const Image* DOVLeaguesHubLeaderboardLineItemView::GetPointsBadgeImage() const
{
    return pointsReceivedBadgeImage.Get();
}

void DOVLeaguesHubLeaderboardLineItemView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, rankNumberLabel, avatarView, avatarName, pointsReceivedBadgeImage,
                           pointsReceivedLabel, movementIcon, movementUpSprite, movementDownSprite,
                           pointsNumberLabel);
    VORPEX_REQUIRED_FIELDS(fields, pointsBadgeAnimationComponent, pointsBadgeLandAnimation);
    VORPEX_FIELDS(fields, editButton, editContainer);
}

} // namespace vorpex
