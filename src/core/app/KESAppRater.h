#pragma once

#include "core/app/KESIAppRaterUIProvider.h"
#include "core/managers/KESISaveable.h"
#include "core/ui/Forward.h"
#include "platform/base/DateTime.h"
#include "platform/services/StoreReviewService.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

/// Asks the player to rate the game, on a few days of each cycle. Uses the store's own review window where
/// there is one. Otherwise, and whenever that fails, it shows the game's prompt. Rating or declining for good
/// ends the cycle's prompts; the store's window tells neither.
class KESAppRater : public Referable, public KESISaveable
{
public:
    Listener<> onShowingCallback;
    // After the game's own prompt: the first always, then one of the others.
    Listener<> onDismissedCallback;
    Listener<> onRatedCallback;
    Listener<> onNoRateCallback;
    Listener<> onRemindCallback;

    KESAppRater(std::string argAppStoreID, std::shared_ptr<KESIAppRaterUIProvider> uIProvider);

    /// The prompt days count from the cycle's start and ascend; each allows one prompt, on that day or later.
    /// A new cycle starts `argDaysBetweenCycles` after the last prompt.
    void SetupWithListOfPromptDays(int argDaysBetweenPrompts, int argDaysBetweenCycles,
                                   std::vector<int> argPromptDaysList);
    void Reset(DateTime startDate);

    /// Prepares the store's window when a prompt is due, so that Show needn't wait for it.
    void PrepareRaterIfNeeded();
    /// True when a prompt was due.
    bool Show();
    bool Show(DateTime now);
    void OnInAppPromptDismissed(bool wasRated, bool argDontShowAgain);

    void ListSaved(Saved& save) override;

private:
    using ReviewResult = StoreReviewService::Result;

    void CheckForNewCycle(DateTime now);
    bool ShouldShowNow(DateTime now) const;
    void DoShow(DateTime now);
    void ShowInGamePrompt();

    // The store's window, in KESAppRaterStoreReview.cpp.
    static bool IsGoogleReviewsSupported();
    void PreloadGooglePlayReviewIfNeeded();
    void HandleReviewPrepared(ReviewResult result);
    void ShowStoreReview();
    void LaunchPreparedReview();
    bool IsPlayerStillThere() const;
    void HandleReviewClosed(ReviewResult result);

    std::string appStoreID;
    std::shared_ptr<KESIAppRaterUIProvider> uiProvider;
    int daysBetweenPrompts = 0;
    int daysBetweenCycles = 0;
    std::vector<int> promptDaysList;

    DateTime startDateTime;
    int numPromptsShown = 0;
    DateTime lastPromptShownDateTime;
    bool dontShowAgain = false;
    bool rated = false;

    bool isPreparingReview = false;
    bool isPromptWaitingForReview = false;
    /// The view that was on top when the store's window was requested, if any.
    std::optional<Ref<KESIPresentableUIView>> viewBelow;
    std::optional<ReviewResult> googlePlayReviewRequestFlowResult; // serves one prompt
    DateTime googlePlayReviewRequestTime;                          // UTC
};

} // namespace vorpex
