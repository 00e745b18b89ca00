#pragma once

#include "framework/ui/header/DOVHeaderElements.h"
#include "platform/draw/Forward.h"

#include <memory>

namespace vorpex
{

/// What the layouts of the game's two headers share: their place below the notch, and the goals button. The
/// goals button is the mid-left one.
class BubbleHeaderElements : public DOVHeaderElements
{
public:
    void FillContainer(RectTransform& container);

    void SetGoalsFeatureUIVisible(bool isVisible);
    void SetGoalsCheckMarkCompleteStatus(bool isComplete);
    RectTransform* GoalsButtonCheckmarkRectTransform() const;

    /// The controller keeps it below the notch.
    void HandleLayoutChanged(const KESLayout&) override { UpdateButtonPositions(); }
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<Sprite> goalsCheckMarkIncompleteSprite;
    std::shared_ptr<Sprite> goalsCheckMarkCompleteSprite;
};

} // namespace vorpex
