#pragma once

#include "services/surveys/KESISurveyPromptUIProvider.h"

namespace vorpex
{

/// Asks with a message box. The back key declines.
class DOVSurveyPromptUIProvider : public KESISurveyPromptUIProvider
{
public:
    Listener<> onSurveyPromptShown;
    Listener<> onSurveyDismissed; // declined
    Listener<> onSurveyViewed;    // accepted

    void ShowSurveyPrompt(const std::string& surveyURL, Listener<bool> onPromptDismissed) override;
};

} // namespace vorpex
