// Colours that designers set by hand or take from a shared one.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/DataAsset.h"

#include <memory>

namespace vorpex
{

/// A colour as a shared asset: change it once for all who use it.
class KESColorSO : public DataAsset
{
public:
    Color value;
    void Describe(FieldVisitor& fields) override;
};

class KESColorField
{
public:
    Color manualColor;
    std::shared_ptr<KESColorSO> colorObject; // overrides the plain colour when set

    Color GetColor() const { return colorObject ? colorObject->value : manualColor; }
    void Describe(FieldVisitor& fields);
};

} // namespace vorpex
