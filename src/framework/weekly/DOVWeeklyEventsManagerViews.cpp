// What the manager shows in the header, on its button and in prompts.
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "framework/promotion/views/DOVCrossPromoTrayController.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/weekly/data/DOVObjectiveHeaderTheme.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "framework/weekly/views/DOVWeeklyEventsPlayfieldButtonController.h"

namespace vorpex
{
namespace
{

// Null while there is no UI manager, so callers check the result before each use.
Ref<DOVHeaderController> GameHeader()
{
    const auto ui = DOVStandardUIManager::dovInstance();
    return ui ? ui->Header() : nullptr;
}

DOVWeeklyEventsPlayfieldButtonController* EventButton()
{
    const auto ui = DOVStandardUIManager::dovInstance();
    return ui ? ui->WeeklyEventsPlayfieldButton() : nullptr;
}

// Takes the prompt as a member function, so the check for a missing UI stands in one place.
// Without a UI nothing is shown and the caller isn't told.
void ShowEventPrompt(void (DOVStandardUIManager::*show)())
{
    if (const auto ui = DOVStandardUIManager::dovInstance())
        (*ui.*show)();
}

} // namespace

// The header.

void DOVWeeklyEventsManager::InitializeUIForCurrentDealObjective()
{
    const DOVObjectiveGoalPtr goal = CurrentGoal();
    const Ref<DOVHeaderController> header = GameHeader();
    // Objectives can be assigned before the header exists, or without a goal. In both cases the
    // button's badge further down isn't updated either.
    if (!goal || !header)
        return;
    header->ConfigureObjectiveDisplay(*goal, HasCompletedDealObjective());
    header->UpdateObjectiveProgressDisplay(*goal);

    const Definition* event = GetCurrentEventDefinition();
    // The event's own theme wins, and the manager's default fills in when there is no event or it
    // has no theme.
    if (const auto& theme = event && event->GetHeaderTheme() ? event->GetHeaderTheme() : defaultHeaderTheme) {
        header->SetObjectiveDecorationImages(theme->headerDecorationLeft(), theme->headerDecorationRight());
    } else {
        KESLogger::LogError(
            "No header theme assigned for active event. One can be assigned on the corresponding "
            "weekly event definition, or a theme can be applied on the weekly events manager.");
        // Clears the images, so that decorations set earlier don't stay in the header.
        header->SetObjectiveDecorationImages(nullptr, nullptr);
    }
    // The button may already show the badge of a coming event, whereas the header theme above
    // follows the current event only.
    if (const auto button = EventButton())
        button->UpdateEventBadge(GetCurrentOrComingSoonEventDefinition());
}

// Refreshes the progress alone, leaving the objective display and decorations as
// InitializeUIForCurrentDealObjective set them.
void DOVWeeklyEventsManager::ShowObjectiveProgress()
{
    if (const auto header = GameHeader(); header && CurrentGoal())
        header->UpdateObjectiveProgressDisplay(*CurrentGoal());
}

void DOVWeeklyEventsManager::PrepareObjectiveIntro()
{
    if (const auto header = GameHeader())
        header->PrepareForObjectiveIntroAnimation();
}

void DOVWeeklyEventsManager::HideToolbarForObjective()
{
    // The call is a toggle, so the condition may hold only while the toolbar is showing; otherwise
    // it would bring a hidden toolbar back.
    if (const auto ui = DOVStandardUIManager::dovInstance(); ui && ShouldHideToolbarToShowHeaderObjective())
        ui->ToggleToolbar();
}

// The button on the playfield.

void DOVWeeklyEventsManager::CreatePlayfieldButton()
{
    if (const auto ui = DOVStandardUIManager::dovInstance())
        ui->CreateWeeklyEventsPlayfieldButton();
}

void DOVWeeklyEventsManager::ShowPlayfieldButton()
{
    if (const auto button = EventButton())
        button->SetButtonVisible(true);
}

bool DOVWeeklyEventsManager::ShouldShowPlayfieldButton() const
{
    const auto ui = DOVStandardUIManager::dovInstance();
    const DOVCrossPromoTrayController* tray = ui ? ui->GetCrossPromoTray() : nullptr;
    // A missing tray takes no room. An open one leaves enough only in landscape.
    const bool hasRoom =
        !tray || tray->IsTrayClosed() || ShouldShowPlayfieldButtonWithCrossPromo(KESUIManager::currentLayout);
    return hasRoom && IsFeatureAvailable() && !eventCompleted() && !IsMapScreenShowing();
}

bool DOVWeeklyEventsManager::ShouldShowPlayfieldButtonWithCrossPromo(const KESLayout& currentLayout) const
{
    return currentLayout.IsOrientationMatch(KESLayout::LayoutOrientations::Landscape);
}

bool DOVWeeklyEventsManager::ShouldPlayfieldButtonMatchToolbarHeight(const KESLayout& currentLayout) const
{
    return currentLayout.IsOrientationMatch(KESLayout::LayoutOrientations::Portrait);
}

// Prompts.

bool DOVWeeklyEventsManager::IsAnyViewDisplayed() const
{
    // The UI manager may not exist yet, in which case nothing can be displayed.
    return KESUIManager::instance && KESUIManager::instance->IsViewDisplayed();
}

void DOVWeeklyEventsManager::ShowSoftFailPopup()
{
    // Stays away while another view is on top, and the request isn't kept for later.
    if (const auto ui = DOVStandardUIManager::dovInstance(); ui && !ui->GetTopDisplayedView())
        ui->ShowWeeklyEventSoftFailPopup();
}

bool DOVWeeklyEventsManager::AttemptToShowStartupPrompt()
{
    // The delay is tested first, so a prompt held back by it stays due. After that the exchange
    // clears the flag in the same step that reads it, so the prompt comes up once.
    if (ShouldWeeklyEventsBeDelayed() || !std::exchange(shouldShowNewEventPopupForCurrEvent, false))
        return false;
    ShowEventPrompt(&DOVStandardUIManager::ShowWeeklyEventsNewEventPrompt);
    // True means that the prompt was due and is now used up, even if there was no UI to show it.
    return true;
}

bool DOVWeeklyEventsManager::AttemptToShowEndEventPrompt()
{
    // Reading the flag also clears it, so a second call returns false until the prompt is due
    // again.
    if (!std::exchange(shouldShowEndEventPopupForCurrEvent, false))
        return false;
    ShowEventPrompt(&DOVStandardUIManager::ShowEndEventPopup);
    return true;
}

bool DOVWeeklyEventsManager::AttemptToShowWeeklyEventsEndingSoonPopup()
{
    // The remaining time is brought up to date first, because the condition below compares it with
    // the limit.
    UpdateApproxSecondsToRefreshTime();
    // The exchange stands last so that the flag is set only when everything else allows the popup.
    // With a limit of 3600 seconds, a call at 4000 leaves the flag alone, one at 3000 sets it and
    // shows the popup, and later calls find it set and return false.
    if (ShouldWeeklyEventsBeDelayed() || !CanEarnAnotherBadge() ||
        approxSecondsToRefreshTime >= endingSoonPopupSecondsLeft ||
        std::exchange(hasShownEndingSoonPopupForCurrentEvent, true))
        return false;
    ShowEventPrompt(&DOVStandardUIManager::ShowWeeklyEventsEndingSoonPopup);
    return true;
}

} // namespace vorpex
