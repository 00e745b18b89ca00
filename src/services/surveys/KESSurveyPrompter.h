#pragma once

#include "core/managers/KESISaveable.h"
#include "services/surveys/KESISurveyDataProvider.h"
#include "services/surveys/KESISurveyPromptUIProvider.h"

#include <memory>

namespace vorpex
{

/// Invites the player now and then to a survey on the web. Counts its prompts for one survey, which is known
/// by address and version: a change of either begins anew.
class KESSurveyPrompter : public KESISaveable, public Referable
{
public:
    Listener<> onShowingCallback;
    Listener<> onSurveyTakenCallback;
    Listener<> onSurveyNotTakenCallback;
    Listener<> onDismissedCallback; // after either of the two

    /// Throws std::invalid_argument when a provider is missing.
    KESSurveyPrompter(std::shared_ptr<KESISurveyDataProvider> argDataProvider,
                      std::shared_ptr<KESISurveyPromptUIProvider> uIProvider);

    /// True when the prompt shows; only then is the callback called.
    bool AttemptToShowSurveyPrompt(const Listener<>& argOnDismissedCallback = {});
    /// Resets the counters when the survey is a new one, even if it isn't due.
    bool CanShowSurvey(const std::string& surveyUrl);

    /// Shows the prompt even when it isn't due, and doesn't count it.
    void DebugForceShowSurveyPrompt() { ShowPrompt(dataProvider->GetSurveyUrl(), {}); }
    void DebugMarkSurveyAsTaken() { currSurveyTaken = true; }

    void ListSaved(Saved& save) override;

private:
    void ShowPrompt(const std::string& surveyUrl, const Listener<>& argOnDismissedCallback);
    void OnInAppPromptDismissed(const std::string& surveyUrl, bool surveyTaken);
    bool IsPromptDue() const;
    bool IsMeantForThisPlayer() const;
    bool IsInRequiredTest() const;

    std::shared_ptr<KESISurveyDataProvider> dataProvider;
    std::shared_ptr<KESISurveyPromptUIProvider> uiProvider;
    std::string lastSurveyUrl;
    int lastSurveyVersion = 0;
    DateTime lastSurveyPromptTime; // of any survey
    int currSurveyTimesPrompted = 0;
    bool currSurveyTaken = false;
};

} // namespace vorpex
