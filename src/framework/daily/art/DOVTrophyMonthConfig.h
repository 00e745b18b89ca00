#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "platform/draw/Forward.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

enum class TrophyStandType { Normal, Short };
VORPEX_ENUM_NAMES(TrophyStandType, Normal, Short);

/// Where the parts of the months' trophies are. They are grey; a material gives them their metal.
class DOVTrophyMonthConfig : public DataAsset
{
public:
    /// Clamps it to 1..12, as all that take a month do.
    static int ConvertMonthToDataFormat(int month);
    /// With a DOVTrophyMonthView at its root.
    TemplateHandle LoadTemplateForMonth(int month) const;
    TextureHandle LoadTrophyTexture(int month) const;
    TextureHandle LoadWreathTexture(int month) const;
    TextureHandle LoadTrophyStandTexture(TrophyStandType standType) const;
    TextureHandle LoadCrownTexture() const;
    TextureHandle LoadBackgroundTexture() const;

    /// Silver for no trophy.
    const std::shared_ptr<Material>& GetMaterialForTrophyType(DOVDailyChallengeTrophyType type) const;
    /// Empty, and an error, for no trophy.
    static std::string GetNameForTrophyType(DOVDailyChallengeTrophyType type);

    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<Material> bronzeMaterial;
    std::shared_ptr<Material> silverMaterial;
    std::shared_ptr<Material> goldMaterial;
    std::string assetBundleName;
    std::string trophyTemplateFormat; // {0}: the month, here and in the next two
    std::string trophyTextureFormat;
    std::string wreathTextureFormat;
    std::string trophyStandTextureFormat; // {0}: "normal" or "short"
    std::string crownTextureAssetPath;
    std::string bgTextureAssetPath;
};

} // namespace vorpex
