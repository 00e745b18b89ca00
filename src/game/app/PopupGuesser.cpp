/*
 * Chooses the next move against whatever popup is in front, from what can be pressed on the screen
 * and how often that popup has been tried. NextMove collects the buttons a tap would reach, takes
 * the top view or else the first button as the popup's identity, and lets CountTry number the
 * attempt. That number alone picks the step, so a move is never reported back as failed: the same
 * popup simply returns with a higher number.
 */
#include "game/app/PopupGuesser.h"

#include "core/ui/KESUIManager.h"
#include "platform/device/Screen.h"
#include "platform/scene/Asset.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"

#include <algorithm>

namespace vorpex
{
namespace
{

struct ReachableButton {
    SceneObject* object;
    Vector2 place;
};

/// Those that a tap on their middle would press.
std::vector<ReachableButton> FindReachableButtons()
{
    // A canvas that nothing sees is skipped, as its camera is needed to find the place. The hit
    // may be a child such as a label, so its parents are searched; a button covered by something
    // else fails the comparison.
    std::vector<ReachableButton> buttons;
    for (const Canvas* canvas : Canvas::All()) {
        for (const Button* button : canvas->Object().GetComponentsInChildren<Button>()) {
            if (!button->IsInteractable() || !canvas->SeenBy())
                continue;
            const Vector2 place = ScreenRectOf(button->GetRectTransform(), *canvas->SeenBy()).Center();
            if (const SceneObject* hit = EventSystem::ObjectAt(place);
                hit && hit->GetComponentInParents<Button>() == button)
                buttons.push_back({&button->Object(), place});
        }
    }
    return buttons;
}

// The result points into the given vector, so it is valid only as long as that vector is
// unchanged.
const ReachableButton* FindByPicture(const std::vector<ReachableButton>& buttons, std::string_view picture)
{
    for (const ReachableButton& button : buttons)
        for (const Image* image : button.object->GetComponentsInChildren<Image>())
            if (image->GetSprite() && image->GetSprite()->AssetPath() == picture)
                return &button;
    return nullptr;
}

SceneObject* TopView()
{
    const auto* view = KESUIManager::instance
                           ? dynamic_cast<Component*>(KESUIManager::instance->GetTopDisplayedView())
                           : nullptr;
    return view ? &view->Object() : nullptr;
}

} // namespace

int PopupGuesser::CountTry(SceneObject& popup)
{
    // Entries of destroyed popups go first, so the list doesn't grow with each popup met.
    std::erase_if(tries, [](const Tries& entry) { return !entry.popup; });
    const auto known =
        std::ranges::find_if(tries, [&popup](const Tries& entry) { return entry.popup.Get() == &popup; });
    // Returns the count before this try: 0 for a new popup, then 1, 2 and so on.
    return (known != tries.end() ? *known : tries.emplace_back(Tries{popup})).count++;
}

PopupGuesser::Move PopupGuesser::NextMove()
{
    constexpr int TRIES_FOR_GREEN = 3; // it may ignore taps during an animation, or turn pages
    constexpr int TRIES_IN_ROUND = TRIES_FOR_GREEN + 2;
    constexpr int TRIES_BEFORE_OTHER_BUTTONS = 3 * TRIES_IN_ROUND;

    // Popups before the game's start stand outside the view stack; they are known by their first button.
    const std::vector<ReachableButton> buttons = FindReachableButtons();
    SceneObject* const view = TopView();
    if (!view && buttons.empty())
        return {};
    const int attempt = CountTry(view ? *view : *buttons.front().object);
    // From attempt 15 on, even attempts go through all buttons in turn: with three buttons,
    // attempt 16 taps index 8 % 3 = 2 and attempt 18 index 0. Odd attempts keep to the round
    // below, and as its length is odd they still meet every step: 15, 17, 19, 21 and 23 give 0, 2,
    // 4, 1 and 3.
    if (attempt >= TRIES_BEFORE_OTHER_BUTTONS && attempt % 2 == 0 && !buttons.empty())
        return {Move::Kind::Tap, buttons[attempt / 2 % buttons.size()].place};

    const int step = attempt % TRIES_IN_ROUND;
    if (const ReachableButton* green = FindByPicture(buttons, "popup/button_green");
        green && step < TRIES_FOR_GREEN)
        return {Move::Kind::Tap, green->place};
    // With a green button present, this is reached at step 3 only; without one, at steps 0 to 3.
    if (const ReachableButton* close = FindByPicture(buttons, "popup/button_close");
        close && step <= TRIES_FOR_GREEN)
        return {Move::Kind::Tap, close->place};
    if (step == TRIES_IN_ROUND - 1 && view)
        return {Move::Kind::BackKey};
    if (buttons.size() == 1)
        return {Move::Kind::Tap, buttons.front().place};
    if (buttons.empty())
        return {Move::Kind::Tap,
                Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2};
    // Several buttons, none of them known: wait, until the later attempts try them all.
    return {};
}

} // namespace vorpex
