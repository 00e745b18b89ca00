/*
 * Checks the parts of the weekly event map one at a time: where blockers go, which scenery an
 * element gets, how the dashed path is cut to a window, how a button is coloured and how far the
 * experience bar fills. The blocker sums need only a plain definitions object. The other tests put
 * their part on a Stage, from a template or inline JSON, drive it directly and look at what is
 * shown.
 */
#include "core/ui/widgets/KESHorizontalFill.h"
#include "framework/weekly/map/DOVSagaMapDefinitions.h"
#include "framework/weekly/map/views/dashes/DOVWeeklyEventsPathGenerator.h"
#include "framework/weekly/map/views/nodes/DOVWorldSpaceButton2D.h"
#include "framework/weekly/map/views/scenery/DOVSagaMapImageHolderGroupLogic.h"
#include "framework/weekly/map/views/screen/DOVSagaMapProgressionElement.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Template.h"
#include "support/ExpectedErrors.h"
#include "support/ShownParts.h"
#include "support/Stage.h"

#include <gmock/gmock.h>
#include <set>

namespace vorpex
{
namespace
{

TEST(EventMapBlockerPlaces, FollowTheDistanceAndAvoidExcludedRanges)
{
    using enum BlockerExclusionMode;
    // Places stand at 1 plus multiples of the distance, and a level on a place looks to the next:
    // with distance 3, level 3 gives 4 and level 4 gives 7. With distance 5, level 2 gives 6,
    // which lies in the range 6 to 8. NextLevel moves it to 9, just behind the range; SkipPosition
    // gives it up for the following place, 11.
    const struct {
        const char* why;
        int distance;
        // Both ends belong to a range, and the order of the list counts. Listed upwards, the two
        // ranges lead from 6 to 9 and on to 11; the other way round, 9 to 10 has been passed
        // before the target becomes 9.
        std::vector<BlockerExcludeRange> excluded;
        BlockerExclusionMode mode;
        int level;
        int target;
    } examples[] = {
        {"the first", 3, {}, NextLevel, 1, 4},
        {"just before it", 3, {}, NextLevel, 3, 4},
        {"on it", 3, {}, NextLevel, 4, 7},
        {"behind a range", 5, {{6, 8}}, NextLevel, 2, 9},
        {"the place after a range", 5, {{6, 8}}, SkipPosition, 2, 11},
        {"through two ranges", 5, {{6, 8}, {9, 10}}, NextLevel, 2, 11},
        {"ranges are walked once", 5, {{9, 10}, {6, 8}}, NextLevel, 2, 9},
        {"switched off", 0, {{6, 8}}, NextLevel, 2, -1},
    };
    for (const auto& example : examples) {
        DOVSagaMapDefinitions definitions;
        definitions.blockerLevelsDistance = example.distance;
        definitions.excludedBlockerLevels = example.excluded;
        definitions.blockerExclusionMode = example.mode;
        EXPECT_EQ(definitions.GetBlockerTargetLevel(example.level), example.target) << example.why;
    }
}

TEST(EventMapScenery, IsTheSameForTheSameElementAndVariesBetweenThem)
{
    Stage stage;
    auto& island = *AssetLibrary::Shared()
                        .Load<Template>("weekly/map/Island")
                        ->Instantiate<DOVSagaMapImageHolderGroupLogic>();
    const auto picturesOf = [&](int element) {
        island.Randomize(element);
        std::vector<const Sprite*> pictures;
        for (const SpriteRenderer* spot : island.Object().GetComponentsInChildren<SpriteRenderer>())
            pictures.push_back(spot->sprite.get());
        EXPECT_TRUE(FindShown(island.Object(), "Ground"));
        // The negations turn pointers into flags, so exactly one of the two must be shown.
        EXPECT_NE(!FindShown(island.Object(), "Building"), !FindShown(island.Object(), "Tree"));
        return pictures;
    };
    const auto first = picturesOf(1);
    std::set<std::vector<const Sprite*>> others;
    for (int element = 2; element < 12; ++element)
        others.insert(picturesOf(element));
    // Ten elements are tried and at least eight arrangements must differ, which leaves room for a
    // few repeats.
    EXPECT_GT(others.size(), 7u);
    EXPECT_EQ(picturesOf(1), first);
}

TEST(EventMapScenery, FollowsItsCountsAndSurvivesEmptyLists)
{
    const struct {
        const char* why;
        const char* arrangement;
        const char* mask;
        // Primaries and companions together: A and B with one companion make 3, with both 4. A
        // minimum of 3 with only A listed is cut to A and ByA, so 2.
        std::size_t shown;
    } examples[] = {
        {"only the first brings its companion",
         R"("primaryImageHolders": ["A", "B"], "minPrimaryVisible": 2, "maxPrimaryVisible": 2)", "[]", 3},
        {"all do",
         R"("primaryImageHolders": ["A", "B"], "minPrimaryVisible": 2, "maxPrimaryVisible": 2, "randomizeAllSecondaryHolders": true)",
         "[]", 4},
        {"more than there are",
         R"("primaryImageHolders": ["A"], "minPrimaryVisible": 3, "maxPrimaryVisible": 5)", "[]", 2},
        {"no primaries", R"("primaryImageHolders": [])", "[]", 0},
        {"masked out", R"("primaryImageHolders": ["A"])", "[false, true]", 0},
    };
    Stage stage;
    for (const auto& example : examples) {
        SceneObject& group = stage.Make(
            std::string(
                R"({ "space": "world", "DOVSagaMapImageHolderGroupLogic": { "imageHolderDefinitions": [{)") +
            example.arrangement + R"(}],
            "config": { "type": "DOVSagaMapImageHolderConfiguration", "emptySpaceMask": )" +
            example.mask + R"( } }, "children": [
            { "template": "weekly/map/Spot", "name": "A", "DOVSagaMapImageHolder": { "secondaryImageHoldersRequired": ["ByA"] } },
            { "template": "weekly/map/Spot", "name": "B", "DOVSagaMapImageHolder": { "secondaryImageHoldersRequired": ["ByB"] } },
            { "template": "weekly/map/Spot", "name": "ByA" }, { "template": "weekly/map/Spot", "name": "ByB" }] })");
        group.GetComponent<DOVSagaMapImageHolderGroupLogic>()->Randomize(3);
        EXPECT_EQ(group.GetComponentsInChildren<SpriteRenderer>().size(), example.shown) << example.why;
    }
}

TEST(EventMapDashes, AreDrawnWhereTheyBeginInsideTheWindow)
{
    Stage stage;
    auto& dashes =
        *stage
             .Make(
                 R"({ "size": 200, "DOVWeeklyEventsPathGenerator": { "numberOfPips": 10, "numberOfPointsPerPip": 3, "pipWidthScale": 2, "pipGapLengthScale": 0.5 } })")
             .GetComponent<DOVWeeklyEventsPathGenerator>();
    // Ten dashes and nine gaps of half a dash make 14.5 dash lengths, and 145 / 14.5 = 10.
    const KESBezierPath line({KESBezierCurve({0, 0, 0}, {145, 0, 0})}); // dashes of 10, gaps of 5
    // The 3 times a pipWidthScale of 2 gives 6 on either side of the line, hence -6 and 6 below.
    dashes.SetPathPoints(line, 3);
    const auto expectDrawn = [&](float from, float to, std::size_t quads, Vector2 lowerLeft,
                                 Vector2 upperRight) {
        dashes.ForceMeshRedraw(from, to);
        EXPECT_EQ(dashes.GetMesh().triangles.size(), quads * 6);
        EXPECT_LT(Distance(dashes.GetMesh().Bounds().Min(), lowerLeft), 0.01f);
        EXPECT_LT(Distance(dashes.GetMesh().Bounds().Max(), upperRight), 0.01f);
    };
    // The window runs from 29 to 62.35. Three points per dash give two quads of length 5. Those
    // beginning at 30, 35, 45, 50 and 60 are drawn, the last one whole up to 65; the one from 65
    // begins outside.
    expectDrawn(0.2f, 0.43f, 5, {30, -6}, {65, 6});
    expectDrawn(0.6f, 0.4f, 0, {}, {});

    // Numbers that make no dashes leave the old ones.
    ExpectError("divide by zero");
    // A single point per dash leaves no stretch between points to divide the dash by.
    dashes.numberOfPointsPerPip = 1;
    dashes.SetPathPoints(line, 3);
    ExpectError("invalid path");
    dashes.numberOfPointsPerPip = 2;
    dashes.numberOfPips = 1;
    dashes.pipGapLengthScale = 1;
    dashes.SetPathPoints(line, 3);
    // Ten dashes of two quads are the path set first. The fields now say one dash of two points,
    // so the redraw has to use the stored points and not the current numbers.
    expectDrawn(0, 1, 20, {0, -6}, {145, 6});
}

TEST(EventMapButton, ChangesItsColoursOnlyWhenTold)
{
    Stage stage;
    SceneObject& object = stage.Make(R"({ "space": "world", "BoxCollider": {}, "SpriteRenderer": {},
        "DOVWorldSpaceButton2D": { "targetSprites": [{ "spriteRenderer": ".", "colorBlock": { "selectedColor": "#FF0000" } }] } })");
    object.SetParent(nullptr, SceneObject::Pose::KeepLocal);
    object.SetLayer(0);
    auto& button = *object.GetComponent<DOVWorldSpaceButton2D>();
    int clicks = 0;
    button.AddOnClickListener([&](Vector2) { ++clicks; });
    // This gives the sprite the red of the block. The tap, the pressed state and the loss of
    // interaction that follow must leave it.
    button.SetButtonState(WorldSpaceButton::ButtonState::Selected);
    stage.Tap(stage.worldCamera->WorldToScreen({}));
    button.SetButtonState(WorldSpaceButton::ButtonState::Pressed);
    button.SetInteractable(false);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(object.GetComponent<SpriteRenderer>()->color, (Color{1, 0, 0, 1}));
}

TEST(EventMapExperience, FillsTheBarUpToItsEnd)
{
    struct Source : DOVSagaMapProgressionElementsDataSource {
        std::uint32_t needed = 0;
        std::uint32_t GetXpToNextLevel() const override { return needed; }
    } source; // has 40 without a progression manager
    Stage stage;
    SceneObject& layout = stage.Make(R"({ "template": "weekly/map/Layout", "active": true })");
    // With 40 points, 100 needed fills 0.4 of the bar, 30 needed would give more than 1 and is cut
    // to 1, and 0 needed counts as full instead of being divided by.
    for (const auto& [needed, fill] : {std::pair{100u, 0.4f}, {30u, 1.0f}, {0u, 1.0f}}) {
        source.needed = needed;
        layout.GetComponentInChildren<DOVSagaMapProgressionElement>()->Init(source);
        EXPECT_FLOAT_EQ(
            layout.GetComponentInChildren<KESHorizontalFill>(SceneObject::Inactive::Include)->FillAmount(),
            fill);
    }
}

} // namespace

} // namespace vorpex
