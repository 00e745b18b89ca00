// Makes, opens and closes the league screens.
#pragma once

#include "framework/leagues/views/HubRefresh.h"
#include "platform/base/Referable.h"

#include <string>

namespace vorpex
{

class DOVFTUEHelpController;
class DOVLeaguesHubController;
class DOVLeaguesPointsTallyBadge;
class DOVLeaguesPromotionController;
class Template;
struct KESLayout;

enum class HubOpening { FromMenu, AfterGame };

/// Belongs to the leagues manager. Calls for a screen without a template do nothing.
class DOVLeaguesUIManager : public Referable
{
public:
    /// Makes the hub and the tally badge, which then stay. Safe to run twice.
    void InitUI();
    const Ref<DOVLeaguesHubController>& Hub() const { return leaguesHubController; }
    /// A game's results screen starts it over its own points badge.
    const Ref<DOVLeaguesPointsTallyBadge>& TallyBadge() const { return leaguesPointsTallyBadge; }

    /// From a menu, it also brings the first-time help and a promotion that is still owed.
    void ShowLeaguesHubUI(HubOpening opening = HubOpening::FromMenu);
    void RefreshHubUI(HubRefresh refresh);
    /// Does nothing while it is open.
    void ShowLeaguesInfoPopup();
    void ShowLeaguesPromotedPopup();
    void DismissLeaguesPromotedPopup();
    std::shared_ptr<Template> GetLeaguesHubNextGameFooter(const KESLayout& layout) const;
    /// Call it after the player has changed name.
    void UpdateLeaguesAvatarUINickname(const std::string& nickname);

    // The hub's animation after a game: all of it, the climb, and the reveal of the next opponents.
    void SetupLeaguesHubUIAnimation();
    void HubNewRankAnimation();
    void TriggerHubControllerNextGameAnimation();

private:
    void HandleLayoutChanged(const KESLayout&);

    Ref<DOVLeaguesPromotionController> leaguesPromotedController;
    Ref<DOVFTUEHelpController> leaguesInfoPopup;
    Ref<DOVLeaguesHubController> leaguesHubController;
    Ref<DOVLeaguesPointsTallyBadge> leaguesPointsTallyBadge;
};

} // namespace vorpex
