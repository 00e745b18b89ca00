#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/base/Listener.h"

#include <vector>

namespace vorpex
{

class DOVCrossPromoButton;

/// A row of promoted apps that slides in and out. Closed, opening, open or closing; a toggle during a move
/// turns it back. Positions are anchored ones.
class DOVCrossPromoTrayElements : public KESMultiLayoutElementBase
{
public:
    static constexpr float TOGGLE_SECONDS = 0.25f;

    /// Leaves it closed. The first callback comes whenever a button has got another promotion, or none.
    virtual void Init(Listener<> onChanged, Listener<> onClosed);
    /// With no duration, it has arrived when this returns.
    void ToggleCrossPromoTray(float duration);
    void ForceCrossPromoTrayClosed();

    /// True when all buttons have a promotion. A tray that isn't ready any more closes.
    virtual bool IsCrossPromoTrayReady() const;
    bool IsTrayOpen() const { return opened || tweening; }   // also while it moves either way
    bool IsTrayClosed() const { return opened == tweening; } // also while it is closing
    bool IsTrayInteractable() const { return opened && !tweening; }
    bool IsScreenPointOnTray(Vector2 point) const;

    void SetTrayOpenPosition(Vector2 position);
    Vector2 GetOpenedPosition() const { return openedPosition; }
    float GetHeightOfTray() const;
    RectTransform& GetBlockingUIRectTransform() const;

    void Describe(FieldVisitor& fields) override;

protected:
    virtual void OnTrayWillOpen() {}
    // These three are called only if the tray is in the scene as it arrives.
    virtual void ReportTrayImpression();
    virtual void TriggerImpressionOnVisibleButtons();
    virtual void OnTrayOpen() {}
    virtual void OnTrayClose() {}
    virtual void HandleButtonReady();
    /// While its buttons move, and a little longer.
    void ShieldFromTouches(float secondsOfMovement);

    std::vector<Ref<DOVCrossPromoButton>> crossPromoButtons;
    Ref<RectTransform> trayRootContainer;
    Ref<SceneObject> trayContentContainer; // inactive while closed

private:
    void TweenFinished();

    Vector2 closedPosition;
    Vector2 openedPosition;
    Ref<RectTransform> trayContentRect; // takes the touches
    bool opened = true;                 // where the move began, while tweening
    bool tweening = false;
    std::shared_ptr<KESTweenerBase> trayTweener;
    Listener<> onTrayChanged;
    Listener<> onTrayClosed;
};

} // namespace vorpex
