/*
 * Hands the fields of two color types to a visitor by name. A static object registers the data
 * asset type before it is looked up by its name.
 */
#include "core/foundation/KESColorField.h"

namespace vorpex
{
namespace
{
const RegisterDataAsset<KESColorSO> registration("KESColorSO");
} // namespace

void KESColorSO::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    fields("value", value);
}

void KESColorField::Describe(FieldVisitor& fields)
{
    fields("color", manualColor);
    fields("shared", colorObject);
}

} // namespace vorpex
