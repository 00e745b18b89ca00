#pragma once

#include "platform/base/Listener.h"

#include <string>

namespace vorpex
{

class KESISurveyPromptUIProvider
{
public:
    virtual ~KESISurveyPromptUIProvider() = default;
    /// Only asks; the prompter opens the survey.
    virtual void ShowSurveyPrompt(const std::string& surveyURL,
                                  Listener<bool /*surveyTaken*/> onPromptDismissed) = 0;
};

} // namespace vorpex
