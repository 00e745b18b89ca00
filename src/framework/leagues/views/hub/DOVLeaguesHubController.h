#pragma once

#include "core/ui/KESPopup.h"
#include "framework/leagues/views/hub/DOVLeaguesHubElements.h"

namespace vorpex
{

/// The leagues' screen: the tier, its table and the next game. Made once, then shown and hidden. The back key
/// doesn't close it.
class DOVLeaguesHubController : public KESPopup<DOVLeaguesHubElements>
{
public:
    void RefreshHub(HubRefresh refresh) { ForEachLayout(&Elements::Refresh, refresh); }
    void UpdatePlayersNicknameInHubs(const std::string& nickname);

    /// Plays what the last game did; DOVLeaguesHubElementsEndGame.cpp has the steps.
    void HandleEndGameLeaguesHubAnimation() { DisplayedLayout().PlayEndGameAnimation(); }
    void TriggerAnimateParticipantsNewRankPositions()
    {
        DisplayedLayout().AnimateParticipantsNewRankPositions();
    }
    void SetupCurrentLayoutNextGameAnimation() { DisplayedLayout().StartReveal(); }

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    /// Ends the animation, and shows its outcome.
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool onlyDimTablet() override { return _onlyDimTablet; }
    bool clickingDimmerDismissesView() override { return _clickingDimmerDismissesView; }
    void Describe(FieldVisitor& fields) override;

private:
    void HandleCloseButtonClicked() { Dismiss(); }

    bool _onlyDimTablet = false;
    bool _clickingDimmerDismissesView = false;
};

} // namespace vorpex
