#pragma once

#include "framework/ui/header/DOVHeaderController.h"

namespace vorpex
{

/// What the headers of the gameplay screen and of the level map share.
class BubbleHeaderController : public DOVHeaderController
{
public:
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    /// Canvas units; the offset is the part of the height that a notch takes.
    virtual void SetHeaderHeight(float totalHeight, float safeAreaTopOffset);

    void SetGoalsCheckMarkCompleteStatus(bool isComplete);
    void SetGoalsFeatureUIVisible(bool isVisible);
    RectTransform* GoalsButtonCheckmarkRectTransform() const;

    void Describe(FieldVisitor& fields) override;

private:
    Ref<RectTransform> safeAreaContainer;
};

} // namespace vorpex
