/*
 * Fills and runs the popup that celebrates a new tier. An element holds the labels, badge, button
 * and confetti of one layout; the controller fills the elements, listens to their buttons and sets
 * off the confetti. Closing hands control back to the hub in two stages: it is refreshed while the
 * popup is about to go, and animates the new ranks once the popup is gone.
 */
#include "framework/leagues/views/DOVLeaguesPromotionController.h"

#include "core/localization/LocKeys.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/data/DOVLeaguesAudioHooks.h"
#include "framework/leagues/views/DOVLeaguesBadge.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesPromotionElement);
VORPEX_COMPONENT(DOVLeaguesPromotionController);

namespace
{

constexpr int PROMOTION_CONFETTI_COUNT = 125;

} // namespace

// Reads the tier from the manager at this moment, so the manager must already have moved the
// player to the new one.
void DOVLeaguesPromotionElement::Init()
{
    const DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    SetHeaderLabel(LocStringExtentions::Get(LocKey::DOV_CONGRATULATIONS));
    leaguesBadge->SetUpLeagueBadgeIcon(leagues);
    SetNewTierLabel(LocStringExtentions::Get(leagues.leaguesConfiguration->reachedNewTierText));
    SetLeagueInfoLabel(leagues.GetCurrentLeagueTierName());
    SetNextButtonLabel(LocStringExtentions::Get(LocKey::DOV_AWESOME));
}

void DOVLeaguesPromotionElement::SetHeaderLabel(const std::string& text)
{
    headerLabel->SetText(text);
}

void DOVLeaguesPromotionElement::SetNewTierLabel(const std::string& text)
{
    newTierLabel->SetText(text);
}

void DOVLeaguesPromotionElement::SetLeagueInfoLabel(const std::string& text)
{
    leagueInfoLabel->SetText(text);
}

void DOVLeaguesPromotionElement::SetNextButtonLabel(const std::string& text)
{
    nextButton->label->SetText(text);
}

// Adds to the button's listeners and doesn't replace them. The controller calls it for the layouts
// each time the view is about to be shown.
void DOVLeaguesPromotionElement::SetNextButtonCallback(const Listener<>& action)
{
    nextButton->onClick += action;
}

void DOVLeaguesPromotionElement::EmitCelebrationConfettiParticles()
{
    confettiParticles->Emit(PROMOTION_CONFETTI_COUNT);
}

void DOVLeaguesPromotionElement::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, headerLabel, leaguesBadge, newTierLabel, leagueInfoLabel,
                           confettiParticles, nextButton);
}

void DOVLeaguesPromotionController::ViewWillBeShown()
{
    // Layouts that aren't displayed are filled too, so a change of layout finds its texts, badge
    // and button ready.
    ForEachLayout(&Elements::Init);
    ForEachLayout(&Elements::SetNextButtonCallback,
                  Bind<&DOVLeaguesPromotionController::HandleNextButtonClicked>(*this));
    // The burst happens once, so it comes from the displayed layout alone.
    DisplayedLayout().EmitCelebrationConfettiParticles();
}

void DOVLeaguesPromotionController::HandleNextButtonClicked()
{
    // A click that Dismiss turns down is neither logged nor heard.
    if (!Dismiss())
        return;
    DOVLeaguesManager::instance->LogDismissLeaguesPromotedPopup();
    DOVLeaguesManager::instance->PlayAudio(LeaguesAudioType::NewTierClosePopupSound);
}

bool DOVLeaguesPromotionController::HandleBackButtonPressed()
{
    // Reports the press as handled whatever Dismiss answers, so that it goes no further. The log
    // entry and the closing sound belong to the next button.
    Dismiss();
    return true;
}

void DOVLeaguesPromotionController::ViewWillBeDismissed()
{
    DOVLeaguesUIManager& screens = *DOVLeaguesManager::instance->uiManager;
    // The hub gets the new tier's contents before its next game animation is set up on them.
    screens.RefreshHubUI({.shouldScrollToPlayer = true});
    screens.TriggerHubControllerNextGameAnimation();
    // There may be no standard UI or no toolbar, and then there is no button to enable.
    if (const auto ui = DOVStandardUIManager::dovInstance(); ui && ui->Toolbar())
        ui->Toolbar()->SetButtonInteractable(DOVToolbarButtonSlot::FarLeft, true);
}

void DOVLeaguesPromotionController::ViewWasDismissed()
{
    // Waits until the popup no longer covers the hub, so the player sees the ranks move.
    DOVLeaguesManager::instance->uiManager->HubNewRankAnimation();
    KESPopup::ViewWasDismissed();
}

} // namespace vorpex
