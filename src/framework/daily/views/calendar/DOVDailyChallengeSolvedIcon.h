// The picture beside the selected day: not solved, solved, or solved on time.
#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVDailyChallengeSolvedIcon : public Component
{
public:
    virtual void SetStatus(const DOVDailyChallengeDayRecord& record) = 0;
    virtual void UnloadResources() = 0;
};

/// With three sprites of its own.
class DOVDailyChallengeSolvedIconImage : public DOVDailyChallengeSolvedIcon
{
public:
    void SetStatus(const DOVDailyChallengeDayRecord& record) override;
    void UnloadResources() override {}
    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> image;
    std::shared_ptr<Sprite> solvedImage;
    std::shared_ptr<Sprite> solvedJeweledImage;
    std::shared_ptr<Sprite> unsolvedImage;
};

/// With the textures of the manager's `uiImages`.
class DOVDailyChallengeSolvedIconRawImage : public DOVDailyChallengeSolvedIcon
{
public:
    void SetStatus(const DOVDailyChallengeDayRecord& record) override;
    void UnloadResources() override;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<RawImage> image;
    TextureHandle dayStatusAsset;
};

} // namespace vorpex
