// The game's goals manager with its library, in a session without screens.
#include "core/localization/KESLocalization.h"
#include "framework/goals/DOVGoalLibrary.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/goals/GoalIcons.h"
#include "game/goals/LevelsAhead.h"
#include "game/goals/stats/GoalStatCompleteLevel.h"
#include "game/session/SessionFixture.h"
#include "platform/text/SpriteSet.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(GameGoals, UnlockWithTheDealOfLevelFour)
{
    SessionFixture game;
    // Levels are counted from 0, so this is level three and the deal of index 3 below is level
    // four.
    game.session().DealGame(2);
    EXPECT_FALSE(DOVGoalsManager::IsGoalsEnabled());
    game.session().OnGameLost();
    game.session().DealGame(3);
    EXPECT_TRUE(game.goals().shouldShowGoalsUnlockedPopup);
    const DOVGoalPtr first = game.goals().GetActiveGoalAtIndex(0);
    ASSERT_TRUE(first);
    // The goals appear during the deal, and the game being dealt already counts as started for
    // them.
    EXPECT_EQ(first->numGamesStartedWhileInProgress, 1);
    game.session().DealGame(4);
    EXPECT_EQ(game.goals().GetActiveGoalAtIndex(0), first);
    // The goal that replaces a skipped one arrives in the middle of a game, and that game has to
    // count for it too.
    game.goals().SkipGoalAtIndex(1);
    EXPECT_EQ(game.goals().GetActiveGoalAtIndex(1)->numGamesStartedWhileInProgress, 1) << "the one in play";
}

TEST(GameGoals, UnlockAtTheStartForAPlayerWhoIsFurtherAlready)
{
    std::optional<SessionFixture> game(std::in_place);
    game->session().DealGame(5);
    const auto save = game->Save();
    // Without this key the save looks like one from before the goals were unlocked, although the
    // player has already reached level index 5. The new session then has to unlock them by itself,
    // without a deal.
    save->DeleteKey("HaveGoalsBeenUnlocked");
    game.emplace(save.get());
    EXPECT_TRUE(game->goals().GetActiveGoalAtIndex(2));
    EXPECT_FALSE(game->goals().hasOldGoals());
}

TEST(GameGoals, PlayingAGoalKeepsTheProgressMadeAndDealsNoLockedLevel)
{
    SessionFixture game;
    game.session().DealGame(4);
    game.Step();
    const DOVGoalPtr pops = game.goals().GetActiveGoalAtIndex(0);
    // Shots are played until the first goal has moved, so this relies on its being a goal that
    // popping bubbles at this level advances.
    while (pops->GetProgressCurValue() == 0)
        game.PlayOneShot();
    const int progress = pops->GetProgressCurValue();
    game.goals().DealGameForGoal(pops.get());
    // Index 4 is the furthest level dealt so far, so the goal must not lead beyond it. No shots
    // used shows that a new game has begun, while the progress from the old one is kept.
    EXPECT_EQ(game.session().LevelIndex(), 4);
    EXPECT_EQ(game.session().TotalNumShotsUsed(), 0);
    EXPECT_EQ(pops->GetProgressCurValue(), progress);
}

// The library.

TEST(GameGoalLibrary, HasEnoughGoalsForEveryPlayerAndOneForEveryText)
{
    // With nothing but plain boards in two colours ahead, goals that need special bubbles can't
    // help, and each difficulty still has to offer at least seven.
    const LevelsAhead plainLevels({"R B"});
    SessionFixture game;
    const DOVGoalLibrary& library = *game.goals().goalLibrary;
    std::map<DOVGoal::GoalDifficulty, int> drawable;
    // The bool is added as 0 or 1. A difficulty whose goals are all unsuitable still gets an
    // entry, with 0, and fails the check instead of going unnoticed.
    for (const DOVGoalPtr& goal : library.allGoals)
        drawable[goal->difficulty] += DOVGoalLibrary::SuitsPlayer(*goal, 4, 0, {});
    EXPECT_THAT(drawable,
                testing::AllOf(testing::SizeIs(3), testing::Each(testing::Pair(testing::_, testing::Ge(7)))));

    std::set<std::string> unused;
    for (const EnumName& key : EnumNames<LocKey>::ROWS)
        if (key.name.starts_with("BUBBLE_GOAL_"))
            unused.emplace(key.name);
    for (const DOVGoalPtr& goal : library.allGoals) {
        // Each text in use is struck off, so what remains are the goal texts that no goal shows.
        // Those have to be exactly the two named below, and a new text without a goal would turn
        // up beside them.
        unused.erase(LocString::GetKeyName(goal->displayFormatString.locKey()));
        const auto* win = goal->GetGoalStatOfType<GoalStatCompleteLevel>();
        // A goal that is evaluated at game over alone doesn't follow single shots, so it must not
        // ask anything of the final one.
        const bool seesShots = !goal->onlyEvaluateOnGameOver;
        EXPECT_TRUE(seesShots || !win || win->finalShotRequirement == BubbleGoalFinalShotRequirement::None)
            << goal->name();
    }
    EXPECT_THAT(unused, testing::ElementsAre("BUBBLE_GOAL_COMPLETE_TOAST", "BUBBLE_GOAL_INFO_POPUP_DESC"));
}

TEST(GameGoalLibrary, EveryGoalReadsAsASentenceAndTheSameAfterALoad)
{
    const TemporaryDataFolder keepsTheLanguage;
    const LevelsAhead richLevels({"R B G Ra Rh Rf Ro * - ^ % \n ! D S I C"});
    SessionFixture game;
    game.session().DealGame(30);
    // English comes last, so it is the language left set when the loop ends.
    for (const char* language : {"DE", "EN"}) {
        KESLocalization::SetLanguage(language);
        for (const DOVGoalPtr& pattern : game.goals().goalLibrary->GetAllTemplates()) {
            SCOPED_TRACE(pattern->name());
            const DOVGoalPtr goal = DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*pattern);
            const std::string text = goal->GetGoalDisplayDescription();
            // Any of these characters in the finished text would be a placeholder or tag that
            // wasn't filled in.
            EXPECT_EQ(text.find_first_of("{}[$"), text.npos) << text;

            std::vector<std::string> params;
            for (const auto& stat : goal->stats)
                stat->GetDescriptionFormatParams(params);
            for (const std::string& param : params) // "a single shot" and "twice" are spelled out
                EXPECT_TRUE(text.find(param) != text.npos || param == "1" || param == "2") << text;

            KESDictionaryStorage save;
            goal->SaveMyData(save);
            // The flag is up just while the goal is created by name, as it would be for a saved
            // one, and is lowered before its data is loaded.
            game.goals().isLoadingGoals = true;
            const DOVGoalPtr loaded = game.goals().goalLibrary->CreateGoalInstanceForName(goal->name());
            game.goals().isLoadingGoals = false;
            loaded->LoadMyData(save);
            // The numbers are part of the sentence, so equal texts also show that the goal's
            // values came through the save.
            EXPECT_EQ(loaded->GetGoalDisplayDescription(), text);
        }
    }
}

TEST(GameGoalLibrary, EveryIconExistsWithAndWithoutSymbols)
{
    std::vector<std::string> tags;
    for (const EnumName& type : EnumNames<BubbleType>::ROWS)
        tags.push_back(GetFontSpriteTagForBubbleType(static_cast<BubbleType>(type.value)));
    for (const EnumName& type : EnumNames<BulletBubbleType>::ROWS)
        tags.push_back(GetFontSpriteTagForBulletType(static_cast<BulletBubbleType>(type.value)));
    constexpr std::string_view BY_NAME = "<sprite name=";
    // Tags that don't refer to a sprite by name can't be looked up below and are dropped.
    std::erase_if(tags, [&](const std::string& tag) { return !tag.starts_with(BY_NAME); });
    // Guards against an empty list, with which the loop over the tags would pass without checking
    // anything.
    EXPECT_GE(tags.size(), 16u); // new kinds may add theirs
    for (const char* path : {"sprites/BubbleIcons", "sprites/BubbleIconsWithSymbols"}) {
        const auto icons = AssetLibrary::Shared().Load<SpriteSet>(path);
        // Cuts off the opening part and the closing bracket, which leaves the bare sprite name to
        // look up.
        for (const std::string& tag : tags)
            EXPECT_TRUE(icons->Find(tag.substr(BY_NAME.size(), tag.size() - BY_NAME.size() - 1))) << tag;
        // Colour icons are found by number, so their places in both sprite sets have to follow the
        // values of the enum.
        for (const EnumName& color : EnumNames<BubbleColorNameID>::ROWS)
            EXPECT_EQ(icons->At(static_cast<int>(color.value))->name, Format("Bubble_{0}", color.name));
    }
}

} // namespace
} // namespace vorpex
