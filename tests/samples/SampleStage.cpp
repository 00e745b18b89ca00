/*
 * Starts the sample on a given screen and gets tests past whatever stands between them and a
 * condition. UntilNextDeal is SkipUntil with the condition that a deal is running and no view
 * covers it.
 */
#include "samples/SampleStage.h"

#include "platform/device/Settings.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

SampleStage::SampleStage(std::string argName, const Screen::Facts& screen)
    : FrameworkGameStage(std::move(argName), "Sample", screen, [] {
          Settings::Shared().Set("sample.announcesEvents", false); // else prompts would depend on the day
      })
{
}

void SampleStage::UntilNextDeal()
{
    SkipUntil([] { return deal().IsInProgress() && !ui().IsViewDisplayed(); });
}

void SampleStage::SkipUntil(const std::function<bool()>& condition)
{
    for (int attempts = 0; !condition(); ++attempts) {
        // Keeps a condition that can't be reached from hanging the test.
        if (attempts > 100)
            throw std::runtime_error("Skipping doesn't lead there.");
        // A Ref, as Escape may destroy the view before it is compared with the top one again.
        const Ref<KESIPresentableUIView> view = ui().GetTopDisplayedView();
        if (view)
            Key("Escape");
        else
            deal().SkipEnding();
        UntilViewsRest();
        // A view that ignores the back key is left by its last button.
        if (view && view.Get() == ui().GetTopDisplayedView())
            if (const auto buttons = TouchableRoot().GetComponentsInChildren<Button>(); !buttons.empty())
                Tap(buttons.back()->Object());
    }
    UntilViewsRest();
}

} // namespace vorpex
