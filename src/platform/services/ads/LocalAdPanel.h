#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <string>

namespace vorpex
{
class Button;
class TextLabel;

/// What the stand-in shows in place of a full-screen ad: it says what it stands for, and counts down.
class LocalAdPanel : public Component
{
public:
    enum class Ending { Watched, ClosedEarly };
    struct Ad {
        std::string title;
        std::string explanation;
        float seconds = 0;
        Listener<> onClicked;
        Listener<Ending> onEnded; // once; the panel is gone by then
    };
    /// Null when the panel's template is missing.
    static Ref<LocalAdPanel> Show(Ad ad);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnFrame(float seconds) override;

private:
    void Begin(Ad newAd);
    void TakeBackKey();
    void ShowTimeLeft();
    void End(Ending ending);

    Ref<TextLabel> title;
    Ref<TextLabel> explanation;
    Ref<TextLabel> countdown;
    Ref<RectTransform> progress;
    Ref<Button> card;
    Ref<Button> closeButton;

    Ad ad;
    float secondsLeft = 0;
};

} // namespace vorpex
