#pragma once

#include "platform/ui/controls/Selectable.h"

#include <functional>
#include <string>
#include <string_view>

namespace vorpex
{

struct Keystroke;

/// A line of text that the player types. Lengths and positions are in UTF-16 units, like the game's text
/// limits.
class InputField : public Selectable
{
public:
    enum class ContentType { Standard, IntegerNumber, DecimalNumber, Alphanumeric, EmailAddress, Password };

    ListenerList<const std::string&> onValueChanged;
    ListenerList<const std::string&> onEditingEnded; // Return, the back key, or another control was chosen

    /// Asked for each typed character: answers the one to insert instead, or 0 to refuse it. Comes in place
    /// of the content type's own rule.
    using Validator = std::function<char32_t(std::string_view text, int position, char32_t typed)>;
    Validator validator;

    /// Answers Tab in the field that is being edited.
    static inline Listener<InputField&, const Keystroke&> onTab;

    const std::string& Text() const { return text; }
    void SetText(std::string_view argText);
    void SetTextSilently(std::string_view argText);

    int CharacterLimit() const { return characterLimit; } // 0: none
    void SetCharacterLimit(int limit);
    void SetContentType(ContentType type);

    /// Starts editing with all text selected, so that typing replaces it.
    void Activate();
    void Deactivate();
    bool IsEditing() const { return isEditing; }
    /// Answers this frame's keystrokes, up to Return. The event system calls it first: whoever answers a key
    /// needs the whole text.
    void TakeTyping();

    int CaretPosition() const { return caret; }
    void SetCaretPosition(int position);
    void SelectAll();

    bool Handles(PointerEventKind kind) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    bool HandleBackKey() override;
    bool UsesArrowKeys() const override { return isEditing; }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDeselected() override;
    void OnFrame(float seconds) override;

private:
    enum class Notify { Yes, No };
    enum class Selection { Keep, Drop };
    void Replace(std::u16string argText, Notify notify);
    void Insert(std::u32string_view typed);
    void Erase(int from, int to);
    char32_t Accepted(const std::u16string& before, int position, char32_t typed) const;
    void MoveCaret(int position, Selection selection);
    void AnswerKey(const Keystroke& stroke);
    int PlaceAt(const PointerEvent& event) const;
    void ShowText();
    void ShowCaret();
    RectTransform& Marker(Ref<RectTransform>& marker, const char* name, float alpha);

    std::u16string characters;
    std::string text; // `characters` as UTF-8
    int characterLimit = 0;
    ContentType contentType = ContentType::Standard;
    bool isEditing = false;
    int caret = 0;
    int selectionAnchor = 0;  // the selection lies between it and the caret
    std::string textBefore;   // restored when the back key cancels editing
    double lastCaretMove = 0; // time of the last move; the caret doesn't blink while moving
    float labelStart = 0;     // the label's position while the text fits without scrolling
    Ref<TextLabel> textLabel; // inside a mask, when texts can be longer than the field
    Ref<Graphic> placeholder; // shown while empty
    Ref<RectTransform> caretMarker;
    Ref<RectTransform> selectionMarker;
};
VORPEX_ENUM_NAMES(InputField::ContentType, Standard, IntegerNumber, DecimalNumber, Alphanumeric, EmailAddress,
                  Password);

} // namespace vorpex
