/*
 * Checks text entry and the drop-down list through posted keys, typed text and taps. Both kinds of
 * test share one log: listeners append each event to it, and Heard() hands it over and empties it,
 * so an expectation covers only what happened since the last one. The input field is tested for
 * editing, for the characters it refuses and for the keys it keeps from the rest of the program;
 * the drop-down for opening, choosing and the ways to close without a choice.
 */
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/DropDown.h"

#include "platform/base/Log.h"
#include "platform/ui/TextLabel.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct AnInputField : testing::Test {
    // The extra fields are pasted behind the textLabel entry, so they have to begin with a comma.
    // The listeners are attached after the object is built, which keeps its initial text out of
    // the log.
    InputField& Make(const std::string& fields = "")
    {
        InputField& field =
            *stage
                 .Make(R"({ "anchors": "bottom left", "pivot": "bottom left", "size": [1000, 100],
            "TouchCatcher": {}, "InputField": { "textLabel": "Label")" +
                       fields + R"( },
            "children": [{ "name": "Label", "anchors": "stretch", "TextLabel": {} }] })")
                 .GetComponent<InputField>();
        field.onValueChanged += Listener<const std::string&>(
            field, [this](const std::string& text) { log += "changed:" + text + " "; });
        field.onEditingEnded += Listener<const std::string&>(
            field, [this](const std::string& text) { log += "ended:" + text + " "; });
        return field;
    }
    std::string Heard() { return std::exchange(log, {}); }
    std::string log; // outlives the stage, whose objects speak to the last
    Stage stage;
};

TEST_F(AnInputField, AnswersTheKeystrokesOfASlowFrameInTheirOrder)
{
    InputField& field = Make();
    stage.Tap(field.Object());
    const auto press = [](std::string_view key) {
        Input::PostKey(key, true);
        Input::PostKey(key, false);
    };
    // Everything up to Frames() is queued for a single frame. In order it gives anx, an, anma,
    // then n before the last a for anmna, then anmna!?. and, after three backspaces, anmna again.
    // Handling all text before all keys, or the reverse, would end differently.
    Input::PostText("anx");
    press("Backspace");
    press("M");
    Input::PostText("ma");
    press("Left");
    Input::PostText("n");
    press("End");
    Input::PostText("!?.");
    // Three presses without a release stand for a key held down, and each has to delete one
    // character.
    for (int repeat = 0; repeat < 3; ++repeat)
        Input::PostKey("Backspace", true);
    // Return ends the editing in the middle of the queue, so the R behind it must no longer reach
    // the text.
    press("Return");
    Input::PostText("R");
    stage.Frames();
    EXPECT_EQ(field.Text(), "anmna");
    EXPECT_FALSE(field.IsEditing());
    EXPECT_FALSE(Input::WentDown("M")) << "a typed letter is no command";
}

TEST_F(AnInputField, TakesWhatIsTypedWhileItIsEdited)
{
    InputField& field = Make(R"(, "text": "Anna")");
    stage.Type("ignored");
    EXPECT_EQ(field.Text(), "Anna");
    stage.Tap(field.Object());
    EXPECT_TRUE(field.IsEditing());
    stage.Type("Zoë");
    EXPECT_EQ(Heard(), "changed:Zoë ") << "typing replaces the selected text";
    stage.Key("Left");
    // The emoji takes two 16-bit units, so the caret stands at 3 + 2 = 5. The single Backspace
    // that follows has to remove both units, or half a character would stay behind.
    stage.Type("n😀");
    EXPECT_EQ(field.Text(), "Zon😀ë");
    EXPECT_EQ(field.CaretPosition(), 5) << "in 16-bit units";
    stage.Key("Backspace");
    stage.Key("Home");
    stage.Key("Delete");
    EXPECT_EQ(field.Text(), "onë");
    Heard();
    stage.Key("Return");
    EXPECT_EQ(Heard(), "ended:onë ");
    EXPECT_FALSE(field.IsEditing());

    stage.Tap(field.Object());
    stage.Type("x");
    bool reachesScreen = false;
    // Runs after each frame and remembers whether Escape was visible there. It watches the release
    // as well as the press, since a field that hid only the press would still let the screen hear
    // the key.
    stage.world.AfterFrames([&] { reachesScreen |= Input::WentDown("Escape") || Input::WentUp("Escape"); });
    // Escape brings back the text from before the editing, which counts as a change, and then
    // reports the end.
    stage.Key("Escape");
    EXPECT_EQ(Heard(), "changed:x changed:onë ended:onë ");
    EXPECT_FALSE(reachesScreen) << "the first press of the back key only ends the editing";
    stage.Key("Escape");
    EXPECT_TRUE(reachesScreen);

    stage.Tap(field.Object());
    stage.Tap({500, 2000});
    EXPECT_EQ(Heard(), "ended:onë ") << "a tap elsewhere ends it";
    field.SetTextSilently("quiet");
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(field.Object().FindChild("Label")->GetComponent<TextLabel>()->Text(), "quiet");
}

TEST_F(AnInputField, RefusesWhatDoesNotBelong)
{
    // The limit counts 16-bit units: a, emoji and b make 1 + 2 + 1 = 4, so the second emoji is
    // refused. A minus passes only at the front of a number, a decimal point and an @ only once.
    // Refused characters are skipped and the typing goes on after them.
    const struct {
        const char* fields;
        const char* typed;
        const char* text;
    } examples[] = {
        {R"(, "characterLimit": 4)", "a😀b😀", "a😀b"},
        {R"(, "contentType": "IntegerNumber")", "-1a-2.3", "-123"},
        {R"(, "contentType": "DecimalNumber")", "1.2.3-", "1.23"},
        {R"(, "contentType": "Alphanumeric")", "Ab 1_é", "Ab1"},
        {R"(, "contentType": "EmailAddress")", "a b@c@d.e", "ab@cd.e"},
        {R"(, "contentType": "Standard")", "<b>\n\t1", "<b>1"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.fields);
        InputField& field = Make(example.fields);
        field.Activate();
        stage.Type(example.typed);
        EXPECT_EQ(field.Text(), example.text);
        field.Object().Destroy();
    }
    InputField& number = Make(R"(, "contentType": "IntegerNumber", "text": "29")");
    // The tap selects the whole text, so a refused letter that still deleted the selection would
    // leave the field empty.
    stage.Tap(number.Object());
    stage.Type("a");
    EXPECT_EQ(number.Text(), "29") << "nor does it replace what is selected";
    number.Object().Destroy();
    InputField& field = Make();
    // The validator returns the character to insert, which may differ from the typed one, and 0 to
    // refuse it.
    field.validator = [](std::string_view, int, char32_t typed) {
        return typed == U'a' ? U'A' : typed == U'b' ? 0 : typed;
    };
    field.Activate();
    stage.Type("abc");
    EXPECT_EQ(field.Text(), "Ac");
}

TEST_F(AnInputField, ADropDownOffersItsEntriesAndClosesAgain)
{
    SceneObject& object = stage.Make(
        R"({ "anchors": "bottom left", "pivot": "bottom left", "size": [1000, 100], "position": [0, 2000],
        "TouchCatcher": {}, "DropDown": { "options": ["Red", "Green", "Blue"], "value": 1, "captionText": "Caption", "listTemplate": "List" },
        "children": [
            { "name": "Caption", "anchors": "stretch", "TextLabel": {} },
            { "name": "List", "anchors": "bottom stretch", "pivot": "top", "size": [0, 300], "VerticalLayoutGroup": { "stretchesChildWidths": true },
              "children": [{ "name": "Entry", "size": [100, 100], "TouchCatcher": {}, "Toggle": {},
                "children": [{ "name": "Label", "anchors": "stretch", "TextLabel": {} }] }] } ] })");
    auto& dropDown = *object.GetComponent<DropDown>();
    dropDown.onValueChanged +=
        Listener<int>(dropDown, [this](int value) { log += std::to_string(value) + " "; });
    // The list hangs from the lower edge of the control at 2000, and its entries are 100 high, so
    // the middle of row 0 lies at 1950 and each further row 100 lower.
    const auto entry = [&](float row) {
        return Vector2{500, 1950 - row * 100} * stage.canvas->ScaleFactor();
    };
    EXPECT_EQ(object.FindChild("Caption")->GetComponent<TextLabel>()->Text(), "Green");
    // The list is still closed, so a tap where an entry would stand must not choose it.
    stage.Tap(entry(2));
    EXPECT_EQ(Heard(), "");

    stage.Tap(object);
    EXPECT_TRUE(dropDown.IsOpen());
    // Moves the pointer without pressing, which has to mark the entry but not choose it.
    Input::PostPointer(entry(2));
    stage.Frames();
    EXPECT_EQ(dropDown.HoveredIndex(), 2);
    stage.Tap(entry(0));
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(Heard(), "0 ");
    EXPECT_EQ(object.FindChild("Caption")->GetComponent<TextLabel>()->Text(), "Red");

    stage.Tap(object);
    stage.Tap({500, 1800});
    EXPECT_FALSE(dropDown.IsOpen()) << "a tap beside the list closes it";

    stage.Tap(object);
    // A press on an entry that is released elsewhere chooses nothing. The log read at the end
    // proves it, as it holds only the later 2.
    stage.Press(entry(1));
    stage.Release({500, 1800}); // thought better of it
    Input::PostKey("Escape", true);
    stage.Frames();
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_FALSE(Input::WentDown("Escape")) << "the screen behind it doesn't hear the key";
    // The value is clamped to the last index, 2, and the event carries the clamped value.
    dropDown.SetValue(7);
    EXPECT_EQ(dropDown.Value(), 2);
    EXPECT_EQ(Heard(), "2 ");
}

} // namespace
} // namespace vorpex
