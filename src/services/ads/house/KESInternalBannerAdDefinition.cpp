/*
 * Registers the house banner as a data asset and describes its fields, with the picture listed as
 * required and the store addresses as ordinary fields.
 */
#include "services/ads/house/KESInternalBannerAdDefinition.h"

#include "platform/draw/Texture.h"

namespace vorpex
{

VORPEX_DATA_ASSET(KESInternalBannerAdDefinition);

void KESInternalBannerAdDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, image);
    VORPEX_FIELDS(fields, iosClickUrl, iosAttributionLink, androidClickUrl, androidAttributionLink,
                  amazonClickUrl, amazonAttributionLink);
}

} // namespace vorpex
