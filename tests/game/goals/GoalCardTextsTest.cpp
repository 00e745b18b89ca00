// The walk over the popups sees only the three goals of one day.
#include "framework/goals/DOVGoalLibrary.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/goals/LevelsAhead.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/TextLabel.h"
#include "support/GameStage.h"
#include "support/Languages.h"
#include "support/PopupFaults.h"
#include "support/ShownParts.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// Writes the text of each template into cards that are really on screen, so goals that today's
// draw left out are tried as well.
TEST(GoalCards, HoldEveryGoalInEveryLanguageInReadableLetters)
{
    constexpr float TWELVE_DP = 69; // on the narrowest phone
    const LevelsAhead richLevels({"R B G Ra Rh Rf Ro * - ^ % \n ! D S I C"});
    GameStage<Stage> game(30);
    BubbleGoalsManager& goals = *BubbleGoalsManager::gameInstance();
    goals.OnGoalsTutorialWasShown();
    // With slot 1 reached and another still open, both looks of a card are on the screen at once.
    goals.GetActiveGoalAtIndex(1)->SetCurrentGoalState(DOVGoal::GoalState::AwardedAndSeen);
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    ui.ShowGoalsUI();
    game.Frames(20, 0.1f);

    // The key is the object's name, so cards of the same look overwrite each other: three cards
    // leave two entries, Description and DoneDescription.
    std::map<std::string, TextLabel*> labels; // of an open goal, and of a reached one
    for (TextLabel* label : TopView().GetComponentsInChildren<TextLabel>())
        if (label->IsActive() && label->Object().Name().ends_with("Description"))
            labels[label->Object().Name()] = label;
    ASSERT_EQ(labels.size(), 2u);

    for (const std::string& language : LanguageCodes()) {
        // Must live until the templates are through, since the goal below makes its text while
        // this language is chosen.
        const ChosenLanguage chosen(language);
        for (const DOVGoalPtr& pattern : goals.goalLibrary->GetAllTemplates()) {
            const std::string text =
                DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*pattern)->GetGoalDisplayDescription();
            for (const auto& [name, label] : labels) {
                label->SetText(text);
                EXPECT_THAT(FindPopupFaults(label->Object()), testing::IsEmpty());
                // The size is read from the layout after the text is set, so it is the size this
                // very text gets.
                EXPECT_GE(label->Layout().FontSize(), TWELVE_DP) << name << ": " << text;
            }
        }
    }
}

} // namespace
} // namespace vorpex
