/*
 * Gives a rectangle different anchors in landscape and portrait. While enabled, the component
 * listens to its orientation reference for changes; on enabling it also applies the current
 * orientation, since changes made in the meantime went unheard. Without a reference the anchors
 * stay as they are.
 */
#include "core/ui/layout/KESOrientationAnchors.h"

#include "core/device/KESUtilDevice.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

VORPEX_COMPONENT(KESOrientationAnchors);

void KESOrientationAnchors::OnEnabled()
{
    if (!orientationReference)
        return;
    orientationReference->changedToLandscape += Bind<&KESOrientationAnchors::SetLandscapeOrientation>(*this);
    orientationReference->changedToPortrait += Bind<&KESOrientationAnchors::SetPortraitOrientation>(*this);
    if (orientationReference->currentScreenOrientation() == KESOrientationChangeEvent::Orientation::Landscape)
        SetLandscapeOrientation();
    else
        SetPortraitOrientation();
}

void KESOrientationAnchors::OnDisabled()
{
    if (!orientationReference)
        return;
    // Must mirror OnEnabled: a handler left behind would still be called while disabled and be
    // added again at the next enabling.
    orientationReference->changedToLandscape -= Bind<&KESOrientationAnchors::SetLandscapeOrientation>(*this);
    orientationReference->changedToPortrait -= Bind<&KESOrientationAnchors::SetPortraitOrientation>(*this);
}

void KESOrientationAnchors::SetLandscapeOrientation()
{
    // The tablet anchors need both the flag and a tablet; a tablet without the flag uses the
    // general ones.
    Apply(useTabletLandscapeValues && KESUtil::IsDeviceTablet() ? tabletLandscape : landscape);
}

void KESOrientationAnchors::SetPortraitOrientation()
{
    Apply(useTabletPortraitValues && KESUtil::IsDeviceTablet() ? tabletPortrait : portrait);
}

void KESOrientationAnchors::Apply(const Anchors& anchors)
{
    // An inactive object is left alone.
    if (IsActive())
        GetRectTransform().SetAnchors(anchors.minimum, anchors.maximum);
}

void KESOrientationAnchors::Anchors::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, minimum, maximum);
}

void KESOrientationAnchors::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, landscape, portrait, useTabletLandscapeValues, tabletLandscape,
                  useTabletPortraitValues, tabletPortrait, orientationReference);
}

} // namespace vorpex
