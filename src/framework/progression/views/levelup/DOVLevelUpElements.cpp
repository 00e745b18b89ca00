#include "framework/progression/views/levelup/DOVLevelUpElements.h"

#include "core/app/KESAppManager.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocalizeText.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVLevelUpElements);

void DOVLevelUpElements::LoadData(std::uint32_t argLevelEarned, bool argIsSignificant,
                                  const std::shared_ptr<Sprite>& argRewardImage,
                                  const std::string& argRewardText)
{
    OverrideLevelText(argLevelEarned, LocKey::DOV_YOUVE_REACHED_LEVEL_X);
    const bool hasImage = argRewardImage != nullptr;
    customRewardImage->SetSprite(argRewardImage);
    customRewardImage->Object().SetActive(hasImage);
    defaultRewardImage->Object().SetActive(!hasImage);
    txtReward->Object().SetActive(!argRewardText.empty());
    txtReward->SetText(argRewardText);

    if (reorderContentsForImageType) {
        (hasImage ? txtReward->Object() : graphicParent->Object()).MoveBehindSiblings();
        (hasImage ? levelTextParent->Object() : txtReward->Object()).MoveInFrontOfSiblings();
    }
    significantLevelObject->SetActive(argIsSignificant);
    if (argIsSignificant && KESAppManager::instance)
        KESAppManager::instance->frameRateLimiter().ResetTimer(significantLevelAnimationLength);
}

void DOVLevelUpElements::OverrideLevelText(std::uint32_t argLevel, LocKey argKey)
{
    txtLevel->SetOverrideId(argKey, argLevel);
    if (txtLevelShadow)
        txtLevelShadow->SetOverrideId(argKey, argLevel);
}

void DOVLevelUpElements::StopSignificantLevelCelebration()
{
    significantLevelObject->SetActive(false);
}

void DOVLevelUpElements::SetCloseCallback(const Listener<>& argCallback)
{
    doneButton->onClick.Set(argCallback);
}

void DOVLevelUpElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, txtLevel, txtReward, customRewardImage, defaultRewardImage,
                           levelTextParent, graphicParent, significantLevelObject, doneButton);
    VORPEX_FIELDS(fields, txtLevelShadow, reorderContentsForImageType, significantLevelAnimationLength);
}

} // namespace vorpex
