/*
 * Declares the goals screen's controller, which overrides the framework's steps for showing,
 * flipping, skipping and awarding goals, and describes a skip question as plain data that
 * ShowSkipPrompt takes together with the goal's slot.
 */
#pragma once

#include "framework/goals/views/DOVGoalsController.h"

namespace vorpex
{

/// The game's goals screen: awards without experience, and its own prompts and sounds.
class BubbleGoalsMenuController : public DOVGoalsController
{
public:
    static constexpr std::string_view POPUP_NAME = "Goals"; // for analytics

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    // True whatever allowDimmerDismiss holds: that flag has no part in this answer.
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnFlipToNextGoalsCompleted() override;
    void HandleSkipButtonClicked(int slot) override;
    void ShowSkipInfoPrompt(int slot) override;
    void ShowSkipInProgressGoalPrompt(int slot) override;
    void AddGoalAwardAnimationToSequences(bool isAwardingOldGoals) override;

private:
    // The popup name and image are borrowed, not copied, so the characters behind them must
    // outlive the prompt; string literals do.
    struct SkipPrompt {
        std::string_view popupName;
        LocKey title;
        const char* image;
        LocKey text;
        LocKey confirmation;
    };
    void ShowSkipPrompt(const SkipPrompt& prompt, int slot);
    void QueueBonus(bool isForOldGoals);

    float postGoalAwardedDelay = 0.65f; // seconds
    bool allowDimmerDismiss = false;
};

} // namespace vorpex
