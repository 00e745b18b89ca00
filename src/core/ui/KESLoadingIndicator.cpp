/*
 * Keeps the loading overlay up while at least one operation runs. The first StartLoading blocks
 * input and starts a timer that asks the delegate to show the view; when StopLoading removes the
 * last operation, or CancelLoading empties the list, Hide undoes both. The cancel button is active
 * only while no running operation forbids cancelling.
 */
#include "core/ui/KESLoadingIndicator.h"

#include "core/time/KESTimers.h"
#include "core/ui/KESUIManager.h"
#include "platform/ui/controls/Button.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(KESLoadingIndicator);

void KESLoadingIndicator::OnCreated()
{
    cancelButton->onClick += Bind<&KESLoadingIndicator::CancelLoading>(*this);
    SetVisualsActive(false);
    SetInputBlockerActive(false);
}

KESLoadingIndicator::OperationId KESLoadingIndicator::StartLoading(OnLoadingCancelled cancellationCallback,
                                                                   float showDelay, bool cancelable)
{
    Object().SetActive(true);
    Object().MoveInFrontOfSiblings();
    // Later operations join the wait in progress, and their showDelay is ignored.
    if (operations.empty()) {
        const Listener<> show(*this, [this] { setVisibilityDelegate(true); });
        showDelayTimer = std::make_shared<KESCountdownTimer>(showDelay, show)->Start();
        SetInputBlockerActive(true);
    }
    operations[nextOperationId] = {std::move(cancellationCallback), cancelable};
    UpdateCancelButton();
    return nextOperationId++;
}

void KESLoadingIndicator::StopLoading(OperationId operationId)
{
    // Taking the node out of the map keeps the callback alive until it is called at the end, when
    // the state is up to date and it may start a new operation.
    const auto stopped = operations.extract(operationId);
    if (!stopped)
        return;
    UpdateCancelButton();
    if (operations.empty())
        Hide();
    stopped.mapped().onEnded();
}

void KESLoadingIndicator::CancelLoading()
{
    if (operations.empty() || !IsCancelable())
        return;
    const auto cancelled = std::exchange(operations, {}); // their callbacks may start or stop operations
    Hide();
    for (const auto& [id, operation] : cancelled)
        operation.onEnded();
}

void KESLoadingIndicator::Hide()
{
    // Keeps a load that ends within the delay from showing the view afterwards. The timer exists
    // here, as StartLoading makes it before the first operation is stored.
    showDelayTimer->Stop();
    SetInputBlockerActive(false);
    setVisibilityDelegate(false);
}

bool KESLoadingIndicator::IsCancelable() const
{
    // True for an empty list as well.
    return std::ranges::all_of(operations, [](const auto& entry) { return entry.second.isCancelable; });
}

void KESLoadingIndicator::UpdateCancelButton()
{
    cancelButton->Object().SetActive(IsCancelable());
}

void KESLoadingIndicator::SetVisualsActive(bool isActive)
{
    visuals->SetActive(isActive);
}

void KESLoadingIndicator::SetInputBlockerActive(bool isActive)
{
    inputBlocker->SetActive(isActive);
}

void KESLoadingIndicator::ViewWillBeShown()
{
    if (safeAreaContainer)
        KESUIManager::instance->UpdateFullscreenRectTransformToSafeAreaSize(*safeAreaContainer);
    SetVisualsActive(true);
}

void KESLoadingIndicator::ViewWillBeDismissed()
{
    SetVisualsActive(false);
    SetInputBlockerActive(false);
}

bool KESLoadingIndicator::HandleBackButtonPressed()
{
    CancelLoading();
    // True even if an operation that can't be cancelled kept everything running.
    return true;
}

void KESLoadingIndicator::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, inputBlocker, visuals, cancelButton);
    VORPEX_FIELDS(fields, safeAreaContainer, presentationTarget, presentationParams);
}

} // namespace vorpex
