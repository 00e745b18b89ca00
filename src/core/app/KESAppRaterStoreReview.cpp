// The store's review window: prepared, launched, and replaced by the game's prompt when either fails.
#include "core/app/KESAppRater.h"

#include "core/containers/KESLogger.h"
#include "core/device/KESUtilDevice.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Numbers.h"
#include "platform/services/FirstAnswer.h"
#include "platform/services/Services.h"

#include <utility>

namespace vorpex
{

bool KESAppRater::IsGoogleReviewsSupported()
{
    constexpr int ANDROID_GOOGLE_REVIEW_VERSION = 21;
    // A version that can't be parsed counts as 0, which leads to the game's own prompt. The
    // parameter can turn the store's window off on newer systems too.
    return Services::Current().storeReview->IsAvailable() &&
           !KESAdParams::GetBool("DisableGPReviewSDK", false) &&
           ParseInt(KESUtil::GetAndroidSDKVersion()).value_or(0) >= ANDROID_GOOGLE_REVIEW_VERSION;
}

void KESAppRater::PreloadGooglePlayReviewIfNeeded()
{
    constexpr double SECONDS_BETWEEN_REQUESTS = 30;
    const DateTime now = KESDateTime::UtcNow();
    // One request at a time: nothing is sent while one is running, while an answer waits unused,
    // or until more than 30 s have passed since the last request.
    if (!IsGoogleReviewsSupported() || googlePlayReviewRequestFlowResult || isPreparingReview ||
        (now - googlePlayReviewRequestTime).TotalSeconds() <= SECONDS_BETWEEN_REQUESTS)
        return;
    googlePlayReviewRequestTime = now;
    // Set before the request, because an answer that came before Prepare returned would otherwise
    // have its reset to false overwritten.
    isPreparingReview = true;
    Services::Current().storeReview->Prepare(Bind<&KESAppRater::HandleReviewPrepared>(*this));
}

void KESAppRater::HandleReviewPrepared(ReviewResult result)
{
    // A failure is stored too; LaunchPreparedReview then turns it into the game's prompt.
    googlePlayReviewRequestFlowResult = result;
    isPreparingReview = false;
    // The waiting flag is cleared even if the player has moved on, so a late answer can't open a
    // window over another view.
    if (std::exchange(isPromptWaitingForReview, false) && IsPlayerStillThere())
        LaunchPreparedReview(); // otherwise the next prompt uses it
}

/// The store may take long to answer. False when the player has moved on, such as to the next level.
bool KESAppRater::IsPlayerStillThere() const
{
    // If no view was noted there is nothing to compare, and the player counts as still there.
    // Otherwise that view must still exist and be on top.
    return !viewBelow || (*viewBelow && *viewBelow == KESUIManager::instance->GetTopDisplayedView());
}

void KESAppRater::ShowStoreReview()
{
    // Else a view noted for an earlier prompt would be compared when no view is displayed now.
    viewBelow.reset();
    if (KESUIManager::instance && KESUIManager::instance->IsViewDisplayed())
        viewBelow = KESUIManager::instance->GetTopDisplayedView();
    PreloadGooglePlayReviewIfNeeded();
    // False when a result is already stored or no request could be sent, such as within 30 s of
    // the last one. LaunchPreparedReview handles both cases at once.
    isPromptWaitingForReview = isPreparingReview;
    if (!isPromptWaitingForReview)
        LaunchPreparedReview();
}

void KESAppRater::LaunchPreparedReview()
{
    // Taking the result out lets the next preload ask again, as it refuses while one is stored.
    const std::optional<ReviewResult> request =
        std::exchange(googlePlayReviewRequestFlowResult, std::nullopt);
    const Listener<ReviewResult> onClosed = Bind<&KESAppRater::HandleReviewClosed>(*this);
    // A second answer to the same launch must not reach HandleReviewClosed, or the game's prompt
    // could appear twice.
    if (request == ReviewResult::Done)
        return Services::Current().storeReview->Launch(FirstAnswerOnly(onClosed));
    if (request)
        KESLogger::LogErrorFormat("Error requesting Google In-App Rater: {0}. Running fallback.", *request);
    else
        KESLogger::LogError("Google In-App rater request missing!. Running fallback.");
    ShowInGamePrompt();
}

void KESAppRater::HandleReviewClosed(ReviewResult result)
{
    // This doesn't tell whether the player rated, so rated stays as it is and none of the
    // callbacks for the game's prompt is called.
    if (result == ReviewResult::Done)
        return;
    KESLogger::LogErrorFormat("Unable to Launch Google In-App Rater: {0}. Running fallback.", result);
    // The failure may arrive late; once the player has moved on, the prompt is dropped rather than
    // shown in the wrong place.
    if (IsPlayerStillThere())
        ShowInGamePrompt();
}

} // namespace vorpex
