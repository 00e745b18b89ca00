#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/weekly/Forward.h"
#include "platform/base/Listener.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"

namespace vorpex
{
class KESTMPButton;

/// A title, a badge, a text, a countdown and two buttons.
class DOVWeeklyEventsPromptElements : public KESMultiLayoutElementBase
{
public:
    void SetTitleText(const std::string& argText);
    void SetMainText(const std::string& argText);
    void SetBadgeEvent(const std::shared_ptr<Texture>& argTexture, const std::string& argYear);
    /// Shows the picture in place of the badge.
    void SetImage(const std::shared_ptr<Texture>& argTexture);
    void SetTimeLeftString(const std::string& argTimeLeft);
    void DisableTimer();
    // A button without a text is hidden.
    void SetupPlayButton(const std::string& argText, const Listener<>& argAction);
    void SetupCloseButton(const std::string& argText, const Listener<>& argAction);
    void SetPlayButtonDecorationVisible(bool argIsVisible);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<DOVEventBadgeWidget> badge;
    Ref<TextLabel> titleText;
    Ref<TextLabel> mainText;
    Ref<TextLabel> textCountdownTimer; // its parent goes with it
    Ref<KESTMPButton> playButton;
    Ref<KESTMPButton> closeButton;
    Ref<SceneObject> playButtonDecoration;
};

} // namespace vorpex
