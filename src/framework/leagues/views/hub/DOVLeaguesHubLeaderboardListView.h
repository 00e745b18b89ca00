#pragma once

#include "framework/leagues/views/hub/DOVLeaguesHubLeaderboardLineItemView.h"

namespace vorpex
{

/// The hub's table. It places its rows itself, so that the player's can climb past the others.
class DOVLeaguesHubLeaderboardListView : public Component
{
public:
    using Row = DOVLeaguesHubLeaderboardLineItemView;
    static constexpr int PLAYER_INDEX_AUTO_SCROLL_CUTOFF = 5;

    /// Fills the rows and puts them in their final places. Missing rows are copied from the first.
    void Populate();
    Row& GetLeaderboardPlayer() const { return *player; }
    /// The bots' rows that are in use, the best first.
    std::vector<Ref<Row>> GetLeaderboardBots() const;

    void PositionLeaderboardParticipants();
    /// The player's row at its previous rank, and those that it passed one higher.
    void PositionLeaderboardParticipantsBeforeAnimation();
    // Of a row's lower edge, from the bottom of the list. The player's row may be taller than the others.
    float GetLeaderboardPlayerParticipantHeight(int rank) const;
    enum class Stands { BelowPlayer, AbovePlayer };
    float GetLeaderboardParticipantHeight(int botRank, Stands stands) const;

    void ScrollToPlayer(bool forceScrollBottom = false);
    /// Whether the footer hides the player's row when it rises.
    bool IsPlayerCoveredByFooterPopUp() const;
    /// The tweener isn't started yet.
    std::shared_ptr<KESTweenerBase> ScrollLeaderboardToTopOfFooter();

    void SetAllButtonsInteractable(bool isInteractable) { player->SetAllButtonsInteractable(isInteractable); }
    void Describe(FieldVisitor& fields) override;

private:
    Row& BotRow(std::size_t index);

    float spaceBetweenListItemParticipants = 30;
    std::vector<Ref<Row>> bots;
    Ref<Row> player;
    Ref<ScrollView> scrollRect;
};

} // namespace vorpex
