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

int DOVTrophyMonthConfig::ConvertMonthToDataFormat(int argMonth)
{
    return std::clamp(argMonth, 1, 12);
}

TemplateHandle DOVTrophyMonthConfig::LoadTemplateForMonth(int argMonth) const
{
    return LoadBundledArt<Template>(assetBundleName,
                                    Format(trophyTemplateFormat, ConvertMonthToDataFormat(argMonth)));
}

TextureHandle DOVTrophyMonthConfig::LoadTrophyTexture(int argMonth) const
{
    return LoadBundledArt<Texture>(assetBundleName,
                                   Format(trophyTextureFormat, ConvertMonthToDataFormat(argMonth)));
}

TextureHandle DOVTrophyMonthConfig::LoadWreathTexture(int argMonth) const
{
    return LoadBundledArt<Texture>(assetBundleName,
                                   Format(wreathTextureFormat, ConvertMonthToDataFormat(argMonth)));
}

TextureHandle DOVTrophyMonthConfig::LoadTrophyStandTexture(TrophyStandType argStandType) const
{
    const char* name = argStandType == TrophyStandType::Short ? "short" : "normal";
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
DOVTrophyMonthConfig::GetMaterialForTrophyType(DOVDailyChallengeTrophyType argType) const
{
    using enum DOVDailyChallengeTrophyType;
    return argType == Gold ? goldMaterial : argType == Bronze ? bronzeMaterial : silverMaterial;
}

std::string DOVTrophyMonthConfig::GetNameForTrophyType(DOVDailyChallengeTrophyType argType)
{
    switch (argType) {
    case DOVDailyChallengeTrophyType::Bronze:
        return LocStringExtentions::Get(LocKey::DOV_TROPHY_COLOR_BRONZE);
    case DOVDailyChallengeTrophyType::Silver:
        return LocStringExtentions::Get(LocKey::DOV_TROPHY_COLOR_SILVER);
    case DOVDailyChallengeTrophyType::Gold:
        return LocStringExtentions::Get(LocKey::DOV_TROPHY_COLOR_GOLD);
    case DOVDailyChallengeTrophyType::None:
        break;
    }
    KESLogger::LogErrorFormat("Unable to get localization key for TrophyType {0}.", argType);
    return {};
}

void DOVTrophyMonthConfig::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, bronzeMaterial, silverMaterial, goldMaterial);
    VORPEX_FIELDS(fields, assetBundleName, trophyTemplateFormat, trophyTextureFormat, wreathTextureFormat,
                  trophyStandTextureFormat, crownTextureAssetPath, bgTextureAssetPath);
}

} // namespace vorpex
