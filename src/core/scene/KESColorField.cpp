/*
 * Lists the fields of both colour types for a visitor, under names that may differ from the
 * members'.
 */
#include "core/scene/KESColorField.h"

namespace vorpex
{

VORPEX_DATA_ASSET(KESColorSO);

void KESColorSO::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    VORPEX_FIELDS(fields, value);
}

void KESColorField::Describe(FieldVisitor& fields)
{
    fields("color", manualColor);
    fields("shared", colorObject);
}

} // namespace vorpex
