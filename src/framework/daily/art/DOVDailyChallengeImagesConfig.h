/*
 * Declares a data asset that holds one bundle name and three picture names and turns a day's
 * status into a loaded texture.
 */
#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// Where the pictures of a day's status are.
class DOVDailyChallengeImagesConfig : public DataAsset
{
public:
    TextureHandle LoadImageForDayStatus(DOVDailyChallengeDayStatus status) const;
    void Describe(FieldVisitor& fields) override;

private:
    std::string assetBundleBg;
    // For a day completed late; one completed on time gets the jeweled picture.
    std::string assetDayStatusSolvedImage;
    std::string assetDayStatusUnsolvedImage;
    std::string assetDayStatusSolvedJeweledImage;
};

} // namespace vorpex
