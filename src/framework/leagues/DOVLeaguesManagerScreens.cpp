// All that the manager does with its screens. No other source of the rules knows them.
#include "framework/leagues/DOVLeaguesManager.h"

#include "framework/leagues/data/DOVLeaguesAudioHooks.h"
#include "framework/leagues/views/DOVLeaguesTemplateDefinitions.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"

namespace vorpex
{

void DOVLeaguesManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    uiManager = std::make_shared<DOVLeaguesUIManager>();
}

void DOVLeaguesManager::DoFirstUpdate()
{
    // With leagues off, hasBeenInitialized stays false, so AttemptRestoreFromUrl doesn't apply a
    // link.
    if (!IsLeaguesEnabled())
        return;
    uiManager->InitUI();
    // The screens must be set up first because a restore refreshes the hub.
    ApplyPendingRestore();
    hasBeenInitialized = true;
}

void DOVLeaguesManager::OnEndGameFlowFinishedForLeaguesDeal()
{
    uiManager->ShowLeaguesHubUI(HubOpening::AfterGame);
    uiManager->SetupLeaguesHubUIAnimation();
    PlayAudio(LeaguesAudioType::NextButtonPressed);
}

void DOVLeaguesManager::UpdateLeaguesPromotionDataAndDisplayPopup()
{
    // The tier changes before the popup is shown, so the popup opens on the new state.
    UpdateLeaguesPromotionParticipantLogic();
    uiManager->ShowLeaguesPromotedPopup();
    PlayAudio(LeaguesAudioType::NewTierPopupSound);
}

void DOVLeaguesManager::CheckForMissedPromotionFlow()
{
    // Promotion draws a new line-up, so it must not happen while a game is using the present one.
    // The null test covers calls made before the data is loaded.
    if (humanPlayerParticipantData && humanPlayerParticipantData->ShouldPromote() && !IsLeaguesGameActive())
        UpdateLeaguesPromotionDataAndDisplayPopup();
}

void DOVLeaguesManager::ShowLeaguesInfoPopupIfNeeded()
{
    // The flag is cleared before the popup opens, so one request shows it once.
    if (std::exchange(autoShowLeaguesInfoPopup, false))
        uiManager->ShowLeaguesInfoPopup();
}

void DOVLeaguesManager::RefreshHub()
{
    uiManager->RefreshHubUI({});
}

void DOVLeaguesManager::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, leaguesConfiguration);
    VORPEX_FIELDS(fields, leaguesAudioHooks, leaguesTemplateDefs, shouldAutoShowLeaguesInfoPopup);
}

} // namespace vorpex
