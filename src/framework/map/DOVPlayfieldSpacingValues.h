#pragma once

#include "core/ui/KESLayout.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// A size for one kind of screen. Screens of 4:3 and squarer ones take the minimum, those of 16:9 and longer
/// ones the maximum; between them it grows evenly.
struct PlayfieldSpacingValue {
    KESLayout targetLayout;
    float minValue = 0;
    float maxValue = 0;
    void Describe(FieldVisitor& fields);
};

/// How much of a map its camera shows.
class DOVPlayfieldSpacingValues : public DataAsset
{
public:
    std::vector<PlayfieldSpacingValue> playfieldHorizontalSize;

    float GetPlayfieldHorizontalSize() const { return GetValueForBestMatch(playfieldHorizontalSize); }
    /// The size from the first entry for the present layout, else from the last. There must be one.
    static float GetValueForBestMatch(const std::vector<PlayfieldSpacingValue>& values);
    static float GetSpacingValue(const PlayfieldSpacingValue& entry);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
