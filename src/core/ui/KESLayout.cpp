/*
 * Two layouts match only when device, orientation and aspect ratio all do; Phone against Tablet
 * fails, as 1 & 2 is 0.
 */
#include "core/ui/KESLayout.h"

namespace vorpex
{

bool KESLayout::IsMatch(const KESLayout& a, const KESLayout& b)
{
    return a.IsDeviceMatch(b.device) && a.IsOrientationMatch(b.orientation) &&
           a.IsAspectRatioMatch(b.aspectRatio);
}

void KESLayout::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, device, orientation, aspectRatio);
}

} // namespace vorpex
