#include "game/popups/level/BubbleLevelPopup.h"

#include "core/audio/KESAudioManager.h"
#include "game/audio/BubbleAudioHooks.h"

namespace vorpex
{

void BubbleLevelPopup::UpdateRectTransformSize(KESIMultiLayoutElementFull& argElement)
{
    KESPopup::UpdateRectTransformSize(argElement);
    // The popup's rectangle also gets lower, so that its panel shrinks rather than leaves the screen.
    const float above = NeedsRoomForFire() ? DisplayedLayout().challengeLevelFireHeight : 0;
    RectTransform& rect = GetRectTransform();
    rect.SetSizeDelta(rect.SizeDelta() - Vector2{0, above});
    rect.SetAnchoredPosition(rect.AnchoredPosition() - Vector2{0, above / 2});
}

void BubbleLevelPopup::ViewWillBeShown()
{
    UpdateRectTransformSize(DisplayedLayout());
}

void BubbleLevelPopup::ViewWasShown()
{
    if (PlaysFireSound())
        challengeLevelFireLoopSound =
            BubbleAudioHooks::instance().challengeLevelFireLoop.Play({}, 0, KESAudioRequest::INFINITE_LOOP);
}

void BubbleLevelPopup::ViewWillBeDismissed()
{
    isLeaving = true;
    StopFireSound();
}

void BubbleLevelPopup::OnDestroyed()
{
    StopFireSound(); // of a popup that the next one replaces
    KESPopup::OnDestroyed();
}

void BubbleLevelPopup::StopFireSound()
{
    const auto sound = std::exchange(challengeLevelFireLoopSound, nullptr);
    if (sound && KESAudioManager::instance)
        KESAudioManager::instance->StopRequest(sound);
}

} // namespace vorpex
