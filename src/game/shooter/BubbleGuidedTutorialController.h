// Dotted aim paths over the board of a tutorial level, one at a time.
#pragma once

#include "core/app/KESIUpdatable.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class BubbleGuidedTutorialController : public Component, public KESIUpdatable
{
public:
    void Init();
    void DoUpdate(const KESTimeVals& timeVals) override;
    /// The one that fits how far down the board reaches.
    void ShowCurrentGuideLine(bool argAnimate);
    void HideCurrentGuideLineIfNecessary(bool argAnimate);
    void HideAllGuideLines(bool argAnimate);
};

} // namespace vorpex
