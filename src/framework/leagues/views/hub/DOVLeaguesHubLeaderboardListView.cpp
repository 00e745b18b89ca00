/*
 * Gives the tier's participants their rows and works out where each row stands, measured up from
 * the bottom of the list. Populate comes first: placing, scrolling and the footer check read the
 * ranks that the rows took there. For a climb, PositionLeaderboardParticipantsBeforeAnimation sets
 * the rows back to where they stood, and the height functions give the places to move between.
 */
#include "framework/leagues/views/hub/DOVLeaguesHubLeaderboardListView.h"

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/scene/extensions/ScrollRectExtensions.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "platform/ui/controls/ScrollView.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesHubLeaderboardListView);

namespace
{

constexpr int RANKS_BEHIND_FOOTER = 4;
constexpr float SCROLL_ABOVE_FOOTER_SECONDS = 1;

int TierSize()
{
    return DOVLeaguesManager::instance->NUM_PARTICIPANTS_IN_LEAGUE_TIER();
}

} // namespace

void DOVLeaguesHubLeaderboardListView::Populate()
{
    const DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    std::size_t numBots = 0;
    for (const auto& participant : leagues.GetSortedParticipantsInTier()) {
        Row& row = participant->isHumanPlayer ? *player : BotRow(numBots++);
        row.Populate(leagues.GetCurrentLeagueTier(), participant);
        row.Object().SetSiblingIndex(participant->currentRankInTier - 1);
    }
    // Spare rows are switched off rather than destroyed, and GetLeaderboardBots goes by that
    // switch.
    for (std::size_t i = 0; i < bots.size(); ++i)
        bots[i]->Object().SetActive(i < numBots);
    // Rank 0 is the place just above the best row, so its lower edge is the height that the whole
    // list needs, with a space at both ends.
    RectTransformExtensions::SetSizeDeltaY(*scrollRect->content,
                                           GetLeaderboardParticipantHeight(0, Stands::AbovePlayer));
    PositionLeaderboardParticipants();
}

DOVLeaguesHubLeaderboardListView::Row& DOVLeaguesHubLeaderboardListView::BotRow(std::size_t index)
{
    // Indices come in order from 0, so one is at most just past the end. The first row must exist,
    // as copies and heights are taken from it.
    if (index == bots.size())
        bots.emplace_back(bots.front()->Object().Clone().GetComponent<Row>());
    return *bots[index];
}

std::vector<Ref<DOVLeaguesHubLeaderboardListView::Row>>
DOVLeaguesHubLeaderboardListView::GetLeaderboardBots() const
{
    std::vector<Ref<Row>> used = bots;
    std::erase_if(used, [](const Ref<Row>& row) { return !row->Object().IsSwitchedOn(); });
    return used;
}

// Places.

float DOVLeaguesHubLeaderboardListView::GetLeaderboardPlayerParticipantHeight(int rank) const
{
    // With bot rows 100 high, 30 between them and a tier of 15, rank 15 stands at 30, rank 14 at
    // 160 and rank 1 at 1850.
    const float space = spaceBetweenListItemParticipants;
    return space + static_cast<float>(TierSize() - rank) * (bots.front()->GetHeight() + space);
}

float DOVLeaguesHubLeaderboardListView::GetLeaderboardParticipantHeight(int botRank, Stands stands) const
{
    // Rows are placed by their lower edges, so a taller player's row pushes up just those above
    // it: 140 against 100 lifts them by 40.
    const float lift = stands == Stands::AbovePlayer ? player->GetHeight() - bots.front()->GetHeight() : 0;
    return GetLeaderboardPlayerParticipantHeight(botRank) + lift;
}

void DOVLeaguesHubLeaderboardListView::PositionLeaderboardParticipants()
{
    for (const Ref<Row>& bot : GetLeaderboardBots())
        bot->SetItemViewPosition(GetLeaderboardParticipantHeight(
            bot->GetRank(), bot->GetRank() < player->GetRank() ? Stands::AbovePlayer : Stands::BelowPlayer));
    player->SetItemViewPosition(GetLeaderboardPlayerParticipantHeight(player->GetRank()));
}

void DOVLeaguesHubLeaderboardListView::PositionLeaderboardParticipantsBeforeAnimation()
{
    // Starts from the final places and corrects those that differ. If the player rose from 6 to 4,
    // the bots now at 5 and 6 go back to places 4 and 5, above the player's row at 6.
    PositionLeaderboardParticipants();
    for (const Ref<Row>& bot : GetLeaderboardBots())
        if (bot->ParticipantOutRanked(*player))
            bot->SetItemViewPosition(
                GetLeaderboardParticipantHeight(bot->GetRank() - 1, Stands::AbovePlayer));
    player->SetItemViewPosition(GetLeaderboardPlayerParticipantHeight(player->GetPreviousRank()));
}

// Scrolling.

void DOVLeaguesHubLeaderboardListView::ScrollToPlayer(bool forceScrollBottom)
{
    const int rank = player->GetRank();
    scrollRect->StopMovement();
    // In a tier of 15, ranks 11 to 15 go to the bottom, 1 to 5 to the top and 6 to 10 to the
    // centre. A player who was last gets the bottom whatever the new rank.
    if (forceScrollBottom || rank > TierSize() - PLAYER_INDEX_AUTO_SCROLL_CUTOFF ||
        player->GetPreviousRank() == TierSize()) {
        ScrollRectExtensions::ResetToBottom(*scrollRect);
    } else if (rank <= PLAYER_INDEX_AUTO_SCROLL_CUTOFF) {
        ScrollRectExtensions::ResetToTop(*scrollRect);
    } else {
        const RectTransform& row = player->GetRectTransform();
        ScrollRectExtensions::AutoPositionToItem(*scrollRect, row, {0, row.Size().y * row.WorldScale().y / 2},
                                                 ScrollRectExtensions::Place::Centered);
    }
}

bool DOVLeaguesHubLeaderboardListView::IsPlayerCoveredByFooterPopUp() const
{
    const KESLayout& layout = KESUIManager::currentLayout;
    const bool isFooterAtSide = layout.orientation == KESLayout::LayoutOrientations::Landscape &&
                                layout.device != KESLayout::LayoutDevices::Tablet;
    return !isFooterAtSide && player->GetRank() > TierSize() - RANKS_BEHIND_FOOTER;
}

std::shared_ptr<KESTweenerBase> DOVLeaguesHubLeaderboardListView::ScrollLeaderboardToTopOfFooter()
{
    // Each step goes on from the position that the last one left, not from a fixed start: from
    // 0.4, a factor of 0.5 gives 0.2, and 0.75 after it gives 0.05. Factor 1 lands on 0, the
    // bottom.
    const Listener<float> approachBottom(*this, [this](float factor) {
        constexpr auto VERTICAL = RectTransform::Axis::Vertical;
        scrollRect->SetNormalizedPosition(VERTICAL,
                                          Lerp(scrollRect->NormalizedPosition(VERTICAL), 0.0f, factor));
    });
    return KESGenericTweener::Create(approachBottom, {.duration = SCROLL_ABOVE_FOOTER_SECONDS});
}

void DOVLeaguesHubLeaderboardListView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, spaceBetweenListItemParticipants);
    VORPEX_REQUIRED_FIELDS(fields, bots, player, scrollRect);
}

} // namespace vorpex
