#pragma once

#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// Something that the player may choose for the game's looks.
class DOVCustomizationOption : public DataAsset
{
public:
    /// Options with the same id count as one.
    int uniqueId() const { return _uniqueId; }
    /// The picker shows the lowest first.
    int sortNumber() const { return _sortNumber; }

    void Describe(FieldVisitor& fields) override
    {
        fields("uniqueId", _uniqueId);
        fields("sortNumber", _sortNumber);
    }

protected:
    DOVCustomizationOption() = default;

private:
    int _uniqueId = 0;
    int _sortNumber = 0;
};

} // namespace vorpex
