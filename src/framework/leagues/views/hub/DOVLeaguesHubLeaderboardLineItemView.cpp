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
    const DOVLeaguesTierDefinition& argTier, std::shared_ptr<const DOVLeaguesParticipantData> argParticipant)
{
    DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    currentParticipant = std::move(argParticipant);
    tierRank = currentParticipant->currentRankInTier;
    previousTierRank = currentParticipant->previousRankInTier;
    const bool isHuman = currentParticipant->isHumanPlayer;

    SetPointsBadgeActive(false);
    ResetAlphas();
    ShowMovement(isHuman ? previousTierRank - tierRank : 0);
    avatarView->SetAvatarSprite(isHuman ? leagues.GetUsersCurrAvatar() : currentParticipant->avatar);
    UpdatePlayerPointsNumberLabel(currentParticipant->currentPoints);
    SetNickname(currentParticipant->name);
    rankNumberLabel->SetText(Format("{0}.", tierRank));
    pointsReceivedBadgeImage->SetSprite(argTier.GetPointsBadgeSprite());
    if (editContainer)
        editContainer->SetActive(isHuman);
    if (editButton)
        editButton->onClick.Set(Bind<&DOVLeaguesManager::ShowAvatarSelectorView>(leagues));
}

bool DOVLeaguesHubLeaderboardLineItemView::HasPromoted() const
{
    return currentParticipant->isPromoting;
}

bool DOVLeaguesHubLeaderboardLineItemView::ParticipantOutRanked(
    const DOVLeaguesHubLeaderboardLineItemView& argChallenger) const
{
    return argChallenger.previousTierRank >= tierRank && tierRank >= argChallenger.tierRank;
}

// What the last game did.

void DOVLeaguesHubLeaderboardLineItemView::ShowMovement(int argPlacesGained)
{
    SetMovementIconActive(argPlacesGained != 0);
    movementIcon->SetSprite(argPlacesGained < 0 ? movementDownSprite : movementUpSprite);
}

void DOVLeaguesHubLeaderboardLineItemView::UpdateMovementIcon()
{
    ShowMovement(HasPromoted() ? 1 : previousTierRank - tierRank);
}

void DOVLeaguesHubLeaderboardLineItemView::UpdatePointsReceivedLabel()
{
    if (currentParticipant->pointsReceivedInLastGame == 0 && !currentParticipant->isHumanPlayer)
        return;
    SetPointsBadgeActive(true);
    pointsReceivedLabel->SetText(SignedPointsText(currentParticipant->pointsReceivedInLastGame));
}

void DOVLeaguesHubLeaderboardLineItemView::SetPointsBadgeActive(bool argIsActive)
{
    pointsReceivedBadgeImage->Object().SetActive(argIsActive);
}

void DOVLeaguesHubLeaderboardLineItemView::SetMovementIconActive(bool argIsActive)
{
    movementIcon->Object().SetActive(argIsActive);
}

void DOVLeaguesHubLeaderboardLineItemView::SetMovementIconAlpha(float argFactor)
{
    movementIcon->color.a = argFactor * MOVEMENT_ICON_BASE_ALPHA;
}

void DOVLeaguesHubLeaderboardLineItemView::SetPointsBadgeAlpha(float argFactor)
{
    pointsReceivedBadgeImage->color.a = argFactor;
    pointsReceivedLabel->color.a = argFactor;
}

void DOVLeaguesHubLeaderboardLineItemView::ResetAlphas()
{
    SetMovementIconAlpha(1);
    SetPointsBadgeAlpha(1);
}

// Texts and the button.

void DOVLeaguesHubLeaderboardLineItemView::UpdatePlayerPointsNumberLabel(int argCurrentPoints)
{
    pointsNumberLabel->SetText(GroupedNumber(argCurrentPoints));
}

void DOVLeaguesHubLeaderboardLineItemView::SetNickname(const std::string& argNickname)
{
    avatarName->SetText(argNickname);
}

void DOVLeaguesHubLeaderboardLineItemView::SetAllButtonsInteractable(bool argIsInteractable)
{
    if (editButton)
        editButton->SetInteractable(argIsInteractable);
}

// Place and movement.

void DOVLeaguesHubLeaderboardLineItemView::SetItemViewPosition(float argY)
{
    RectTransformExtensions::SetAnchoredPositionY(GetRectTransform(), argY);
}

float DOVLeaguesHubLeaderboardLineItemView::GetHeight() const
{
    return GetRectTransform().Size().y;
}

std::shared_ptr<KESTweenerBase>
DOVLeaguesHubLeaderboardLineItemView::GetParticipantRankTransitionTweener(float argYFrom, float argYTo,
                                                                          const TweenSettings& argSettings)
{
    const float x = GetRectTransform().AnchoredPosition().x;
    return KESAnchoredPositionTweener::Create({x, argYFrom}, {x, argYTo}, GetRectTransform(), argSettings);
}

std::shared_ptr<KESTweenerBase>
DOVLeaguesHubLeaderboardLineItemView::GetPointsBadgeLandTweener(const TweenSettings& argSettings) const
{
    return KESEngineAnimationTweener::Create(pointsBadgeAnimationComponent, pointsBadgeLandAnimation,
                                             argSettings);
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
