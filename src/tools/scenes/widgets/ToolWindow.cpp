/*
 * Runs what all tools share around their boards: the status line, the guard against double-clicks,
 * and the rules for hot keys and the Tab key. Other widgets find the window among their parents:
 * dialogs call EndDoubleClick whenever they are shown or hidden, and tabs leave the current tool
 * through the window's `tool`. That member has to be set before a tab is clicked.
 */
#include "tools/scenes/widgets/ToolWindow.h"

#include "core/ui/widgets/TouchShield.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/DropDown.h"
#include "platform/ui/controls/InputField.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/widgets/ToolColors.h"
#include "tools/scenes/widgets/ToolDialog.h"
#include "tools/scenes/widgets/ToolDiscardDialog.h"
#include "tools/scenes/widgets/ToolFileDialog.h"

namespace vorpex
{

VORPEX_COMPONENT(ToolWindow);
VORPEX_COMPONENT(ToolTab);

void ToolWindow::OnCreated()
{
    // One handler serves all fields. It is assigned, not added, so a new window's handler replaces
    // the one before.
    InputField::onTab = Bind<&ToolWindow::FixTabNavigation>(*this);
}

void ToolWindow::ShowStatus(std::string text)
{
    statusText->SetText(std::move(text));
    statusText->color = ToolColors::QUIET_TEXT;
}

void ToolWindow::ShowProblem(std::string text)
{
    statusText->SetText(std::move(text));
    statusText->color = ToolColors::WARNING;
}

void ToolWindow::ShowLastingProblem(std::string text)
{
    // Compared before the stored text changes. If "A" is still shown, an empty text clears the
    // line; if "Saved ..." has taken its place, that stays.
    const bool isShown = !lastingProblem.empty() && statusText->Text() == lastingProblem;
    lastingProblem = std::move(text);
    if (isShown || !lastingProblem.empty())
        ShowProblem(lastingProblem);
}

void ToolWindow::ShowLoaded(const Path& file)
{
    ShowStatus("Loaded " + BubbleToolsUtil::GetPathRelativeToProjectRoot(file));
}

void ToolWindow::ShowSaved(const Path& file)
{
    ShowStatus("Saved " + BubbleToolsUtil::GetPathRelativeToProjectRoot(file));
}

void ToolWindow::EndDoubleClick()
{
    constexpr float REACH = 50; // a click farther away is another one
    const Ref<Canvas> canvas = *Object().GetComponentInChildren<Canvas>();
    // The shield is cut down to a small square at the pointer, so that clicks elsewhere get
    // through, and it goes by itself after the time of a double tap. If the pointer has no point
    // on the canvas, the square sits in the middle.
    SceneObject& shield = TouchShield::Raise(canvas->Object());
    const auto spot = ScreenPointToLocalPoint(*canvas->Object().GetRectTransform(), Input::PointerPosition(),
                                              *canvas->SeenBy());
    RectTransform& place = *shield.GetRectTransform();
    place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    place.SetSizeDelta({REACH, REACH});
    place.SetAnchoredPosition(spot.value_or(Vector2()));
    shield.DestroyAfter(TouchShield::SECONDS_OF_A_DOUBLE_TAP);
}

bool ToolWindow::IsDialogShown() const
{
    // This counts on the search passing over inactive objects, since hidden dialogs are still in
    // the tree.
    return !Object().GetComponentsInChildren<ToolDialog>().empty();
}

bool ToolWindow::AreHotKeysAllowed() const
{
    const Ref<EventSystem> events = EventSystem::Current();
    // Nothing may be selected. The casts below turn null into null, so they need no check of their
    // own.
    const Selectable* selected = events ? events->Selected() : nullptr;
    const auto* field = dynamic_cast<const InputField*>(selected);
    const auto* list = dynamic_cast<const DropDown*>(selected);
    return !(field && field->IsEditing()) && !(list && list->IsOpen()) && !IsDialogShown();
}

bool ToolWindow::WasHotKeyPressed(std::string_view key) const
{
    constexpr const char* MODIFIERS[] = {"Left Ctrl", "Right Ctrl", "Left Alt",
                                         "Right Alt", "Left GUI",   "Right GUI"};
    const auto wasHeld = [](const char* modifier) {
        return Input::IsDown(modifier) || Input::WentUp(modifier); // a slow frame may see a whole Ctrl+A
    };
    // The search for open dialogs comes last, so it runs only in a frame in which the key went
    // down.
    return Input::WentDown(key) && std::ranges::none_of(MODIFIERS, wasHeld) && AreHotKeysAllowed();
}

/// False below a dialog, and where a list has been scrolled on.
static bool IsInReach(const InputField& field)
{
    // Only the field's centre is tested. What is hit there must belong to this very field, so one
    // whose middle is covered is skipped even if its edge can be seen.
    const Camera& camera = *Canvas::Of(field.Object())->SeenBy();
    const SceneObject* hit = EventSystem::ObjectAt(ScreenRectOf(field.GetRectTransform(), camera).Center());
    return hit && hit->GetComponentInParents<InputField>() == &field;
}

void ToolWindow::FixTabNavigation(InputField& field, const Keystroke& tab)
{
    Input::Take(tab.key); // a hot key of some tools
    if (!IsInReach(field))
        return;
    std::vector<InputField*> fields = Object().GetComponentsInChildren<InputField>();
    // The field's place in the order is kept, not its address: after Deactivate, `field` may be
    // gone.
    const std::size_t index = std::ranges::find(fields, &field) - fields.begin();
    field.Deactivate(); // a new quantity makes all lines of the phase list anew, with their fields
    fields = Object().GetComponentsInChildren<InputField>();
    // One step back is size - 1 steps forward, which keeps the unsigned index from going below 0.
    // With 4 fields, Shift and Tab on the first tries 3, 2, 1 and then 0, the same place again.
    const std::size_t step = tab.isShiftHeld ? fields.size() - 1 : 1;
    for (std::size_t i = 1; i <= fields.size(); ++i) {
        InputField& next = *fields[(index + i * step) % fields.size()];
        if (IsInReach(next))
            return next.Activate();
    }
}

void ToolWindow::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, scene, fileDialog, discardDialog, statusText);
}

void ToolTab::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, scene);
}

void ToolTab::OnCreated()
{
    ToolWindow* window = Object().GetComponentInParents<ToolWindow>();
    // The tab of the tool that is already open gets the accent colour and no listener.
    if (window->scene == scene) {
        Object().GetComponent<Image>()->color = ToolColors::ACCENT;
        return;
    }
    const auto open = [this, window] {
        if (!BubbleToolsUtil::OpenScene(scene))
            window->ShowProblem("That tool can't be opened; the log tells why.");
    };
    // `tool` is read at the click, not now, since it may not be set yet. The other scene opens
    // only when Leave runs what it is given.
    Object().GetComponent<Button>()->onClick += {*window, [window, open] { window->tool->Leave(open); }};
}

} // namespace vorpex
