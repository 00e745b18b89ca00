/*
 * Picks one of three pictures for a day's status and loads it from the bundle they share.
 */
#include "framework/daily/art/DOVDailyChallengeImagesConfig.h"

#include "framework/daily/art/BundledArt.h"
#include "platform/draw/Texture.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVDailyChallengeImagesConfig);

TextureHandle DOVDailyChallengeImagesConfig::LoadImageForDayStatus(DOVDailyChallengeDayStatus status) const
{
    using enum DOVDailyChallengeDayStatus;
    // The unsolved picture is the fallback, not a case of its own: a status other than the two
    // completed ones, including one added to the enum later, shows as unsolved.
    return LoadBundledArt<Texture>(assetBundleBg, status == CompletedOnTime ? assetDayStatusSolvedJeweledImage
                                                  : status == CompletedLate ? assetDayStatusSolvedImage
                                                                            : assetDayStatusUnsolvedImage);
}

void DOVDailyChallengeImagesConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, assetBundleBg, assetDayStatusSolvedImage, assetDayStatusUnsolvedImage,
                  assetDayStatusSolvedJeweledImage);
}

} // namespace vorpex
