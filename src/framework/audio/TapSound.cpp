/*
 * Plays the tap sound in two steps: the press records whether the control can be used, and the
 * click plays the sound if it could and the pointer isn't dragging.
 */
#include "framework/audio/TapSound.h"

#include "framework/audio/DOVAudioManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

VORPEX_COMPONENT(TapSound);

bool TapSound::Handles(PointerEventKind kind) const
{
    // Both kinds are needed: without the press, wasInteractable would stay false.
    return kind == PointerEventKind::Down || kind == PointerEventKind::Click;
}

void TapSound::OnPointerDown(const PointerEvent&)
{
    const auto* control = Object().GetComponent<Selectable>();
    wasInteractable = control && control->IsInteractable();
}

void TapSound::OnPointerClick(const PointerEvent& event)
{
    if (wasInteractable && !event.isDragging)
        DOVAudioManager::Sounds().defaultButtonTapSound.Play();
}

} // namespace vorpex
