#include "framework/weekly/views/prompts/DOVWeeklyEventsPromptElements.h"

#include "core/ui/widgets/Buttons.h"
#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVWeeklyEventsPromptElements);

static void SetUpPromptButton(KESTMPButton& button, const std::string& text, const Listener<>& action)
{
    button.Object().SetActive(!text.empty());
    button.label->SetText(text);
    button.onClick.Set(action);
}

void DOVWeeklyEventsPromptElements::SetTitleText(const std::string& argText)
{
    titleText->SetText(argText);
}

void DOVWeeklyEventsPromptElements::SetMainText(const std::string& argText)
{
    mainText->SetText(argText);
}

void DOVWeeklyEventsPromptElements::SetBadgeEvent(const std::shared_ptr<Texture>& argTexture,
                                                  const std::string& argYear)
{
    badge->SetEvent(argTexture, DOVWeeklyEventBadgeStatus::NONE, argYear);
}

void DOVWeeklyEventsPromptElements::SetImage(const std::shared_ptr<Texture>& argTexture)
{
    badge->SetImage(argTexture);
}

void DOVWeeklyEventsPromptElements::SetTimeLeftString(const std::string& argTimeLeft)
{
    textCountdownTimer->SetText(argTimeLeft);
}

void DOVWeeklyEventsPromptElements::DisableTimer()
{
    textCountdownTimer->Object().Parent()->SetActive(false);
}

void DOVWeeklyEventsPromptElements::SetupPlayButton(const std::string& argText, const Listener<>& argAction)
{
    SetUpPromptButton(*playButton, argText, argAction);
}

void DOVWeeklyEventsPromptElements::SetupCloseButton(const std::string& argText, const Listener<>& argAction)
{
    SetUpPromptButton(*closeButton, argText, argAction);
}

void DOVWeeklyEventsPromptElements::SetPlayButtonDecorationVisible(bool argIsVisible)
{
    if (playButtonDecoration)
        playButtonDecoration->SetActive(argIsVisible);
}

void DOVWeeklyEventsPromptElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, badge, titleText, mainText, textCountdownTimer, playButton, closeButton);
    VORPEX_FIELDS(fields, playButtonDecoration);
}

} // namespace vorpex
