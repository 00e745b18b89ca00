#pragma once

#include "platform/ui/Forward.h"
#include "platform/ui/layout/LayoutGroup.h"

#include <memory>

namespace vorpex
{

/// A progress bar: sizes its image to a part of the parent's width.
class KESHorizontalFill : public Component
{
public:
    enum class KESHorizontalFillDirection { LeftToRight, RightToLeft };

    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float amount); // clamped to 0..1
    void ApplyMaterialToBar(std::shared_ptr<Material> material);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { RequestFrames(); }
    void OnEnabled() override { UpdateFillImage(); }
    void OnFrame(float seconds) override; // follows the parent's width

private:
    void UpdateFillImage();

    KESHorizontalFillDirection fillDirection = KESHorizontalFillDirection::LeftToRight;
    float fillAmount = 0;
    float minimumWidth = 0; // at amount 0
    bool displayIfZero = false;
    LayoutPadding padding;
    Ref<Image> image; // the one on its object when the template names none
    float parentWidth = -1;
};
VORPEX_ENUM_NAMES(KESHorizontalFill::KESHorizontalFillDirection, LeftToRight, RightToLeft);

} // namespace vorpex
