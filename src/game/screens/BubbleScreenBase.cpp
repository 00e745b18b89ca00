#include "game/screens/BubbleScreenBase.h"

#include "game/screens/BubbleScreenController.h"

namespace vorpex
{

void BubbleScreenBase::Init(BubbleScreenController& argController)
{
    screenController = argController;
}

void BubbleScreenBase::UpdateLayout(const BubbleScreenLayoutValues& argValues)
{
    SetCameraOrthographicSize(argValues.cameraOrthographicSize);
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
