/*
 * Builds the league screens, keeps hold of them and passes calls on to them. InitUI makes the hub
 * and the points badge ahead of time, while the popups are made when they are asked for. A screen
 * that couldn't be built stays null, and the calls that pass work on to the hub then do nothing.
 * The promotion popup reports back here when it closes, which is what sets the hub moving again.
 */
#include "framework/leagues/views/DOVLeaguesUIManager.h"

#include "core/ui/widgets/KESRawImageLoaders.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/data/DOVLeaguesAudioHooks.h"
#include "framework/leagues/views/DOVLeaguesPointsTallyBadge.h"
#include "framework/leagues/views/DOVLeaguesPromotionController.h"
#include "framework/leagues/views/DOVLeaguesTemplateDefinitions.h"
#include "framework/leagues/views/hub/DOVLeaguesHubController.h"
#include "framework/ui/paged/DOVFTUEHelpController.h"
#include "framework/ui/paged/DOVPaginatedPopupPage.h"
#include "platform/ui/Canvas.h"

namespace vorpex
{
namespace
{

// The pointer to member picks which template of the definitions to build from, so one function
// serves the hub and both popups. Without definitions the result is null, and the callers must
// check for it.
template <class View> View* MakeLeaguesView(std::shared_ptr<Template> DOVLeaguesTemplateDefinitions::* source)
{
    const auto& templates = DOVLeaguesManager::instance->GetLeaguesTemplateDefs();
    return templates ? KESUIManager::instance->InstantiateMultiLayoutUI<View>((*templates).*source) : nullptr;
}

void FillHowToPlay(DOVPaginatedPopupElements& layout)
{
    // A layout without a first page, or whose page has no image loader, is logged and left
    // unfilled. The other layouts still get their turn.
    const Ref<DOVPaginatedPopupPage> page = ListExtensions::GetFirstOrDefault(layout.GetPages());
    if (!page || !page->pageRawImageLoader)
        return KESLogger::LogError("Leagues - Invalid configuration for Leagues FTUE Page.");
    const DOVLeaguesConfiguration& configuration = *DOVLeaguesManager::instance->leaguesConfiguration;
    // The wide image needs both a landscape layout and an image that is set. A landscape layout
    // without one falls back to the default image.
    const bool isWide = layout.layoutType().orientation == KESLayout::LayoutOrientations::Landscape &&
                        configuration.ftueImageLandscape.IsSet();
    page->SetPageText(LocStringExtentions::Get(configuration.howToPlayPopupBodyText));
    page->pageRawImageLoader->SetResourceTexture(isWide ? configuration.ftueImageLandscape
                                                        : configuration.ftueImageDefault);
}

} // namespace

void DOVLeaguesUIManager::InitUI()
{
    const auto& templates = DOVLeaguesManager::instance->GetLeaguesTemplateDefs();
    if (!templates)
        return KESLogger::LogError("The leagues template definitions are missing.");
    KESUIManager& ui = *KESUIManager::instance;
    // These checks let a repeated call keep the hub and the badge that exist instead of building
    // second ones.
    if (!leaguesHubController)
        leaguesHubController = MakeLeaguesView<DOVLeaguesHubController>(
            &DOVLeaguesTemplateDefinitions::leaguesHubControllerTemplate);
    // The badge hangs under the root canvas and not under a screen, because it flies from one
    // screen to another. It stays inactive until its first movement.
    if (!leaguesPointsTallyBadge && templates->leaguesTallyBadgeTemplate)
        leaguesPointsTallyBadge =
            templates->leaguesTallyBadgeTemplate->Instantiate<DOVLeaguesPointsTallyBadge>(
                &ui.GetUIRootCanvas().canvas->Object(), Template::Start::Inactive);
    ui.onLayoutChanged += Bind<&DOVLeaguesUIManager::HandleLayoutChanged>(*this);
}

void DOVLeaguesUIManager::HandleLayoutChanged(const KESLayout&)
{
    // The flight's start and end were measured in the old layout. Cancelling also clears the
    // badge's flag, so a call that comes later to send it on does nothing.
    if (leaguesPointsTallyBadge)
        leaguesPointsTallyBadge->CancelTransitionAnimation();
}

// The hub.

void DOVLeaguesUIManager::ShowLeaguesHubUI(HubOpening opening)
{
    if (!DOVLeaguesManager::IsLeaguesEnabled() || !leaguesHubController)
        return;
    DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    const bool isAfterGame = opening == HubOpening::AfterGame;
    // The refresh comes before the view is shown, so the hub doesn't appear with old contents.
    RefreshHubUI({.needsToPlayRankAnimation = isAfterGame});
    ViewTransition transition{.answersTaps = isAfterGame ? AnswersTaps::OnceSeen : AnswersTaps::Soon};
    // The info popup is for an ordinary opening and waits until the hub has finished coming in.
    // After a game that moment belongs to the rank animation.
    if (!isAfterGame)
        transition.onViewTweenComplete = Bind<&DOVLeaguesManager::ShowLeaguesInfoPopupIfNeeded>(leagues);
    KESUIManager::instance->ShowView(*leaguesHubController, transition);
    leagues.LogLeaguesHubUIShown();
    leagues.PlayAudio(LeaguesAudioType::HubWindowAppear);
    // Comes after ShowView, so that the hub is already there when a missed promotion is taken up.
    // The opening after a game skips this check.
    if (!isAfterGame)
        leagues.CheckForMissedPromotionFlow();
}

void DOVLeaguesUIManager::RefreshHubUI(HubRefresh refresh)
{
    if (leaguesHubController)
        leaguesHubController->RefreshHub(refresh);
}

std::shared_ptr<Template> DOVLeaguesUIManager::GetLeaguesHubNextGameFooter(const KESLayout& layout) const
{
    // Needs the template definitions to be there, which holds for a hub built by InitUI. The
    // result is null when no footer fits the layout.
    return DOVLeaguesManager::instance->GetLeaguesTemplateDefs()->GetHubFooterForLayout(layout);
}

void DOVLeaguesUIManager::UpdateLeaguesAvatarUINickname(const std::string& nickname)
{
    // The next refresh reads the name from the record.
    DOVLeaguesManager::instance->GetHumanPlayerParticipantData()->name = nickname;
    // Changes the name in the hub at once, without a full refresh.
    if (leaguesHubController)
        leaguesHubController->UpdatePlayersNicknameInHubs(nickname);
}

void DOVLeaguesUIManager::SetupLeaguesHubUIAnimation()
{
    if (leaguesHubController)
        leaguesHubController->HandleEndGameLeaguesHubAnimation();
}

void DOVLeaguesUIManager::HubNewRankAnimation()
{
    // The promotion popup calls this when it is gone; the next game animation below is called
    // earlier, when the popup is about to go.
    if (leaguesHubController)
        leaguesHubController->TriggerAnimateParticipantsNewRankPositions();
}

void DOVLeaguesUIManager::TriggerHubControllerNextGameAnimation()
{
    if (leaguesHubController)
        leaguesHubController->SetupCurrentLayoutNextGameAnimation();
}

// The popups.

void DOVLeaguesUIManager::ShowLeaguesInfoPopup()
{
    if (leaguesInfoPopup) // a tap on Help while the hub comes in also brings the first-time help
        return;
    auto* popup =
        MakeLeaguesView<DOVFTUEHelpController>(&DOVLeaguesTemplateDefinitions::leaguesInfoPopupTemplate);
    // Leaving here also skips the log entry, so help that couldn't be built isn't counted as
    // shown.
    if (!popup)
        return;
    // Remembered before it is shown, so that a second request stops at the check above.
    leaguesInfoPopup = popup;
    // Texts and images go into the layouts before the first page comes up.
    popup->ForEachLayout(FillHowToPlay);
    popup->SetKeepOpenUntilEnd(false);
    popup->ShowPage(0);
    // The listener is tied to the popup itself, which is also what the lambda points to.
    popup->SetOnCloseButtonPressed({*popup, [popup] { popup->Dismiss(); }});
    KESUIManager::instance->ShowView(*popup);
    DOVLeaguesManager::instance->LogLeaguesFTUEShown();
}

void DOVLeaguesUIManager::ShowLeaguesPromotedPopup()
{
    // A popup from an earlier promotion makes way, so that only one is held at a time.
    if (leaguesPromotedController)
        leaguesPromotedController->Object().Destroy();
    // Logged before the popup is built, so the promotion counts even when there is no template for
    // it.
    DOVLeaguesManager::instance->LogLeaguesPromoted();
    leaguesPromotedController = MakeLeaguesView<DOVLeaguesPromotionController>(
        &DOVLeaguesTemplateDefinitions::leaguesPromotedTemplate);
    if (leaguesPromotedController) {
        KESUIManager::instance->ShowView(*leaguesPromotedController);
    } else { // the hub would wait for it for ever
        // The same two hub calls, in the same order, that the popup makes when it is about to be
        // dismissed.
        RefreshHubUI({.shouldScrollToPlayer = true});
        TriggerHubControllerNextGameAnimation();
    }
}

void DOVLeaguesUIManager::DismissLeaguesPromotedPopup()
{
    // Goes through the popup's own dismissal, so the hub is refreshed as it is after a click on
    // the button.
    if (leaguesPromotedController)
        leaguesPromotedController->Dismiss();
}

} // namespace vorpex
