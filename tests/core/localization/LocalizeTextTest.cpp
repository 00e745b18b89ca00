/*
 * Each test places a TextLabel and a LocalizeText on the same stage object and reads the label
 * back to see what was written. A key takes effect when the object is activated, when an override
 * is set or reverted, or when the component is told of a language change. The current language is
 * static state of KESLocalization, so the fixture's destructor sets it back to "SYSTEM".
 */
#include "core/localization/LocalizeText.h"
#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "platform/base/Log.h"
#include "platform/ui/TextLabel.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct ALocalizedText : testing::Test {
    Stage stage;
    LogCapture log;
    SceneObject& object = stage.AddBox("Title", {0, 0, 400, 100});
    TextLabel& label = object.AddComponent<TextLabel>();

    LocalizeText& Add(LocKey key, LocalizeText::StringModification mod = {})
    {
        // The object sleeps while the component gets its key and modification, so that both are in
        // place when activation fills the label.
        object.SetActive(false);
        auto& text = object.AddComponent<LocalizeText>();
        text.locKeyId = key;
        text.stringMod = mod;
        object.SetActive(true);
        return text;
    }
    static void ChangeLanguageAndTell(LocalizeText& text, std::string_view languageCode)
    {
        // The component hears of the change before and after the switch, in this order.
        text.HandleLocalizationWillChange();
        KESLocalization::SetLanguage(languageCode);
        text.HandleLocalizationChanged();
    }
    ~ALocalizedText() override { KESLocalization::SetLanguage("SYSTEM"); }
};

TEST_F(ALocalizedText, ShowsItsKeyOrTheOneThatCodePutInItsPlace)
{
    LocalizeText& text = Add(LocKey::DOV_YES, LocalizeText::StringModification::ToUpper);
    EXPECT_EQ(label.Text(), "YES");
    text.SetOverrideId(LocKey::LEVEL_NUMBER, 12);
    EXPECT_EQ(label.Text(), "LEVEL 12");
    text.RevertOverride();
    EXPECT_EQ(label.Text(), "YES");
}

TEST_F(ALocalizedText, LeavesALabelToTheCodeThatOwnsIt)
{
    label.SetText("mine");
    object.SetActive(false);
    auto& text = object.AddComponent<LocalizeText>();
    text.locKeyId = LocKey::DOV_YES;
    text.isSetInCode = true;
    object.SetActive(true);
    ChangeLanguageAndTell(text, "DE");
    EXPECT_EQ(label.Text(), "mine");
    // An override writes the label even with isSetInCode, which has kept "mine" through activation
    // and a language change.
    text.SetOverrideId(LocKey::DOV_NO);
    EXPECT_EQ(label.Text(), "Nein");
}

TEST_F(ALocalizedText, FollowsTheLanguageWhenToldOrActivated)
{
    LocalizeText& text = Add(LocKey::DOV_YES);
    ChangeLanguageAndTell(text, "DE");
    EXPECT_EQ(label.Text(), "Ja");
    KESLocalization::SetLanguage("EN");
    // Nobody told the component, so the label keeps its German text until the object is activated
    // again.
    EXPECT_EQ(label.Text(), "Ja");
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(label.Text(), "Yes");
}

TEST_F(ALocalizedText, KeepsTheDesignersLetterSizes)
{
    AssetFolder assets(AssetFolder::Others::Visible);
    // The label's size tags replace those of the translation in order, whatever their case: 48
    // becomes 60 and 9 becomes 30. The third, 7, has no counterpart and stays.
    assets.Write("texts/en.json", R"({"texts": {
        "DOV_YES": "<size=48>Nivel</size> <SIZE=9>x <size=7>y"}})");
    KESLocalization::Restart();
    label.SetText("<Size=60>Level</size> <size=30>");
    Add(LocKey::DOV_YES);
    EXPECT_EQ(label.Text(), "<Size=60>Nivel</size> <size=30>x <size=7>y");
    KESLocalization::Restart();
}

TEST_F(ALocalizedText, WarnsWhenThereIsNoLabel)
{
    stage.AddBox("Lonely", {}).AddComponent<LocalizeText>().SetOverrideId(LocKey::DOV_YES);
    EXPECT_TRUE(log.Contains("No text component was found on the object Lonely"));
}

} // namespace
} // namespace vorpex
