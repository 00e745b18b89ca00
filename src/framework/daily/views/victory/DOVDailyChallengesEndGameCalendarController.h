/*
 * Presents the end-of-game calendar as one view although it consists of several layouts. Questions
 * about presentation go to the layout on display, while cleaning up reaches every layout.
 */
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "framework/daily/views/victory/DOVDailyChallengesEndGameCalendarElements.h"

namespace vorpex
{

/// Stands inside the victory banner; the crown's sequence shows and hides it.
class DOVDailyChallengesEndGameCalendarController
    : public KESMultiLayoutUI<DOVDailyChallengesEndGameCalendarElements>,
      public KESIPresentableUIView
{
public:
    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    // The crown's sequence selects the day in each layout, which may load a theme there, so the
    // hidden ones must unload as well.
    void ViewWasDismissed() override { ForEachLayout(&Elements::UnloadResources); }
    bool HandleBackButtonPressed() override { return true; }
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override
    {
        // Asked anew on each call, so the answer follows a change of layout.
        return DisplayedLayout().GetPresentationParams();
    }
    Transform* GetPresentationTarget() override { return DisplayedLayout().GetPresentationTarget(); }
};

} // namespace vorpex
