/*
 * Checks that the symbols popup appears once, from highest level 9 on, and that a failed attempt
 * doesn't use it up. The settings are a singleton that outlives each round's session, so the rows
 * of the table build on each other and their order matters.
 */
#include "game/session/BubbleUserSettings.h"

#include "game/session/SessionFixture.h"

namespace vorpex
{
namespace
{

TEST(UserSettings, KeepTheSymbolsPopupUntilItHasShown)
{
    struct Popups : Referable, NoPopups {
        bool hasPopup = false;
        bool ShowSymbolsInfoPopup() override { return hasPopup; }
    } popups;
    BubbleUserSettings& settings = BubbleUserSettings::instance();
    KESDictionaryStorage save;
    const struct {
        const char* why;
        int highestLevel;
        bool hasPopup;
        bool isShown;
    } examples[] = {
        {"too early", 8, true, false},
        {"nothing to show", 9, false, false},
        {"now", 9, true, true},
        {"never again", 20, true, false},
    };
    for (const auto& example : examples) {
        save.SetInt("HighestLevelIndex", example.highestLevel);
        SessionFixture game(&save);
        // Replaced after the fixture has started, so its start-up still uses its own screens.
        game.session().stage.popups = popups;
        popups.hasPopup = example.hasPopup;
        EXPECT_EQ(settings.AttemptToShowSymbolsInfoPopup(), example.isShown) << example.why;
    }
    // The singleton outlives this test, and later ones in the same process would otherwise find
    // the popup used up.
    settings.willShowSymbolsPopup = true;
}

} // namespace
} // namespace vorpex
