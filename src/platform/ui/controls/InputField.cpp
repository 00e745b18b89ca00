/*
 * Edits one line of text from keystrokes and pointer events, and draws the caret and selection
 * over a label. Keystrokes become insertions, erasures or caret moves; edits of the text end in
 * Replace, which keeps the UTF-16 characters, the UTF-8 copy, the caret and the label in step and
 * tells listeners. Activate begins editing and remembers the text, Deactivate ends it and reports
 * the result, and the back key restores the remembered text first. Caret and anchor are kept
 * between characters, so that no surrogate pair is split.
 */
#include "platform/ui/controls/InputField.h"

#include "platform/base/Text.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"

#include <cmath>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(InputField);

namespace
{

constexpr double BLINK_SECONDS = 0.6;
constexpr float CARET_WIDTH = 5;
constexpr char16_t PASSWORD_DOT = u'•';

bool IsReturn(std::string_view key)
{
    return key == "Return" || key == "Keypad Enter";
}

bool IsDigit(char32_t c)
{
    return c >= U'0' && c <= U'9';
}

bool IsAsciiLetter(char32_t c)
{
    return (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z');
}

bool IsLowSurrogate(char16_t unit)
{
    return unit >= 0xDC00 && unit <= 0xDFFF;
}

/// A place between characters: never inside a pair of surrogates.
int Snapped(const std::u16string& text, int position)
{
    // For a text of one letter and one surrogate pair (3 units), position 2 lies inside the pair
    // and becomes 1; position 9 becomes 3.
    const int inside = std::clamp(position, 0, static_cast<int>(text.size()));
    const auto index = static_cast<std::size_t>(inside);
    return index < text.size() && index > 0 && IsLowSurrogate(text[index]) ? inside - 1 : inside;
}

std::u16string UnitsOf(char32_t character)
{
    if (character < 0x10000)
        return {static_cast<char16_t>(character)};
    // U+1F600 has the offset 0xF600: its upper bits 0x3D give 0xD83D, its lower ten bits 0x200
    // give 0xDE00.
    const char32_t offset = character - 0x10000;
    return {static_cast<char16_t>(0xD800 + (offset >> 10)), static_cast<char16_t>(0xDC00 + (offset & 0x3FF))};
}

int NextPlace(const std::u16string& text, int position)
{
    // At the end of the text this answers one place beyond it; the callers clamp the result.
    const auto next = static_cast<std::size_t>(position) + 1;
    return next < text.size() && IsLowSurrogate(text[next]) ? position + 2 : position + 1;
}

} // namespace

void InputField::SetText(std::string_view argText)
{
    Replace(ToUtf16(argText), Notify::Yes);
}

void InputField::SetTextSilently(std::string_view argText)
{
    Replace(ToUtf16(argText), Notify::No);
}

void InputField::Replace(std::u16string argText, Notify notify)
{
    // The cut is snapped, so a surrogate pair that crosses the limit is dropped whole and the text
    // ends one unit short of it.
    if (characterLimit > 0 && argText.size() > static_cast<std::size_t>(characterLimit))
        argText.resize(static_cast<std::size_t>(Snapped(argText, characterLimit)));
    const bool isChanged = argText != characters;
    characters = std::move(argText);
    text = ToUtf8(characters);
    // Both places must fit the new text before ShowText, which draws the caret from them.
    caret = Snapped(characters, caret);
    selectionAnchor = Snapped(characters, selectionAnchor);
    ShowText();
    // Listeners get a copy, since one that sets the text again would change the string under the
    // others.
    if (isChanged && notify == Notify::Yes)
        onValueChanged(std::string(text));
}

void InputField::SetCharacterLimit(int limit)
{
    characterLimit = std::max(limit, 0);
    // Running the present text through Replace cuts it to the new limit, and listeners hear of it
    // only if something was cut.
    Replace(characters, Notify::Yes);
}

void InputField::SetContentType(ContentType type)
{
    contentType = type;
    ShowText();
}

void InputField::Activate()
{
    if (isEditing || !IsInteractable())
        return;
    isEditing = true;
    // Kept before the player can change anything; HandleBackKey puts it back.
    textBefore = text;
    RequestFrames();
    Select();
    SelectAll();
}

void InputField::Deactivate()
{
    if (!isEditing)
        return;
    // Cleared before the listeners run, so that a second call from one of them, or from losing the
    // selection, returns at once.
    isEditing = false;
    // Dropping the selection hides its marker in ShowCaret.
    selectionAnchor = caret;
    ShowCaret();
    onEditingEnded(std::string(text));
}

void InputField::SelectAll()
{
    selectionAnchor = 0;
    MoveCaret(static_cast<int>(characters.size()), Selection::Keep);
}

void InputField::SetCaretPosition(int position)
{
    MoveCaret(position, Selection::Drop);
}

void InputField::MoveCaret(int position, Selection selection)
{
    // Positions out of range are welcome: Left at the start passes -1 and stays at 0.
    caret = Snapped(characters, position);
    if (selection == Selection::Drop)
        selectionAnchor = caret;
    // Restarts the blinking in its visible half, so the caret can be seen while it moves.
    lastCaretMove = World::Current().Time().sinceStart;
    ShowCaret();
}

char32_t InputField::Accepted(const std::u16string& before, int position, char32_t typed) const
{
    // The text passed here already lacks the selection and holds the characters accepted before
    // this one, so the position fits it. A validator replaces the content type's rule altogether.
    if (validator)
        return validator(ToUtf8(before), position, typed);
    const auto isAbsent = [&before](char16_t unit) { return before.find(unit) == before.npos; };
    switch (contentType) {
    case ContentType::Standard:
    case ContentType::Password:
        return typed;
    case ContentType::IntegerNumber:
        // A minus is taken only at the very start and only once; selecting all and typing one
        // works, because the old minus is already erased from this text.
        return IsDigit(typed) || (typed == U'-' && position == 0 && isAbsent(u'-')) ? typed : 0;
    case ContentType::DecimalNumber:
        return IsDigit(typed) || (typed == U'-' && position == 0 && isAbsent(u'-')) ||
                       (typed == U'.' && isAbsent(u'.'))
                   ? typed
                   : 0;
    case ContentType::Alphanumeric:
        return IsDigit(typed) || IsAsciiLetter(typed) ? typed : 0;
    case ContentType::EmailAddress:
        if (typed == U'@')
            return isAbsent(u'@') ? typed : 0;
        return IsDigit(typed) || IsAsciiLetter(typed) ||
                       std::u32string_view(U"!#$%&'*+-/=?^_`{|}~.").find(typed) != std::u32string_view::npos
                   ? typed
                   : 0;
    }
    return 0;
}

void InputField::Insert(std::u32string_view typed)
{
    // All changes go into a copy, so that a refused input leaves the text and the selection as
    // they were. With "bc" selected in "abcd", typing "x" goes through "ad" to "axd" and leaves
    // the caret at 2.
    std::u16string changed = characters;
    const int from = std::min(caret, selectionAnchor);
    changed.erase(static_cast<std::size_t>(from),
                  static_cast<std::size_t>(std::abs(caret - selectionAnchor)));
    int index = from;
    for (const char32_t character : typed) {
        // Control characters are refused before a validator gets to see them.
        const char32_t accepted = character < U' ' ? 0 : Accepted(changed, index, character);
        if (accepted == 0)
            continue;
        const std::u16string units = UnitsOf(accepted);
        // The limit counts units, so a surrogate pair doesn't fit when one unit is left. Nothing
        // after the first character that doesn't fit is tried.
        if (characterLimit > 0 && changed.size() + units.size() > static_cast<std::size_t>(characterLimit))
            break;
        changed.insert(static_cast<std::size_t>(index), units);
        index += static_cast<int>(units.size());
    }
    if (index == from)
        return; // what the field refuses replaces nothing
    // Set before Replace, which snaps the caret to the new text and draws it there.
    caret = selectionAnchor = index;
    lastCaretMove = World::Current().Time().sinceStart;
    Replace(std::move(changed), Notify::Yes);
}

void InputField::Erase(int from, int to)
{
    // A selection takes the place of the given range, so Backspace and Delete both remove just the
    // selection.
    if (caret != selectionAnchor)
        std::tie(from, to) = std::minmax(caret, selectionAnchor);
    // Snapping lets Backspace remove a whole pair: with the caret at 3 behind a pair in units 1
    // and 2, from is 2 and becomes 1. At the start of the text, -1 becomes 0 and nothing is
    // erased.
    from = std::max(Snapped(characters, from), 0);
    std::u16string changed = characters;
    changed.erase(static_cast<std::size_t>(from), static_cast<std::size_t>(std::max(to - from, 0)));
    caret = selectionAnchor = from;
    lastCaretMove = World::Current().Time().sinceStart;
    Replace(std::move(changed), Notify::Yes);
}

void InputField::TakeTyping()
{
    if (!isEditing)
        return;
    for (const Keystroke& stroke : Input::TakeKeystrokes()) {
        // Return only stops the typing here. OnFrame sees the key go down and ends the editing.
        if (IsReturn(stroke.key))
            return; // what follows isn't meant for this field
        // The rest of the keystrokes is dropped too, because Tab may move the editing to another
        // field.
        if (stroke.key == "Tab")
            return onTab(*this, stroke);
        if (stroke.text.empty())
            AnswerKey(stroke);
        else
            Insert(ToUtf32(stroke.text));
    }
}

void InputField::OnFrame(float)
{
    if (!isEditing)
        return;
    TakeTyping(); // needed when the editing began in this frame
    // Checked after the typing, so that onEditingEnded reports what was typed before Return in the
    // same frame.
    if (Input::WentDown("Return") || Input::WentDown("Keypad Enter"))
        return Deactivate();
    ShowCaret();
}

void InputField::AnswerKey(const Keystroke& stroke)
{
    if (stroke.key.size() == 1)
        Input::Take(stroke.key); // otherwise the letter acts as a command if the field is left in this frame
    const int end = static_cast<int>(characters.size());
    // With Shift the anchor stays where it is and the selection stretches to the new caret.
    const Selection selection = stroke.isShiftHeld ? Selection::Keep : Selection::Drop;
    if (stroke.key == "Backspace")
        Erase(caret - 1, caret);
    else if (stroke.key == "Delete")
        Erase(caret, std::min(NextPlace(characters, caret), end));
    else if (stroke.key == "Left")
        MoveCaret(caret - 1, selection);
    else if (stroke.key == "Right")
        MoveCaret(NextPlace(characters, caret), selection);
    else if (stroke.key == "Home")
        MoveCaret(0, selection);
    else if (stroke.key == "End")
        MoveCaret(end, selection);
    else if (stroke.key == "A" && stroke.isControlHeld)
        SelectAll();
}

bool InputField::HandleBackKey()
{
    if (!isEditing)
        return false;
    // Restored before Deactivate, so that onEditingEnded reports the old text. Listeners of
    // onValueChanged hear of it as well if the text had changed.
    SetText(textBefore);
    Deactivate();
    return true;
}

bool InputField::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::Click || kind == PointerEventKind::Drag || Selectable::Handles(kind);
}

int InputField::PlaceAt(const PointerEvent& event) const
{
    // Without a label or camera, or with a flattened label, the caret's own position is answered,
    // so it stays put.
    if (!textLabel || !event.camera)
        return caret;
    const auto point = ScreenPointToLocalPoint(textLabel->GetRectTransform(), event.position, *event.camera);
    return point ? textLabel->Layout().CharacterAt(*point) : caret;
}

void InputField::OnPointerDown(const PointerEvent& event)
{
    // The tap that starts editing must not place the caret, since its click selects all text.
    // Later presses place it and drop the selection.
    const bool wasEditing = isEditing;
    Selectable::OnPointerDown(event);
    if (wasEditing)
        SetCaretPosition(PlaceAt(event));
}

void InputField::OnPointerClick(const PointerEvent&)
{
    Activate();
}

void InputField::OnDrag(const PointerEvent& event)
{
    // The press has set the anchor, so dragging selects from there to the pointer.
    if (isEditing)
        MoveCaret(PlaceAt(event), Selection::Keep);
}

void InputField::OnDeselected()
{
    Deactivate();
}

void InputField::OnEnabled()
{
    Selectable::OnEnabled();
    if (textLabel) {
        TextStyle& style = textLabel->ChangeStyle();
        style.hasTags = false; // what players type is shown as it is
        style.wraps = false;
        // ShowCaret scrolls the label away from this position, so it has to be read before the
        // text is shown.
        labelStart = textLabel->GetRectTransform().AnchoredPosition().x;
    }
    // Only the UTF-8 text is among the described fields; the UTF-16 characters are built from it
    // here, and the character limit is applied.
    Replace(ToUtf16(text), Notify::No);
}

void InputField::OnDisabled()
{
    Selectable::OnDisabled();
    Deactivate();
}

void InputField::ShowText()
{
    // A password gets one dot for each UTF-16 unit, so the label's text is as long as `characters`
    // and caret positions count alike in both.
    if (textLabel)
        textLabel->SetText(contentType == ContentType::Password
                               ? ToUtf8(std::u16string(characters.size(), PASSWORD_DOT))
                               : text);
    if (placeholder)
        placeholder->SetEnabled(characters.empty());
    ShowCaret();
}

RectTransform& InputField::Marker(Ref<RectTransform>& marker, const char* name, float alpha)
{
    // Made on first use, as a child of the label so that it scrolls along with the text. The label
    // must exist; ShowCaret checks that.
    if (!marker) {
        SceneObject& object = SceneObject::Create(name, &textLabel->Object(), SceneObject::Space::Interface);
        auto& image = object.AddComponent<Image>();
        image.color = textLabel->color * Color{1, 1, 1, alpha};
        image.takesTouches = false;
        marker = object.GetRectTransform();
        // With the pivot in the lower left corner, ShowCaret can place that corner and let the
        // size grow to the right and upwards.
        marker->SetPivot({0, 0});
    }
    return *marker;
}

void InputField::ShowCaret()
{
    // A field that was never edited gets no markers. Once they exist, this goes on after editing
    // too, to hide them and scroll the label back.
    if (!textLabel || (!isEditing && !caretMarker))
        return;
    const TextLayout& layout = textLabel->Layout();
    const Vector2 place = layout.CursorAt(caret);
    const Vector2 anchor = layout.CursorAt(selectionAnchor);
    const float fontSize = textLabel->Style().size;
    const Rect rect = textLabel->GetRectTransform().GetRect();

    const double sinceMove = World::Current().Time().sinceStart - lastCaretMove;
    const auto show = [&](RectTransform& marker, float from, float width, bool isVisible) {
        // The marker starts a fifth of the font size lower than the cursor's place, to cover
        // letters that reach below the line: 8 units for a size of 40.
        const Vector2 corner{from, place.y - fontSize * 0.2f};
        marker.SetAnchoredPosition(corner - rect.Center());
        marker.SetSizeDelta({width, fontSize});
        marker.Object().SetActive(isVisible);
    };
    show(Marker(selectionMarker, "Selection", 0.3f), std::min(place.x, anchor.x),
         std::abs(place.x - anchor.x), isEditing && caret != selectionAnchor);
    // Visible for the first 0.6 of every 1.2 seconds since the last move: shown at 0.5, hidden at
    // 0.7, shown again at 1.3.
    show(Marker(caretMarker, "Caret", 1), place.x - CARET_WIDTH / 2, CARET_WIDTH,
         isEditing && std::fmod(sinceMove, 2 * BLINK_SECONDS) < BLINK_SECONDS);

    // A text longer than the field moves so that the caret stays in view.
    const float beyond = std::max(place.x + CARET_WIDTH - rect.Max().x, 0.0f);
    RectTransform& label = textLabel->GetRectTransform();
    // With the right edge at 300 and the caret at 340, the label moves 340 + 5 - 300 = 45 to the
    // left. Caret and edge are both in the label's own space, so the shift doesn't add up from
    // frame to frame.
    label.SetAnchoredPosition({labelStart - (isEditing ? beyond : 0), label.AnchoredPosition().y});
}

void InputField::Describe(FieldVisitor& fields)
{
    Selectable::Describe(fields);
    VORPEX_FIELDS(fields, text, characterLimit, contentType, textLabel, placeholder);
}

} // namespace vorpex
