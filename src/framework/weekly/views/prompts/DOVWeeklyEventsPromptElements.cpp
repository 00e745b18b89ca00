/*
 * Passes texts, textures and actions to the widgets of one layout. It keeps no copy of the
 * prompt's content, so the controllers give the same values to each layout in turn. Badge and
 * picture share one widget, and one helper sets up both buttons.
 */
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
    // Works both ways: a later setup with a text brings back a button that an empty text has
    // hidden.
    button.Object().SetActive(!text.empty());
    button.label->SetText(text);
    // Set and not added, because a prompt that is shown again sets up its buttons again, and one
    // tap should still run one action.
    button.onClick.Set(action);
}

void DOVWeeklyEventsPromptElements::SetTitleText(const std::string& text)
{
    titleText->SetText(text);
}

void DOVWeeklyEventsPromptElements::SetMainText(const std::string& text)
{
    mainText->SetText(text);
}

void DOVWeeklyEventsPromptElements::SetBadgeEvent(const std::shared_ptr<Texture>& texture,
                                                  const std::string& year)
{
    // The prompt gives its badge a texture and a year, but no status.
    badge->SetEvent(texture, DOVWeeklyEventBadgeStatus::NONE, year);
}

void DOVWeeklyEventsPromptElements::SetImage(const std::shared_ptr<Texture>& texture)
{
    badge->SetImage(texture);
}

void DOVWeeklyEventsPromptElements::SetTimeLeftString(const std::string& timeLeft)
{
    textCountdownTimer->SetText(timeLeft);
}

void DOVWeeklyEventsPromptElements::DisableTimer()
{
    // Switching off the label alone would leave the rest of its parent on screen.
    textCountdownTimer->Object().Parent()->SetActive(false);
}

void DOVWeeklyEventsPromptElements::SetupPlayButton(const std::string& text, const Listener<>& action)
{
    SetUpPromptButton(*playButton, text, action);
}

void DOVWeeklyEventsPromptElements::SetupCloseButton(const std::string& text, const Listener<>& action)
{
    SetUpPromptButton(*closeButton, text, action);
}

void DOVWeeklyEventsPromptElements::SetPlayButtonDecorationVisible(bool isVisible)
{
    // The decoration is an optional field, so a layout without one is left as it is.
    if (playButtonDecoration)
        playButtonDecoration->SetActive(isVisible);
}

void DOVWeeklyEventsPromptElements::Describe(FieldVisitor& fields)
{
    // Without this call the fields of the base class would be left out.
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, badge, titleText, mainText, textCountdownTimer, playButton, closeButton);
    VORPEX_FIELDS(fields, playButtonDecoration);
}

} // namespace vorpex
