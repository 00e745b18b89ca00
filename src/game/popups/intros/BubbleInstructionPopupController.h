#pragma once

#include "core/ui/KESPopup.h"
#include "game/popups/intros/BubbleInstructionPopupElements.h"
#include "platform/base/ListenerList.h"

namespace vorpex
{

/// Introduces a new kind of bubble or power-up once its level has been dealt.
class BubbleInstructionPopupController : public KESPopup<BubbleInstructionPopupElements>
{
public:
    /// Call it before the popup is shown.
    void SetupForInstructionType(InstructionPopupType type);
    /// Told when it begins to leave.
    void AddOnDismissListener(const Listener<>& listener) { onDismissEvent += listener; }
    std::string GetPopupNameForAnalytics() const;
    /// Called by the button and the back key.
    void Dismiss();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void ViewWillBeShown() override;
    bool HandleBackButtonPressed() override;

protected:
    void OnDestroyed() override;

private:
    /// The piece moves without a tween.
    bool ShouldBlockFrameRateLimiter() { return true; }

    ListenerList<> onDismissEvent;
    InstructionPopupType currentGamePopupType = InstructionPopupType::None;
};

} // namespace vorpex
