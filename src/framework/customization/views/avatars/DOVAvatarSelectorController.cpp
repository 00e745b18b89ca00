/*
 * Keeps all layouts of the avatar popup on one choice and passes button presses on to whoever
 * opened it. ViewWillBeShown wires the buttons, prepares each layout and jumps to the starting
 * index. From then on DoUpdate lets the layouts follow their carousels, and a change in one comes
 * back through HandleIndexChanged to all of them.
 */
#include "framework/customization/views/avatars/DOVAvatarSelectorController.h"

#include "core/app/KESAppManager.h"
#include "core/containers/KESLogger.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVAvatarSelectorController);

void DOVAvatarSelectorController::LoadWithAvatarDefinitions(const std::vector<DOVAvatarDefinition>& avatars)
{
    ForEachLayout([&](Elements& layout) { layout.avatars = avatars; });
}

void DOVAvatarSelectorController::SetOnDoneButtonPressed(const Listener<int>& callback)
{
    ForEachLayout([&](Elements& layout) { layout.onDoneButtonPressed = callback; });
}

void DOVAvatarSelectorController::SetOnEditNameButtonPressed(const Listener<>& callback)
{
    ForEachLayout([&](Elements& layout) { layout.onEditNameButtonPressed = callback; });
}

void DOVAvatarSelectorController::ViewWillBeShown()
{
    // A missing index is only logged; the popup still opens, at index 0.
    if (!startingDataIndex)
        KESLogger::LogError("Avatar Selector Controller (v2) was shown before SetData() was called");
    for (const Ref<Button>& button : backButtons)
        if (button) // those of other devices' layouts are gone
            button->onClick += Bind<&DOVAvatarSelectorController::OnBackButtonPressed>(*this);
    // Must come before the jump, which reports the new index through the listener given here.
    ForEachLayout(&Elements::Init, Bind<&DOVAvatarSelectorController::HandleIndexChanged>(*this));
    ForEachLayout([this](Elements& layout) { layout.JumpToDataIndex(startingDataIndex.value_or(0)); });
}

void DOVAvatarSelectorController::HandleIndexChanged(int index)
{
    // The sender gets its own index back and stops there, because it stored the value before
    // reporting it. Silent leaves the tick to the layout that moved.
    ForEachLayout(&Elements::SetLastKnownDataIndex, index, Elements::Ticks::Silent);
}

void DOVAvatarSelectorController::ViewWasShown()
{
    // Paired with the removal in ViewWasDismissed. The blocker asks only the displayed layout
    // whether its carousel is scrolling.
    KESAppManager::instance->frameRateLimiter()
        .AddFrameRateLimiterBlocker<&DOVAvatarSelectorController::ShouldBlockFrameRateLimiter>(*this);
}

void DOVAvatarSelectorController::ViewWasDismissed()
{
    KESAppManager::instance->frameRateLimiter()
        .RemoveFrameRateLimiterBlocker<&DOVAvatarSelectorController::ShouldBlockFrameRateLimiter>(*this);
    KESPopup::ViewWasDismissed();
}

bool DOVAvatarSelectorController::HandleBackButtonPressed()
{
    OnBackButtonPressed();
    return true;
}

void DOVAvatarSelectorController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    VORPEX_FIELDS(fields, backButtons);
}

} // namespace vorpex
