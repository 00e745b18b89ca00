// The sample's results screen for a league game, under the framework's header.
#pragma once

#include "core/ui/KESPopup.h"
#include "framework/leagues/views/DOVLeaguesResultsHeaderView.h"
#include "framework/leagues/views/hub/DOVLeaguesHubAvatarView.h"

namespace vorpex
{

/// Taken before the line-up changes for the next game. In both lists the player comes first.
struct SampleLeagueOutcome {
    std::string headline;
    int points = 0;
    std::vector<std::shared_ptr<Sprite>> avatars;
    std::vector<int> scores;
};

class SampleLeagueResultsElements : public KESMultiLayoutElementBase
{
public:
    Ref<Image> pointsBadge;
    Ref<Button> next;

    void Show(const SampleLeagueOutcome& outcome);
    void Describe(FieldVisitor& fields) override;

private:
    void TurnPage(bool toLeft);

    Ref<DOVLeaguesResultsHeaderView> header;
    Ref<SceneObject> scoresPage;
    Ref<SceneObject> progressPage;
    std::vector<Ref<DOVLeaguesHubAvatarView>> avatars;
    std::vector<Ref<TextLabel>> scores;
    Ref<Image> progressFill;
    Ref<TextLabel> progressNumber;
    Ref<TextLabel> goal;
    Ref<TextLabel> points;
};

/// Hands its points badge over to the hub as it leaves.
class SampleLeagueResults : public KESPopup<SampleLeagueResultsElements>
{
public:
    void Show(const SampleLeagueOutcome& outcome, Listener<> argOnLeft);
    bool HandleBackButtonPressed() override;

private:
    void Leave();

    int points = 0;
    Listener<> onLeft;
};

} // namespace vorpex
