// The level map's tray of promoted apps.
#pragma once

#include "core/containers/CallbackList.h"
#include "core/containers/KESEvent.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "framework/promotion/views/DOVCrossPromoTrayElements.h"

namespace vorpex
{

/// Stands outside the view stack. Whoever makes it opens it, and calls DoUpdate.
class DOVCrossPromoTrayController : public KESMultiLayoutUI<DOVCrossPromoTrayElements>
{
public:
    bool closeIfTouchedOutsideTray = true;
    KESEvent<bool> onCrossPromoTrayToggled; // whether it was open or moving before

    /// True while the tray has something to show.
    bool IsTrayReady() const { return isTrayReady; }
    /// Calls back at once when it is ready, and then whenever it gets its first promotion or loses the last.
    void RegisterCallbackForWhenTrayIsReady(const Listener<>& argCallback);
    void RegisterCallbackForWhenTrayIsClosed(const Listener<>& argCallback) { onTrayClosed += argCallback; }

    void ToggleTrayVisible();
    void ForceCloseTray() { ForEachLayout(&Elements::ForceCrossPromoTrayClosed); }
    bool IsTrayVisible() const { return DisplayedLayout().IsTrayOpen(); }
    bool IsTrayClosed() const { return DisplayedLayout().IsTrayClosed(); }
    bool IsTrayBlockingInput(Vector2 argScreenPoint) const;

    float GetHeightOfCurrentTrayElement() const { return DisplayedLayout().GetHeightOfTray(); }
    Vector2 GetOpenedPositionOfCurrentTrayElement() const { return DisplayedLayout().GetOpenedPosition(); }
    void SetTrayOpenPosition(Vector2 argPosition)
    {
        ForEachLayout(&Elements::SetTrayOpenPosition, argPosition);
    }

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    void HandleTrayElementChanged();
    void HandleTrayElementClosed() { onTrayClosed(); }

    bool isTrayReady = false;
    bool startedTouchInTray = false;
    CallbackList<> trayReadyChanged;
    CallbackList<> onTrayClosed;
};

} // namespace vorpex
