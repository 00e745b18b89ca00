/*
 * Keeps two text fields and two numbers of the tool's gameBoard in step, in both directions.
 * Typing goes to the board at once through the listeners, and every frame brings the board's
 * numbers back into the fields. So a number that other code changes on the board shows up here
 * without a call.
 */
#include "platform/base/Numbers.h"
#include "platform/scene/Describe.h"
#include "platform/ui/controls/InputField.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"

namespace vorpex
{

/// Shows the shots and the forced level number of a tool's board, and changes them as the designer types.
class LevelNumberFields : public Component
{
public:
    void Describe(FieldVisitor& fields) override
    {
        VORPEX_REQUIRED_FIELDS(fields, tool, bubblesAllowedInput, forcedLevelNumInput);
    }

protected:
    void OnCreated() override
    {
        bubblesAllowedInput->onValueChanged += Bind<&LevelNumberFields::OnShotsTyped>(*this);
        forcedLevelNumInput->onValueChanged += Bind<&LevelNumberFields::OnLevelNumberTyped>(*this);
        RequestFrames();
    }

    void OnFrame(float) override
    {
        // Stands still while the designer types, so it holds the number from before: whoever
        // clears a field that said 30 has 30 shots again.
        if (!bubblesAllowedInput->IsEditing())
            shotsBeforeTyping = tool->gameBoard.totalBulletsAllowed;
        Show(*bubblesAllowedInput, tool->gameBoard.totalBulletsAllowed);
        Show(*forcedLevelNumInput, tool->gameBoard.forcedLevelNumber);
    }

private:
    static void Show(InputField& field, int number)
    {
        // A field being edited is left alone, or a half-typed text such as "-" would be replaced
        // in the next frame.
        if (const std::string text = std::to_string(number); !field.IsEditing() && field.Text() != text)
            field.SetTextSilently(text);
    }

    void OnShotsTyped(const std::string& text)
    {
        tool->gameBoard.totalBulletsAllowed = ParseInt(text).value_or(shotsBeforeTyping);
    }

    void OnLevelNumberTyped(const std::string& text)
    {
        // Text that is no number means -1 here, not the number from before.
        tool->gameBoard.forcedLevelNumber = ParseInt(text).value_or(-1);
    }

    Ref<BubbleToolsControllerBase> tool;
    Ref<InputField> bubblesAllowedInput;
    Ref<InputField> forcedLevelNumInput;
    int shotsBeforeTyping = -1;
};

VORPEX_COMPONENT(LevelNumberFields);

} // namespace vorpex
