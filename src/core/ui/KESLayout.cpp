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
    fields("device", device);
    fields("orientation", orientation);
    fields("aspectRatio", aspectRatio);
}

} // namespace vorpex
