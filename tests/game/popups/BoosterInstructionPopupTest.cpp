/*
 * Shows the instruction popup of one booster twice in the same game and leaves it by a different
 * button each time. While it is open its texts, its picture and the silence of the music are
 * checked, and after the tap the popup must be gone and the music back. The music has to be
 * playing beforehand, which is why the game first runs for 120 frames.
 */
#include "game/audio/BubbleMusicManager.h"
#include "game/popups/boosters/BubbleBoosterInstructionPopupController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "support/GameStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(BoosterInstructionPopup, TellsOfItsBoosterAndPausesTheMusicUntilAButtonIsTapped)
{
    GameStage<Stage> game(0);
    game.Frames(120); // the first level's introduction starts the music
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    const auto type = BubblePreLevelBoosterType::ExtraShots;
    // Read from the booster's definition, so the expected text follows when the number of shots is
    // changed in the data.
    const int shots = game.inventory().GetPreLevelBoosterDefinitionDataForType(type)->boosterExtraShots;
    for (const std::string button : {"Ok", "CloseButton"}) {
        SCOPED_TRACE(button);
        ASSERT_TRUE(ui.AttemptToShowFTUEBoosterPopup(type));
        game.Frames(60);
        // The reference turns false once the popup is destroyed, which is what the check after the
        // tap relies on.
        const Ref popup = ui.GetShowingUI<BubbleBoosterInstructionPopupController>();
        const SceneObject& panel = *popup->Object().FindChild("Layout/Panel");
        EXPECT_EQ(popup->GetPopupNameForAnalytics(), "Instruction Popup: BoosterExtraShots");
        EXPECT_EQ(panel.FindChild("Body")->GetComponent<TextLabel>()->Text(),
                  "Start with " + std::to_string(shots) + " extra shots!");
        EXPECT_EQ(panel.FindChild("Inset/Booster")->GetComponent<Image>()->GetSprite()->AssetPath(),
                  "popup/booster_extra_shots");
        EXPECT_FALSE(BubbleMusicManager::gameInstance()->isPlaying());

        game.Tap(*panel.FindChild(button));
        game.Frames(60);
        EXPECT_FALSE(popup);
        EXPECT_TRUE(BubbleMusicManager::gameInstance()->isPlaying());
    }
}

} // namespace
} // namespace vorpex
