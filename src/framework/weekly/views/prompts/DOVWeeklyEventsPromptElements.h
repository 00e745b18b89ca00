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
    void SetTitleText(const std::string& text);
    void SetMainText(const std::string& text);
    void SetBadgeEvent(const std::shared_ptr<Texture>& texture, const std::string& year);
    /// Shows the picture in place of the badge.
    void SetImage(const std::shared_ptr<Texture>& texture);
    void SetTimeLeftString(const std::string& timeLeft);
    void DisableTimer();
    // A button without a text is hidden.
    void SetupPlayButton(const std::string& text, const Listener<>& action);
    void SetupCloseButton(const std::string& text, const Listener<>& action);
    void SetPlayButtonDecorationVisible(bool isVisible);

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
