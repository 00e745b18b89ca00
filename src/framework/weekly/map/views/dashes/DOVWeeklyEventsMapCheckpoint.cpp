/*
 * Sizes, places and colours a mark once through Init, then recolours it when it is reached and
 * shrinks it to nothing when it ends.
 */
#include "framework/weekly/map/views/dashes/DOVWeeklyEventsMapCheckpoint.h"

#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWeeklyEventsMapCheckpoint);

void DOVWeeklyEventsMapCheckpoint::Init(Vector3 pos, float scaleFactor, Color defaultColor,
                                        Color argFilledColor)
{
    checkpointRect->SetAnchoredPosition(pos.XY());
    // Multiplies the size the mark has now, so a second Init would compound: 10 wide at factor 0.5
    // becomes 5, then 2.5.
    checkpointRect->SetSizeDelta(checkpointRect->SizeDelta() * scaleFactor);
    checkpointImage->color = defaultColor;
    filledColor = argFilledColor;
}

void DOVWeeklyEventsMapCheckpoint::CheckPointAchieved()
{
    checkpointImage->color = filledColor;
}

void DOVWeeklyEventsMapCheckpoint::EndCheckPoint()
{
    checkpointImage->color = Color::White();
    checkpointRect->SetLocalScale(0);
}

void DOVWeeklyEventsMapCheckpoint::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, checkpointRect, checkpointImage);
    VORPEX_FIELDS(fields, samplePointValue);
}

} // namespace vorpex
