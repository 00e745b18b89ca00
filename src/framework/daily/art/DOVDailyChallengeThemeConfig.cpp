/*
 * Loads a month's background by putting its number into a path format and looking that path up in
 * the bundle.
 */
#include "framework/daily/art/DOVDailyChallengeThemeConfig.h"

#include "framework/daily/art/BundledArt.h"
#include "platform/draw/Texture.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVDailyChallengeThemeConfig);

TextureHandle DOVDailyChallengeThemeConfig::LoadBackgroundForMonth(int month) const
{
    // The month goes in as given, with no clamp, so callers must pass 1 to 12.
    return LoadBundledArt<Texture>(assetBundleBg, Format(assetPathBgFormat, month));
}

void DOVDailyChallengeThemeConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, assetBundleBg, assetPathBgFormat);
}

} // namespace vorpex
