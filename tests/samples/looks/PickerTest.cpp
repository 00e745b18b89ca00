/*
 * Drives the customization picker and its preview, first inside the sample and then as a separate
 * picker with many options, and ends with the picture maths of a background option. The sample
 * tests go from OpenPicker to Preview and compare the table's textures with the option that the
 * frame surrounds, which FramedId finds by position. LongPicker builds its own categories, whose
 * active option comes from the fixture, so a test sets that option before calling Show. Items are
 * addressed by their place in the hierarchy, which follows the sort order of the options.
 */
#include "core/localization/LocKeys.h"
#include "core/ui/badges/KESBadge.h"
#include "framework/customization/DOVResourcesBackgroundOption.h"
#include "framework/customization/views/DOVCustomizePreviewController.h"
#include "framework/customization/views/picker/DOVCustomizePickerController.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScreenPoints.h"
#include "samples/SampleStage.h"
#include "samples/game/SampleTable.h"
#include "support/ExpectedErrors.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using Option = DOVCustomizationCategory::Option;

DOVCustomizePickerController& OpenPicker(SampleStage& game)
{
    game.TapOn("MidLeft");
    return game.UntilShown<DOVCustomizePickerController>();
}

std::vector<DOVCustomizeItem*> ItemsOf(const DOVCustomizePickerController& picker)
{
    return picker.Object().GetComponentsInChildren<DOVCustomizeItem>();
}

/// The id of the option that the frame surrounds; 0 without a frame.
int FramedId(const DOVCustomizePickerController& picker)
{
    const SceneObject* frame = FindShown(picker.Object(), "Selector");
    for (const DOVCustomizeItem* item : ItemsOf(picker))
        if (frame &&
            Distance(item->GetTransform().Position().XY(), frame->GetTransform().Position().XY()) < 0.01f)
            return item->option()->uniqueId();
    // -1 means that a frame is shown but lies on no item, for instance while it is still moving.
    // That keeps a misplaced frame apart from a missing one.
    return frame ? -1 : 0;
}

// The place counts from 0 while the sample's ids start at 1, so place 3 previews the option with
// id 4. A place beyond the last item throws.
DOVCustomizePreviewController& Preview(SampleStage& game, const DOVCustomizePickerController& picker,
                                       int place)
{
    game.Tap(ItemsOf(picker).at(place)->Object());
    return game.UntilShown<DOVCustomizePreviewController>();
}

const PopupOpener pickerOpener({.name = "Picker", .open = [](WatchableScene& game) {
                                    OpenPicker(static_cast<SampleStage&>(game));
                                }});
const PopupOpener previewOpener({.name = "Preview", .open = [](WatchableScene& scene) {
                                     auto& game = static_cast<SampleStage&>(scene);
                                     Preview(game, OpenPicker(game), 1);
                                 }});

TEST(SamplePicker, AChoiceCountsOnlyOnceItsPreviewIsSaved)
{
    SampleStage game("picker");
    const auto table = [&] {
        return game.ui().table->background->texture->AssetName() + " " +
               game.ui().table->mat->texture->AssetName();
    };
    const DOVCustomizePickerController& picker = OpenPicker(game);
    EXPECT_EQ(FramedId(picker), 1);
    Preview(game, picker, 2);
    game.TapOn("Cancel");
    game.UntilViewsRest();
    EXPECT_EQ(table(), "loading_background mat_stars");
    EXPECT_EQ(FramedId(picker), 1);

    // The Ref turns false once the preview object is destroyed, which the wait below relies on. A
    // plain reference couldn't tell.
    const Ref preview(Preview(game, picker, 3));
    game.TapOn("Apply");
    game.Key("Escape"); // too late
    game.Pass(0.3f);
    // Apply can no longer be cancelled, yet it doesn't take effect at once: the old background is
    // still there after 0.3 seconds, and the frame is compared only when the preview is gone.
    EXPECT_EQ(table(), "loading_background mat_stars");
    game.Until([&] { return !preview; });
    game.UntilViewsRest();
    EXPECT_EQ(FramedId(picker), 4);

    // Each category has its own active option, so the frame is on mat 1 although background 4 was
    // just chosen.
    game.Do("mats", [&] { game.TapOnText("Tableau"); });
    EXPECT_EQ(FramedId(picker), 1);
    Preview(game, picker, 1);
    game.TapOn("Apply");
    game.Pass(1.2f);
    game.TapOn("Done");
    game.UntilViewsRest();
    EXPECT_FALSE(game.ui().IsViewDisplayed());
    // Both choices must come back from what was saved: the background from the first tab and the
    // mat from the second.
    game.Do("table", [&] { game.Restart(); }, 0);
    EXPECT_EQ(table(), "scene_shore mat_flowers");
}

TEST(SamplePicker, ADoubleTapOpensOnePickerAndOnePreview)
{
    SampleStage game("picker double taps");
    // Both taps land before any waiting, so the second one arrives while the first popup is still
    // opening. A duplicate popup would survive the single Cancel and Done below and leave a view
    // displayed.
    const auto tapTwice = [&](const SceneObject& target) {
        game.Tap(target);
        game.Tap(target);
        game.UntilViewsRest();
    };
    tapTwice(ShownPart(game.Interface(), "MidLeft"));
    tapTwice(ItemsOf(game.UntilShown<DOVCustomizePickerController>()).front()->Object());
    for (const char* way : {"Cancel", "Done"}) {
        game.TapOn(way);
        game.UntilViewsRest();
    }
    EXPECT_FALSE(game.ui().IsViewDisplayed());
}

/// A picker with thirty options whose ids run from 30 down to 1.
struct LongPicker : testing::Test {
    // Reads the option from JSON as the game's data would be read, with problems logged as errors.
    // The negated id as sort number reverses the order: id 30 sorts first with -30, id 1 last with
    // -1.
    static Option OptionWithId(int id, const std::string& thumbnail = "looks/thumbnail_meadow")
    {
        const Json fields = JsonObject{{"type", "DOVResourcesBackgroundOption"},
                                       {"uniqueId", id},
                                       {"sortNumber", -id},
                                       {"thumbnail", JsonObject{{"assetPath", thumbnail}}}};
        const auto report = [](const std::string&, const std::string& problem) { LogError(problem); };
        return std::dynamic_pointer_cast<DOVCustomizationOption>(
            DataAssetTypes::Read(fields, "test", report));
    }

    std::shared_ptr<DOVCustomizationCategory> Category()
    {
        using enum KESLayout::LayoutOrientations;
        std::vector<Option> options;
        for (int id = 1; id <= 30; ++id)
            options.push_back(OptionWithId(id));
        // The last function is asked for the active option when the picker needs it, so a test may
        // set the field after building the category. It captures the fixture, which therefore has
        // to outlive the category. The differing cell widths, 500 and 600, let a test tell which
        // layout is in use.
        return std::make_shared<DOVCustomizationCategory>(
            LocKey::DOV_BACKGROUND, options,
            std::vector<DOVCustomizePickerLayoutParams>{
                {.layout = {.orientation = Portrait}, .gridCellSize = {500, 500}, .columnCount = 2},
                {.layout = {.orientation = Landscape}, .gridCellSize = {600, 400}}},
            &MakeItem, [](const Option&) { ADD_FAILURE() << "a picker applies nothing"; },
            [this] { return active; });
    }
    static DOVCustomizeItem* MakeItem()
    {
        return AssetLibrary::Shared()
            .Load<Template>("ui/customization/BackgroundItem")
            ->Instantiate<DOVCustomizeItem>();
    }
    // Opens on the last category, so the list must not be empty.
    void Show(const CustomizationCategories& categories)
    {
        picker.Configure(categories, categories.back());
        game.ui().ShowView(picker);
    }
    bool IsInView(int id) const
    {
        // Only the item's position has to lie inside the window, so a partly cut off item may
        // count as in view. Ids run downwards, which puts id 4 at index 26.
        const Rect window = WorldRectOf(*ShownPart(picker.Object(), "Window").GetRectTransform());
        return window.Contains(ItemsOf(picker).at(30 - id)->GetTransform().Position().XY());
    }

    // Has to be declared before the picker, whose initializer already uses the stage's interface.
    SampleStage game{"long picker", SampleStage::TABLET};
    DOVCustomizePickerController& picker = *game.ui().InstantiateMultiLayoutUI<DOVCustomizePickerController>(
        AssetLibrary::Shared().Load<Template>("ui/customization/Picker"));
    // Null until a test sets it, and then no option is framed.
    Option active;
};

TEST_F(LongPicker, BringsTheActiveOptionIntoViewAlsoAfterATurnOrAnotherTab)
{
    active = OptionWithId(4); // another object than the category's
    Show({Category(), Category(), Category()});
    // The changes add up: the tab is switched on the screen that has already been turned. The
    // first one does nothing and covers the picker as it opens.
    const std::function<void()> changes[] = {[] {}, [] { Screen::Resize(Screen::Height(), Screen::Width()); },
                                             [&] { game.TapOn("Middle"); }};
    for (const auto& change : changes) {
        change();
        game.UntilViewsRest();
        EXPECT_EQ(FramedId(picker), 4);
        EXPECT_TRUE(IsInView(4));
        EXPECT_FALSE(IsInView(30));
        EXPECT_EQ(ItemsOf(picker).front()->GetRectTransform().Size().x,
                  Screen::Width() > Screen::Height() ? 600 : 500);
    }
    // Enabling a badge twice must still give one badge, and disabling must remove it.
    for (const bool isBadged : {true, true, false}) {
        picker.DisplayedLayout().SetTabBadgeEnabled(2, isBadged);
        EXPECT_EQ(ShownPart(picker.Object(), "Last").GetComponentsInChildren<KESBadge>().size(),
                  isBadged ? 1u : 0u);
    }
}

TEST_F(LongPicker, ScrollsOnRequestAndReportsATapWithoutTabs)
{
    int tappedId = 0;
    picker.SetSelectionCB([&](const auto&, const Option& option) { tappedId = option->uniqueId(); });
    Show({Category()});
    // The request comes before the items have their places, so it has to be kept until they do.
    // The unknown id 99 must not cancel it: id 30 is still in view after 0.2 seconds, and id 1 is
    // reached later.
    picker.AnimateScrollToItemWithId(1); // during the layout pass
    picker.ScrollToItemWithId(99);
    game.Pass(0.2f);
    EXPECT_FALSE(FindShown(picker.Object(), "Tabs"));
    EXPECT_EQ(FramedId(picker), 0);
    EXPECT_TRUE(IsInView(30));
    game.Pass(2);
    EXPECT_TRUE(IsInView(1));

    picker.ScrollToItemWithId(25);
    game.Frames(3);
    ASSERT_TRUE(IsInView(25));
    // Index 5 is id 25, since 30 - 25 = 5.
    game.Tap(ItemsOf(picker).at(5)->Object());
    EXPECT_EQ(tappedId, 25);
    EXPECT_EQ(FramedId(picker), 25);
}

TEST_F(LongPicker, AnItemStaysPlainForAnOptionThatItCantShow)
{
    struct OtherKind : DOVCustomizationOption {
    };
    ExpectError("looks/missing");
    ExpectError("Failed to load the background thumbnail");
    ExpectError("not a DOVBackgroundDefinition");
    DOVCustomizeItem& item = *MakeItem();
    const RawImage& picture = *item.Object().GetComponentInChildren<RawImage>();
    // A good option goes first each time, so white proves that the earlier picture was replaced
    // and not merely never set.
    for (const Option& faulty : {OptionWithId(1, "looks/missing"), Option(std::make_shared<OtherKind>())}) {
        item.SetOption(OptionWithId(1), {200, 100});
        EXPECT_EQ(picture.shownPart.height, 0.5f);
        item.SetOption(faulty, {200, 100});
        EXPECT_EQ(picture.texture, Texture::White());
    }
}

TEST(BackgroundOption, FitsCropsAndTurnsItsPicture)
{
    using Portrait = BgPortraitCropMode;
    using Landscape = BgLandscapeCropMode;
    // Parts are x, y, width and height as shares of the picture, with y counted from the bottom. A
    // 1000 by 500 target shows 500 / 1000 = 0.5 of the height, and only the landscape mode places
    // it: Center gives (1 - 0.5) / 2 = 0.25. A tall target uses the portrait mode for x instead.
    // An empty target gets the whole picture.
    const struct {
        BgScaleMode scale;
        Portrait portrait;
        Landscape landscape;
        Vector2 target;
        Rect part;
    } examples[] = {
        {BgScaleMode::Crop, Portrait::Left, Landscape::Center, {1000, 500}, {0, 0.25f, 1, 0.5f}},
        {BgScaleMode::Crop, Portrait::Right, Landscape::Bottom, {1000, 500}, {0, 0, 1, 0.5f}},
        {BgScaleMode::Crop, Portrait::Left, Landscape::Top, {1000, 500}, {0, 0.5f, 1, 0.5f}},
        {BgScaleMode::Crop, Portrait::Left, Landscape::Top, {500, 1000}, {0, 0, 0.5f, 1}},
        {BgScaleMode::Crop, Portrait::Center, Landscape::Top, {500, 1000}, {0.25f, 0, 0.5f, 1}},
        {BgScaleMode::Crop, Portrait::Right, Landscape::Bottom, {500, 1000}, {0.5f, 0, 0.5f, 1}},
        {BgScaleMode::Crop, Portrait::Right, Landscape::Top, {0, 0}, {0, 0, 1, 1}},
        {BgScaleMode::ScaleToFit, Portrait::Right, Landscape::Top, {500, 1000}, {0, 0, 1, 1}},
        {BgScaleMode::QuadFit, Portrait::Right, Landscape::Top, {1000, 500}, {0, 0, 2, 2}},
    };
    const World world;
    Transform& place = SceneObject::Create("Background").GetTransform();
    DOVResourcesBackgroundOption option;
    // With the default mode nothing is turned, so a null transform is acceptable here.
    EXPECT_FALSE(option.RotateBackgroundIfNeeded(1000, 500, nullptr));
    option.rotationMode = BgRotationMode::RotateInLandscape;
    for (const auto& [scale, portrait, landscape, target, part] : examples) {
        option.scaleMode = scale;
        option.portraitCropMode = portrait;
        option.landscapeCropMode = landscape;
        EXPECT_EQ(option.GetUVRectForBackground(target.x, target.y), part);
        // One transform serves all rows, so a tall target after a wide one also has to undo the
        // turn from -90 to 0.
        option.RotateBackgroundIfNeeded(target.x, target.y, &place);
        EXPECT_EQ(place.LocalRotation(), target.x == 1000 ? -90 : 0);
    }
}

} // namespace
} // namespace vorpex
