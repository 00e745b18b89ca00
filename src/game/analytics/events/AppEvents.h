// The app's start, its saves, and its prompts to rate, to update and to take a survey.
#pragma once

#include "services/analytics/FixedEvents.h"
#include "services/analytics/KESAppInstallChecker.h"

namespace vorpex::BubbleAnalyticEvents
{

// The number of games goes to Treasure Data as text and to Flurry as a number. The app flags go
// into the Treasure Data parameters alone. An app counts as installed when its bit is set in
// appsInstalledFlags.
struct Start : FixedFlurryTdEvent {
    Start(int numGamesEver, KESAppInstallChecker::AppInstallFlags appsInstalledFlags);
};

struct NewUserInstall : KESTreasureDataEventBase {
    NewUserInstall() : KESTreasureDataEventBase("newUserInstall") {}
};

/// Saving or loading the game failed.
struct LoadFailure : FixedTdEvent {
    LoadFailure(std::string_view failType, std::string_view failDesc)
        : FixedTdEvent("load_save_failed", {{"parameter_load_save_fail_type", failType},
                                            {"parameter_load_save_fail_desc", failDesc}})
    {
    }
};

// The day is passed on as a 64-bit number, not as text.
struct ComebackNotification : FixedTdEvent {
    explicit ComebackNotification(std::int64_t dayId)
        : FixedTdEvent("Comeback_Notification", {{"parameter_CBNotification", dayId}})
    {
    }
};

// The name that is sent differs from the type's name here and in the prompts below, so look for
// the string when matching reports to code.
struct AppReviewPromptShown : KESFlurryTdEventBase {
    AppReviewPromptShown() : KESFlurryTdEventBase("RateMessageShown") {}
};

struct AppReviewPromptNoRate : KESFlurryTdEventBase {
    AppReviewPromptNoRate() : KESFlurryTdEventBase("NoRate") {}
};

struct AppReviewPromptRated : KESFlurryTdEventBase {
    AppReviewPromptRated() : KESFlurryTdEventBase("Rated") {}
};

// Each answer to the review prompt is an event of its own, without a parameter for the choice.
struct AppReviewPromptRemind : KESFlurryTdEventBase {
    AppReviewPromptRemind() : KESFlurryTdEventBase("Remind") {}
};

struct UpdateAppPromptShown : KESFlurryTdEventBase {
    UpdateAppPromptShown() : KESFlurryTdEventBase("NewUpdatePrompt_Show") {}
};

struct UpdateAppPromptAccepted : KESFlurryTdEventBase {
    UpdateAppPromptAccepted() : KESFlurryTdEventBase("NewUpdatePrompt_Confirm") {}
};

// The answer follows as SurveyYes or SurveyNo, which are told apart by name alone.
struct SurveyPrompt : KESFlurryTdEventBase {
    SurveyPrompt() : KESFlurryTdEventBase("SurveyPrompt") {}
};

struct SurveyYes : KESFlurryTdEventBase {
    SurveyYes() : KESFlurryTdEventBase("SurveyYes") {}
};

struct SurveyNo : KESFlurryTdEventBase {
    SurveyNo() : KESFlurryTdEventBase("SurveyNo") {}
};

} // namespace vorpex::BubbleAnalyticEvents
