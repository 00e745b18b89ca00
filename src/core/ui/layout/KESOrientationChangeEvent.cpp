/*
 * Compares the camera's pixel width and height whenever the rectangle changes, and raises an event
 * for the orientation found.
 */
#include "core/ui/layout/KESOrientationChangeEvent.h"

#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(KESOrientationChangeEvent);

int KESOrientationChangeEvent::viewWidth() const
{
    // An assigned camera wins over the main one; with neither, the size is 0.
    const Camera* camera = mainCamera ? mainCamera.Get() : Camera::Main();
    return camera ? camera->PixelWidth() : 0;
}

int KESOrientationChangeEvent::viewHeight() const
{
    const Camera* camera = mainCamera ? mainCamera.Get() : Camera::Main();
    return camera ? camera->PixelHeight() : 0;
}

void KESOrientationChangeEvent::OnRectChanged()
{
    if (!IsActive())
        return;
    const int width = viewWidth();
    const int height = viewHeight();
    // Unknown matches neither test, so the first change seen while active is reported too.
    const bool isStillLandscape = width > height && _currentScreenOrientation == Orientation::Landscape;
    const bool isStillPortrait = width < height && _currentScreenOrientation == Orientation::Portrait;
    if (isStillLandscape || isStillPortrait)
        return;
    // Stored before the event goes out, so that listeners asking for the current orientation get
    // the new one.
    _currentScreenOrientation = width < height ? Orientation::Portrait : Orientation::Landscape;
    if (width < height)
        changedToPortrait();
    else
        changedToLandscape();
}

void KESOrientationChangeEvent::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, mainCamera);
}

} // namespace vorpex
