/*
 * Shows a day's status, either with a sprite the component already holds or with a texture loaded
 * for that status. The loaded kind keeps a handle to its texture until the next status or
 * UnloadResources, and SetStatus can load again afterwards.
 */
#include "framework/daily/views/calendar/DOVDailyChallengeSolvedIcon.h"

#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/BundledArt.h"
#include "framework/daily/art/DOVDailyChallengeImagesConfig.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVDailyChallengeSolvedIconImage);
VORPEX_COMPONENT(DOVDailyChallengeSolvedIconRawImage);

void DOVDailyChallengeSolvedIconImage::SetStatus(const DOVDailyChallengeDayRecord& record)
{
    // The jeweled crown is tested first, so it can't end up with the plain crown's sprite.
    image->SetSprite(record.HasJeweledCrown() ? solvedJeweledImage
                     : record.HasCrown()      ? solvedImage
                                              : unsolvedImage);
}

void DOVDailyChallengeSolvedIconImage::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, image, solvedImage, solvedJeweledImage, unsolvedImage);
}

void DOVDailyChallengeSolvedIconRawImage::SetStatus(const DOVDailyChallengeDayRecord& record)
{
    const auto& images = DOVDailyChallengeManager::instance->uiImages;
    // Assigning the member lets go of the handle for the status before. Without `uiImages` the
    // handle is left empty.
    dayStatusAsset = images ? images->LoadImageForDayStatus(record.status) : nullptr;
    image->texture = AssetOf(dayStatusAsset);
}

void DOVDailyChallengeSolvedIconRawImage::UnloadResources()
{
    // The image drops the texture before the handle goes, so it isn't left with a texture that
    // nothing holds.
    image->texture = nullptr;
    dayStatusAsset = nullptr;
}

void DOVDailyChallengeSolvedIconRawImage::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, image);
}

} // namespace vorpex
