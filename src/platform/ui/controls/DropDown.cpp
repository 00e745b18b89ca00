/*
 * Shows the chosen option in a caption and lets the player pick another from a list that exists
 * only while open. Opening puts a full-size catcher and a clone of the list template on the
 * canvas, then clones one toggle for each option. A tap on an entry closes the list and sets the
 * value; a tap on the catcher, the back key or disabling just closes it. Whether it is open is
 * read from the reference to the cloned list.
 */
#include "platform/ui/controls/DropDown.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/TouchCatcher.h"
#include "platform/ui/controls/Toggle.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(DropDown);

void DropDown::SetOptions(std::vector<std::string> argOptions)
{
    options = std::move(argOptions);
    // Entries of an open list hold indices into the old options, so the list has to go. The value
    // is then clamped to the new options without telling listeners.
    Close();
    SetValueSilently(value);
}

void DropDown::SetValue(int index)
{
    const int before = value;
    // No choice (-1) can be set only silently; here a negative index becomes 0.
    SetValueSilently(std::max(index, 0));
    if (value != before)
        onValueChanged(value);
}

void DropDown::SetValueSilently(int index)
{
    // With 3 options the range is -1 to 2. Without options it is -1 to 0, and ShowValue then shows
    // an empty caption rather than reading options[0].
    value = std::clamp(index, -1, std::max(static_cast<int>(options.size()) - 1, 0));
    ShowValue();
}

void DropDown::ShowValue()
{
    if (captionText)
        captionText->SetText(options.empty() || value < 0 ? "" : options[static_cast<std::size_t>(value)]);
}

void DropDown::Open()
{
    const Canvas* canvas = Canvas::Of(Object());
    if (IsOpen() || !IsInteractable() || !listTemplate || !canvas)
        return;
    const auto* entryTemplate = listTemplate->GetComponentInChildren<Toggle>(SceneObject::Inactive::Include);
    if (!entryTemplate)
        return;

    if (const Ref<EventSystem> events = EventSystem::Current())
        events->GiveBackKeyFirst(*this);

    // In front of everything, with a catcher behind it for taps elsewhere.
    SceneObject& catcher =
        SceneObject::Create("Close drop-down", &canvas->Object(), SceneObject::Space::Interface);
    catcher.GetRectTransform()->Stretch();
    catcher.AddComponent<TouchCatcher>();
    catcher.AddComponent<PointerTrigger>().On(PointerEventKind::Click) +=
        Listener<const PointerEvent&>(*this, [this](const PointerEvent&) { Close(); });
    blocker = catcher;

    // Cloned beside the template first, so that it takes the template's place, then moved to the
    // canvas with its world pose kept.
    SceneObject& opened = listTemplate->Clone(listTemplate->Parent());
    list = opened;
    opened.SetActive(true);
    opened.SetParent(&canvas->Object(), SceneObject::Pose::KeepWorld);

    auto* entry = opened.GetComponentInChildren<Toggle>(SceneObject::Inactive::Include);
    hoveredIndex = -1;
    for (std::size_t i = 0; i < options.size(); ++i)
        AddEntry(static_cast<int>(i), *entry);
    // This toggle was just the model for the entries and must not show up as one itself.
    entry->Object().Destroy();
}

void DropDown::AddEntry(int index, const Toggle& entryTemplate)
{
    SceneObject& object = entryTemplate.Object().Clone(entryTemplate.Object().Parent());
    const std::string& optionText = options[static_cast<std::size_t>(index)];
    object.SetName("Item " + std::to_string(index) + ": " + optionText);
    object.SetActive(true);
    if (auto* label = object.GetComponentInChildren<TextLabel>())
        label->SetText(optionText);
    auto& entry = *object.GetComponent<Toggle>();
    // Set silently, before the listener is added, so that filling the list chooses nothing.
    entry.SetIsOnSilently(index == value);
    // The new state is ignored: tapping the entry that is already on turns it off, which still
    // counts as choosing it and closes the list.
    entry.onValueChanged += Listener<bool>(*this, [this, index](bool) {
        Close();
        SetValue(index);
    });
    auto& trigger = object.GetOrAddComponent<PointerTrigger>();
    trigger.On(PointerEventKind::Enter) +=
        Listener<const PointerEvent&>(*this, [this, index](const PointerEvent&) { hoveredIndex = index; });
    trigger.On(PointerEventKind::Exit) +=
        Listener<const PointerEvent&>(*this, [this, index](const PointerEvent&) {
            // The next entry's Enter may come before this Exit; its index must then stay.
            if (hoveredIndex == index)
                hoveredIndex = -1;
        });
}

void DropDown::Close()
{
    // Each reference is emptied before its object is destroyed, so IsOpen is already false by
    // then, and closing twice does nothing.
    for (Ref<SceneObject>* object : {&list, &blocker})
        if (const Ref<SceneObject> closed = std::exchange(*object, nullptr))
            closed->Destroy();
}

bool DropDown::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::Click || Selectable::Handles(kind);
}

bool DropDown::HandleBackKey()
{
    const bool wasOpen = IsOpen();
    Close();
    return wasOpen;
}

void DropDown::OnPointerClick(const PointerEvent&)
{
    Open();
}

void DropDown::OnEnabled()
{
    Selectable::OnEnabled();
    if (listTemplate)
        listTemplate->SetActive(false);
    SetValueSilently(value);
}

void DropDown::OnDisabled()
{
    Selectable::OnDisabled();
    Close();
}

void DropDown::Describe(FieldVisitor& fields)
{
    Selectable::Describe(fields);
    VORPEX_FIELDS(fields, options, value, captionText, listTemplate);
}

} // namespace vorpex
