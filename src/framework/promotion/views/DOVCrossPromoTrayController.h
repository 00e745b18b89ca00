#pragma once

#include "core/containers/CallbackList.h"
#include "core/containers/KESEvent.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "framework/promotion/views/DOVCrossPromoTrayElements.h"

namespace vorpex
{

/// The level map's tray of promoted apps. Stands outside the view stack. Whoever makes it opens it, and calls
/// DoUpdate.
class DOVCrossPromoTrayController : public KESMultiLayoutUI<DOVCrossPromoTrayElements>
{
public:
    bool closeIfTouchedOutsideTray = true;
    KESEvent<bool> onCrossPromoTrayToggled; // whether it was open or moving before

    /// True while the tray has something to show.
    bool IsTrayReady() const { return isTrayReady; }
    /// Calls back at once when it is ready, and then whenever it gets its first promotion or loses the last.
    void RegisterCallbackForWhenTrayIsReady(const Listener<>& callback);
    void RegisterCallbackForWhenTrayIsClosed(const Listener<>& callback) { onTrayClosed += callback; }

    void ToggleTrayVisible();
    void ForceCloseTray() { ForEachLayout(&Elements::ForceCrossPromoTrayClosed); }
    bool IsTrayVisible() const { return DisplayedLayout().IsTrayOpen(); }
    bool IsTrayClosed() const { return DisplayedLayout().IsTrayClosed(); }
    bool IsTrayBlockingInput(Vector2 screenPoint) const;

    float GetHeightOfCurrentTrayElement() const { return DisplayedLayout().GetHeightOfTray(); }
    Vector2 GetOpenedPositionOfCurrentTrayElement() const { return DisplayedLayout().GetOpenedPosition(); }
    void SetTrayOpenPosition(Vector2 position) { ForEachLayout(&Elements::SetTrayOpenPosition, position); }

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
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
