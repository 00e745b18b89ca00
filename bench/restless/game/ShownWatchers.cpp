#include "GameWatchers.h"

#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/hud/ButtonPowerUp.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/base/Format.h"
#include "platform/text/WorldText.h"
#include "platform/ui/CanvasGroup.h"
#include "support/ShownParts.h"

#include <cstdlib>

namespace vorpex
{
namespace
{

std::optional<int> NumberIn(const std::string& text)
{
    std::string digits;
    for (const char letter : text)
        if (letter >= '0' && letter <= '9')
            digits += letter;
    return digits.empty() ? std::nullopt : std::optional(std::atoi(digits.c_str()));
}

template <class Text> std::optional<int> NumberAt(const SceneObject& root, std::string_view part)
{
    const SceneObject* found = FindShown(root, part);
    const Text* text =
        found && CanvasGroup::AlphaAt(*found) > 0.1f ? found->GetComponentInChildren<Text>() : nullptr;
    return text ? NumberIn(text->Text()) : std::nullopt;
}

BubbleGameLogic& Session()
{
    return *BubbleGameLogic::instance;
}

std::optional<int> InHeader(std::string_view part)
{
    const Ref<BubbleGameScreenHeaderController> header = BubbleUIManager::gameInstance()->GameScreenHeader();
    return Session().IsGameInProgress() ? NumberAt<TextLabel>(header->Object(), part) : std::nullopt;
}

int BubblesOnBoard()
{
    int count = 0;
    Session().ActiveBoardModel()->ForEachBubble([&count](const BubblePtr&) { ++count; });
    return count;
}

/// "The number runs to and fro", or it stays wrong.
class NumbersAreRight : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_COUNT = 7;
        for (Number& number : numbers) {
            const std::optional<int> shown = number.shown();
            const int truth = shown ? number.truth() : 0;
            const std::optional<int> before = std::exchange(number.lastShown, shown);
            if (truth != std::exchange(number.lastTruth, truth) || !before || !shown) {
                number.since = senses.now;
                continue;
            }
            if (std::abs(*shown - truth) > std::abs(*before - truth))
                return Format("the {0} went from {1} to {2}, but should be {3}", number.name, *before, *shown,
                              truth);
            if (*shown != truth && senses.now > number.since + SECONDS_TO_COUNT) {
                number.since = senses.now + 60; // told once in a while
                return Format("the {0} stayed at {1}, but should be {2}", number.name, *shown, truth);
            }
        }
        return {};
    }

    struct Number {
        const char* name;
        std::optional<int> (*shown)();
        int (*truth)();
        std::optional<int> lastShown;
        int lastTruth = 0;
        double since = 0;
    };
    Number numbers[4] = {
        {"score", [] { return InHeader("Score"); }, [] { return Session().Score().currentTotalScore(); }},
        {"number of bubbles", [] { return InHeader("BubblesLeft"); }, &BubblesOnBoard},
        {"number of shots",
         [] {
             const Ref shooter = BubbleGameplayScreen::Instance()->GetShootingWidgetView();
             return Session().IsGameInProgress() ? NumberAt<WorldText>(shooter->Object(), "Count")
                                                 : std::nullopt;
         },
         [] { return Session().CurrentNumOfBullets(); }},
        {"number of coins",
         [] { return NumberAt<TextLabel>(BubbleInventoryHeaderController::Instance()->Object(), "Number"); },
         [] { return BubbleInventoryManager::instance->GetCurrentCoinCount(); }},
    };
};

/// "It showed me a laser, but I had none."
class PowerUpsAreRight : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_FILL = 5;
        if (senses.screen != "level" || !Session().IsGameInProgress())
            return {};
        for (const ButtonPowerUp* button : BubbleGameplayScreen::Instance()
                                               ->GameScreenFooterController()
                                               ->Object()
                                               .GetComponentsInChildren<ButtonPowerUp>()) {
            const BulletBubbleType type = button->GetBulletBubbleType();
            const BubblePowerUpItemData* item = BubbleInventoryManager::instance->GetPowerUpDataForType(type);
            const std::optional<int> shown = NumberAt<TextLabel>(button->Object(), "Badge");
            if (!item || !shown || item->isInfiniteForCurrentLevel())
                continue;
            if (*shown <= item->itemCount && (*shown == item->itemCount || senses.IsTouched()))
                wrongSince[type] = senses.now;
            const auto [since, isNew] = wrongSince.try_emplace(type, senses.now);
            if (senses.now < since->second + (*shown > item->itemCount ? 1 : SECONDS_TO_FILL))
                continue;
            since->second = senses.now + 60; // told once in a while
            return Format("the button shows {0} {1}, but there are {2}", *shown, NameOf(type),
                          item->itemCount);
        }
        return {};
    }

    std::map<BulletBubbleType, double> wrongSince;
};

} // namespace

Watchers MakeShownWatchers()
{
    return MakeWatchers<NumbersAreRight, PowerUpsAreRight>();
}

} // namespace vorpex
