#pragma once

#include "core/audio/Forward.h"
#include "core/ui/KESPopup.h"
#include "game/popups/level/BubbleLevelPopupElements.h"

namespace vorpex
{

class DOVCrossPromoResultScreenTray;

/// Base of the popups before and after a level: start, continue, failed and results. On a challenge level the
/// popup burns: it moves down to make room for its flames, and they crackle while it shows. Below it there
/// may be a tray of promoted apps. Overrides call the base.
class BubbleLevelPopup : public KESPopup<BubbleLevelPopupElements>
{
public:
    /// Call it before the popup is shown.
    void SetIsChallengeLevel(bool argIsChallengeLevel) { isChallengeLevel = argIsChallengeLevel; }

    void UpdateRectTransformSize(KESIMultiLayoutElementFull& element) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;

protected:
    /// True only for the first caller, so that the popup is left once however fast the player taps.
    bool BeginLeaving() { return !std::exchange(isLeaving, true); }
    bool IsLeaving() const { return isLeaving; }
    void CancelLeaving() { isLeaving = false; }
    bool IsChallengeLevel() const { return isChallengeLevel; }
    virtual bool PlaysFireSound() const { return isChallengeLevel; }
    virtual bool NeedsRoomForFire() const { return isChallengeLevel; }
    virtual bool OffersCrossPromoTray() const { return true; }
    void OnDestroyed() override;

private:
    void StopFireSound();
    void AttachTray();
    void UpdateTrayOpenPosition();
    void DetachTray();

    bool isChallengeLevel = false;
    bool isLeaving = false;
    std::shared_ptr<KESAudioRequest> challengeLevelFireLoopSound;
    Ref<DOVCrossPromoResultScreenTray> attachedTray;
};

} // namespace vorpex
