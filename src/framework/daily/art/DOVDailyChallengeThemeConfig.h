#pragma once

#include "framework/daily/Forward.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// Where the months' backgrounds are: square textures that repeat.
class DOVDailyChallengeThemeConfig : public DataAsset
{
public:
    TextureHandle LoadBackgroundForMonth(int month) const;
    void Describe(FieldVisitor& fields) override;

private:
    std::string assetBundleBg;
    std::string assetPathBgFormat; // {0}: the month, 1 to 12
};

} // namespace vorpex
