#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// A mark on a dashed path.
class DOVWeeklyEventsMapCheckpoint : public Component
{
public:
    float samplePointValue = 0; // its place on the path, from 0 to 1; kept for its owner

    void Init(Vector3 pos, float scaleFactor, Color defaultColor, Color argFilledColor);
    void CheckPointAchieved();
    /// Hides the mark.
    void EndCheckPoint();
    RectTransform& GetCheckPointRect() const { return *checkpointRect; }
    void Describe(FieldVisitor& fields) override;

private:
    Ref<RectTransform> checkpointRect;
    Ref<Image> checkpointImage;
    Color filledColor;
};

} // namespace vorpex
