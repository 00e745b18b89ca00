#pragma once

#include "core/tween/Forward.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVLeaguesHubAvatarView;
class DOVLeaguesParticipantData;
struct DOVLeaguesTierDefinition;

/// One row of the hub's table. Anchored to the bottom of the list, by its own lower edge.
class DOVLeaguesHubLeaderboardLineItemView : public Component
{
public:
    static constexpr float MOVEMENT_ICON_BASE_ALPHA = 0.6f;

    /// Without the points of the last game. Of all rows only the player's shows its arrow.
    void Populate(const DOVLeaguesTierDefinition& tier,
                  std::shared_ptr<const DOVLeaguesParticipantData> participant);
    // As they were at Populate.
    int GetRank() const { return tierRank; }
    int GetPreviousRank() const { return previousTierRank; }
    bool HasPromoted() const;
    /// Whether the challenger has just passed this row.
    bool ParticipantOutRanked(const DOVLeaguesHubLeaderboardLineItemView& challenger) const;

    // What the last game did.
    void UpdateMovementIcon();
    /// A bot that didn't play shows no badge.
    void UpdatePointsReceivedLabel();
    void SetPointsBadgeActive(bool isActive);
    void SetMovementIconActive(bool isActive);
    void SetMovementIconAlpha(float factor);
    /// Also fades the badge's label.
    void SetPointsBadgeAlpha(float factor);
    void ResetAlphas();

    void UpdatePlayerPointsNumberLabel(int currentPoints);
    void SetNickname(const std::string& nickname);
    void SetAllButtonsInteractable(bool isInteractable);

    void SetItemViewPosition(float y);
    float GetHeight() const;
    /// The tweener isn't started yet.
    std::shared_ptr<KESTweenerBase> GetParticipantRankTransitionTweener(float yFrom, float yTo,
                                                                        const TweenSettings& settings);
    /// The badge's landing, not started.
    std::shared_ptr<KESTweenerBase> GetPointsBadgeLandTweener(const TweenSettings& settings) const;
    RectTransform& GetPointsReceivedLabelRect() const;
    const Image* GetPointsBadgeImage() const;

    void Describe(FieldVisitor& fields) override;

private:
    void ShowMovement(int placesGained);

    Ref<TextLabel> rankNumberLabel;
    Ref<DOVLeaguesHubAvatarView> avatarView;
    Ref<TextLabel> avatarName;
    Ref<Button> editButton;
    Ref<SceneObject> editContainer;
    Ref<Image> pointsReceivedBadgeImage;
    Ref<TextLabel> pointsReceivedLabel;
    Ref<Image> movementIcon;
    std::shared_ptr<Sprite> movementUpSprite;
    std::shared_ptr<Sprite> movementDownSprite;
    Ref<TextLabel> pointsNumberLabel;
    Ref<ClipPlayer> pointsBadgeAnimationComponent;
    std::shared_ptr<Clip> pointsBadgeLandAnimation;

    std::shared_ptr<const DOVLeaguesParticipantData> currentParticipant;
    int tierRank = 0;
    int previousTierRank = 0;
};

} // namespace vorpex
