/*
 * Keeps the controller given to Init and reads the layout values and camera rectangle from it, so
 * Init must come first; a new layout sets the derived screen's camera size.
 */
#include "game/screens/BubbleScreenBase.h"

#include "game/screens/BubbleScreenController.h"

namespace vorpex
{

void BubbleScreenBase::Init(BubbleScreenController& controller)
{
    screenController = controller;
}

void BubbleScreenBase::UpdateLayout(const BubbleScreenLayoutValues& values)
{
    SetCameraOrthographicSize(values.cameraOrthographicSize);
}

const BubbleScreenLayoutValues& BubbleScreenBase::LayoutValues() const
{
    return screenController->LayoutValues();
}

Rect BubbleScreenBase::CameraRect() const
{
    return screenController->CameraRect();
}

} // namespace vorpex
