/*
 * Loads the parts of a month's trophy from one bundle and maps a trophy type to its material and
 * localized name. What depends on the month takes one path: clamp the month, put it into a format,
 * load the result. The stand goes by its type instead, and crown and background have fixed paths.
 * The materials are held by the asset itself and need no load here.
 */
#include "framework/daily/art/DOVTrophyMonthConfig.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/daily/art/BundledArt.h"
#include "platform/draw/Material.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVTrophyMonthConfig);

int DOVTrophyMonthConfig::ConvertMonthToDataFormat(int month)
{
    // An out-of-range month gets the nearest one and does not wrap round the year: 0 becomes 1,
    // and 13 becomes 12.
    return std::clamp(month, 1, 12);
}

TemplateHandle DOVTrophyMonthConfig::LoadTemplateForMonth(int month) const
{
    return LoadBundledArt<Template>(assetBundleName,
                                    Format(trophyTemplateFormat, ConvertMonthToDataFormat(month)));
}

TextureHandle DOVTrophyMonthConfig::LoadTrophyTexture(int month) const
{
    return LoadBundledArt<Texture>(assetBundleName,
                                   Format(trophyTextureFormat, ConvertMonthToDataFormat(month)));
}

TextureHandle DOVTrophyMonthConfig::LoadWreathTexture(int month) const
{
    return LoadBundledArt<Texture>(assetBundleName,
                                   Format(wreathTextureFormat, ConvertMonthToDataFormat(month)));
}

TextureHandle DOVTrophyMonthConfig::LoadTrophyStandTexture(TrophyStandType standType) const
{
    // These words become part of the asset path, so they must match the names in the bundle.
    const char* name = standType == TrophyStandType::Short ? "short" : "normal";
    return LoadBundledArt<Texture>(assetBundleName, Format(trophyStandTextureFormat, name));
}

TextureHandle DOVTrophyMonthConfig::LoadCrownTexture() const
{
    return LoadBundledArt<Texture>(assetBundleName, crownTextureAssetPath);
}

TextureHandle DOVTrophyMonthConfig::LoadBackgroundTexture() const
{
    return LoadBundledArt<Texture>(assetBundleName, bgTextureAssetPath);
}

const std::shared_ptr<Material>&
DOVTrophyMonthConfig::GetMaterialForTrophyType(DOVDailyChallengeTrophyType type) const
{
    using enum DOVDailyChallengeTrophyType;
    // The reference is to a member of this asset. Copy the pointer to keep the material for longer
    // than the asset lives.
    return type == Gold ? goldMaterial : type == Bronze ? bronzeMaterial : silverMaterial;
}

std::string DOVTrophyMonthConfig::GetNameForTrophyType(DOVDailyChallengeTrophyType type)
{
    switch (type) {
    case DOVDailyChallengeTrophyType::Bronze:
        return LocStringExtentions::Get(LocKey::DOV_TROPHY_COLOR_BRONZE);
    case DOVDailyChallengeTrophyType::Silver:
        return LocStringExtentions::Get(LocKey::DOV_TROPHY_COLOR_SILVER);
    case DOVDailyChallengeTrophyType::Gold:
        return LocStringExtentions::Get(LocKey::DOV_TROPHY_COLOR_GOLD);
    // Listed without a default label, so that a compiler can warn when a new type has no name
    // here.
    case DOVDailyChallengeTrophyType::None:
        break;
    }
    KESLogger::LogErrorFormat("Unable to get localization key for TrophyType {0}.", type);
    return {};
}

void DOVTrophyMonthConfig::Describe(FieldVisitor& fields)
{
    // Listed as required, while GetMaterialForTrophyType returns them without a null check.
    VORPEX_REQUIRED_FIELDS(fields, bronzeMaterial, silverMaterial, goldMaterial);
    VORPEX_FIELDS(fields, assetBundleName, trophyTemplateFormat, trophyTextureFormat, wreathTextureFormat,
                  trophyStandTextureFormat, crownTextureAssetPath, bgTextureAssetPath);
}

} // namespace vorpex
