/*
 * Hands the chosen options to every layout of the preview and, when the player agrees, applies
 * them behind a loading indicator. Configure must come first: it wires the buttons and keeps the
 * choices that BeginToApply copies. Cancel, the back button and a finished apply all end in
 * Dismiss, and the layouts free their resources once the view was dismissed.
 */
#include "framework/customization/views/DOVCustomizePreviewController.h"

#include "core/app/KESAppManager.h"
#include "core/time/KESTimers.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCustomizePreviewController);

namespace
{

constexpr float APPLY_DELAY_SECONDS = 0.5f; // the spinner shows before large pictures are loaded

void ApplyAndSave(const CustomizationChoices& choices)
{
    // Compares pointers, not unique ids: an equal option held in another object is applied again.
    // The save below runs even if nothing differed.
    for (const auto& [category, option] : choices)
        if (category->activeOption() != option)
            category->Apply(option);
    KESAppManager::instance->SaveApplicationState(SaveTime::Now, true);
}

} // namespace

void DOVCustomizePreviewController::Configure(const CustomizationChoices& choices)
{
    ForEachLayout(&Elements::SetChoices, choices);
    ForEachLayout(&Elements::SetCancelButtonCB, Bind<&DOVCustomizePreviewController::Dismiss>(*this));
    ForEachLayout(&Elements::SetApplyChangesButtonCB,
                  Bind<&DOVCustomizePreviewController::BeginToApply>(*this));
    displayedOptions = choices;
}

void DOVCustomizePreviewController::BeginToApply()
{
    // The choices and the listener are copied at the press, so a Configure or SetOptionsAppliedCB
    // during the delay does not change what this run applies or reports.
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    // The UI manager owns the callback: the choice counts even if the preview is gone by then.
    const auto apply = [&ui, operation = ui.ShowLoadingIndicator({}, 0, false), preview = Ref(*this),
                        choices = displayedOptions, onApplied = onOptionsAppliedCB] {
        ApplyAndSave(choices);
        if (preview)
            preview->Dismiss();
        ui.DismissLoadingIndicator(operation);
        onApplied();
    };
    std::make_shared<KESCountdownTimer>(APPLY_DELAY_SECONDS, Listener<>(ui, apply))->Start();
}

void DOVCustomizePreviewController::Dismiss()
{
    KESUIManager::instance->DismissView(*this);
}

bool DOVCustomizePreviewController::HandleBackButtonPressed()
{
    Dismiss();
    return true;
}

void DOVCustomizePreviewController::HandleLayoutChanged(const KESLayout& layout)
{
    FullScreenView::HandleLayoutChanged(layout);
    ForEachLayout(&Elements::HandleLayoutChanged, layout);
}

void DOVCustomizePreviewController::ViewWasDismissed()
{
    ForEachLayout(&Elements::CleanupResources);
    FullScreenView::ViewWasDismissed();
}

} // namespace vorpex
