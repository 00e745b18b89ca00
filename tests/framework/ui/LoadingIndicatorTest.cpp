/*
 * Checks that the loading indicator blocks touches from the start, shows its spinner after a
 * delay, and goes away when the last operation ends. Start returns an operation's id and adds its
 * name to `ended` when it ends, so that string records which operations ended and in what order.
 * TouchesGetThrough detects the block by tapping a header button.
 */
#include "platform/ui/controls/Button.h"
#include "support/ShownParts.h"
#include "support/StandardUIStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct Loading : testing::Test, StandardUIStage<Stage> {
    std::string ended;
    std::uint32_t Start(const char* name, bool isCancelable = true)
    {
        return ui.ShowLoadingIndicator([this, name] { ended += name; }, 0.5f, isCancelable);
    }
    bool Shows(std::string_view part) const { return FindShown(canvas->Object(), part) != nullptr; }
    bool TouchesGetThrough()
    {
        bool wasClicked = false;
        ui.Header()->SetButtonCallback(HeaderButton::Left, [&] { wasClicked = true; });
        Tap(ui.Header()->GetButton(HeaderButton::Left)->Object());
        return wasClicked;
    }
};

TEST_F(Loading, BlocksAtOnceAndShowsOnlyWhenItTakesLong)
{
    const auto quick = Start("a");
    EXPECT_FALSE(TouchesGetThrough());
    ui.DismissLoadingIndicator(quick);
    Frames(60);
    EXPECT_FALSE(Shows("Spinner"));
    EXPECT_TRUE(TouchesGetThrough());

    const auto first = Start("b");
    const auto second = Start("c");
    Frames(60);
    // The first call ends "b". Its repetition, the id that ended earlier, and 0 and 99 must not
    // end "c" in its place.
    for (const std::uint32_t id : {first, first, quick, 0u, 99u})
        ui.DismissLoadingIndicator(id);
    EXPECT_TRUE(Shows("Spinner")) << "only a running id counts";
    ui.DismissLoadingIndicator(second);
    EXPECT_FALSE(ui.IsViewDisplayed());
    Frames(60);
    EXPECT_TRUE(TouchesGetThrough());
    EXPECT_EQ(ended, "abc");
}

TEST_F(Loading, IsCancelledOnlyWhenEveryOperationAllowsIt)
{
    const auto first = Start("a");
    const auto stubborn = Start("b", false);
    Frames(60);
    EXPECT_FALSE(Shows("Cancel"));
    EXPECT_TRUE(ui.OnAndroidBackButtonPressed());
    EXPECT_EQ(ended, "");

    ui.DismissLoadingIndicator(stubborn);
    // Cancelling ends "a" and this unnamed operation, whose callback starts "retry". The new
    // operation must survive the cancelling that started it, so touches stay blocked until Back
    // cancels it as well. Dismissing `first` again adds no second "a".
    ui.ShowLoadingIndicator([this] { Start("retry"); }, 0, true);
    Tap(ShownPart(canvas->Object(), "Cancel"));
    ui.DismissLoadingIndicator(first);
    EXPECT_EQ(ended, "ba");
    EXPECT_FALSE(TouchesGetThrough()) << "what a callback starts goes on";
    Frames(60);
    ui.OnAndroidBackButtonPressed();
    EXPECT_EQ(ended, "baretry");
    Frames(60);
    EXPECT_TRUE(TouchesGetThrough());
}

} // namespace

} // namespace vorpex
