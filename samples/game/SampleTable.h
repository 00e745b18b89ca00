// The sample's playfield.
#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Four buttons while a deal is in progress; afterwards a tap anywhere skips what plays.
class SampleTable : public Component
{
public:
    Ref<Button> scoreButton;
    Ref<Button> winButton;
    Ref<RawImage> background;
    Ref<RawImage> mat; // under the buttons

    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override;
    void OnFrame(float seconds) override;

private:
    void Refresh();

    Ref<Button> loseButton;
    Ref<Button> nextDayButton;
    Ref<Button> skipButton;
    Ref<SceneObject> moves; // holds the four buttons
    Ref<TextLabel> dateLabel;
};

} // namespace vorpex
