#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Shows one tip on the text of its object, and the next one at the next start. Tips exist in English only.
class DOVTextHintsLoader : public Component
{
public:
    /// Stores the tips of the ad params for later starts, which need them before the ad params are there.
    static void KeepHintsFromAdParams();

    void ShowHintIfAble();
    void HideHint();
    bool isShowingHint() const;
    void SetHintTextSize(float size, float left, float top, float right, float bottom);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> textComponent;
};

} // namespace vorpex
