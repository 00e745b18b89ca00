// Whoever adds a kind of bubble is told here what players and designers would miss. docs/game.md has the
// steps.
#include "engine/bubbles/BubbleEffector.h"
#include "engine/level/BoardPicture.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubbleInstructionPopupDefinitions.h"
#include "game/goals/GoalIcons.h"
#include "game/popups/intros/InstructionIllustration.h"
#include "platform/scene/Asset.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace vorpex
{
namespace
{

// Gives the board picture of a single bubble of this type, which serves as its sign.
std::string SignOf(BubbleType type)
{
    BubblePtr bubble = Bubble::NewBubbleOfBubbleType(type, {0, 0});
    // Some types aren't bubbles of their own but effectors that sit on another one. Those get a
    // plain bubble to carry them, so their sign can be drawn as well.
    if (!bubble) {
        bubble = std::make_shared<BubbleBasic>(RowCol(0, 0), 0);
        if (const BubbleEffectorPtr effector = BubbleEffector::NewEffectorOfBubbleType(type))
            bubble->AddEffector(effector);
    }
    BubbleBoard board;
    board.SetBubble(bubble);
    return PictureOf(board);
}

bool IsIntroduced(BubbleType type, const InstructionSketches& sketches,
                  const BubbleInstructionPopupDefinitions& texts)
{
    // A sketch alone isn't enough: the same instruction type must also have its text, or the
    // player would be shown a picture without words.
    return std::ranges::any_of(sketches.sketches, [&](const InstructionSketches::Sketch& sketch) {
        return BubbleInstructionPopupDefinitions::GetIntroducedBubbleType(sketch.type) == type &&
               texts.GetInstructionPopupData(sketch.type);
    });
}

// Walks through the named bubble types and asks for each thing that a new one needs. The text
// after a failed expectation names the place where the missing entry belongs. The exceptions come
// step by step, so a type that is skipped further down has still passed the checks above it.
TEST(BubbleKinds, HaveALookASignAnIconAndAnIntroduction)
{
    const auto looks = AssetLibrary::Shared().Load<BubbleDefinitions>("game/Bubbles");
    const auto sketches = AssetLibrary::Shared().Load<InstructionSketches>("game/ui/Illustrations");
    const auto texts = AssetLibrary::Shared().Load<BubbleInstructionPopupDefinitions>("game/Instructions");
    for (const EnumName& row : EnumNames<BubbleType>::ROWS) {
        const auto type = static_cast<BubbleType>(row.value);
        if (type == BubbleType::Basic || !IsPartOfLevels(type))
            continue;
        SCOPED_TRACE(row.name);
        const std::string sign = SignOf(type);
        // The sign is read into a board and drawn again. A type that can be drawn but not read
        // back, or that shares its sign with another, comes out differently.
        EXPECT_EQ(PictureOf(BoardFrom(sign)), sign) << "src/engine/level/BoardPicture.cpp";

        using enum BubbleType;
        if (type == ObstacleCounter)
            continue; // only the rules know it
        // A type without an entry gives null, hence the test of the pointer first. Either a sprite
        // or a prefab will do as a look.
        const BubbleTypeViewData* look = looks->GetViewDataForBubbleType(type);
        EXPECT_TRUE(look && (look->sprite || look->subPrefab)) << "assets/data/game/Bubbles.json";
        if (type == SpecialDownward || type == ObstacleRandom)
            continue; // in no level
        EXPECT_TRUE(GetFontSpriteTagForBubbleType(type).starts_with("<sprite"))
            << "src/game/goals/GoalIcons.cpp";
        EXPECT_TRUE(IsIntroduced(type, *sketches, *texts))
            << "InstructionPopupType, assets/data/game/Instructions.json, "
               "assets/data/game/ui/Illustrations.json";
    }
}

} // namespace
} // namespace vorpex
