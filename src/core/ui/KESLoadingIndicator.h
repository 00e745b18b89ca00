#pragma once

#include "core/ui/Views.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <cstdint>
#include <map>

namespace vorpex
{

class KESTimerBase;

/// The overlay that blocks touches while something loads. Operations may overlap. Touches are blocked from
/// the first one's start; the spinner comes only after a delay, so that a quick load doesn't flash it.
class KESLoadingIndicator : public Component, public KESIPresentableUIView
{
public:
    using OperationId = std::uint32_t;
    using OnLoadingCancelled = Listener<>;
    static constexpr float DEFAULT_DISPLAY_DELAY = 0.5f; // seconds
    static constexpr OperationId OPERATION_ID_START_INDEX = 1;

    /// Puts the indicator on the view stack, or takes it off.
    Listener<bool> setVisibilityDelegate;

    /// The callback runs once when the operation ends, whether it is cancelled or stopped.
    OperationId StartLoading(OnLoadingCancelled cancellationCallback = {},
                             float showDelay = DEFAULT_DISPLAY_DELAY, bool cancelable = true);
    /// Ignores an id that isn't running.
    void StopLoading(OperationId operationId);
    /// Ends all operations, unless one of them can't be cancelled.
    void CancelLoading();
    bool LoadingFrameRateBlocker() const { return !operations.empty(); }

    void SetVisualsActive(bool isActive);
    void SetInputBlockerActive(bool isActive);

    void ViewWillBeShown() override;
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override {}
    bool HandleBackButtonPressed() override;
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override { return presentationParams; }
    Transform* GetPresentationTarget() override { return presentationTarget.Get(); }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    struct Operation {
        OnLoadingCancelled onEnded;
        bool isCancelable = true;
    };
    bool IsCancelable() const;
    void UpdateCancelButton();
    void Hide();

    Ref<SceneObject> inputBlocker;
    Ref<SceneObject> visuals;
    Ref<RectTransform> safeAreaContainer; // optional
    Ref<Button> cancelButton;
    Ref<Transform> presentationTarget;
    std::shared_ptr<KESPresentationParams> presentationParams;

    std::map<OperationId, Operation> operations; // the running ones
    OperationId nextOperationId = OPERATION_ID_START_INDEX;
    std::shared_ptr<KESTimerBase> showDelayTimer;
};

} // namespace vorpex
