/*
 * Fills one layout of the level-up popup and switches its parts on or off. LoadData sets the level
 * text, the reward and the celebration in one pass, and can run again because it sets both states
 * of what it toggles. OverrideLevelText and StopSignificantLevelCelebration can then change single
 * parts of the result.
 */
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

void DOVLevelUpElements::LoadData(std::uint32_t levelEarned, bool isSignificant,
                                  const std::shared_ptr<Sprite>& rewardImage, const std::string& rewardText)
{
    OverrideLevelText(levelEarned, LocKey::DOV_YOUVE_REACHED_LEVEL_X);
    const bool hasImage = rewardImage != nullptr;
    customRewardImage->SetSprite(rewardImage);
    customRewardImage->Object().SetActive(hasImage);
    defaultRewardImage->Object().SetActive(!hasImage);
    txtReward->Object().SetActive(!rewardText.empty());
    txtReward->SetText(rewardText);

    // With a custom picture, the reward text becomes the first sibling and the level text the
    // last. Without one, the graphic's parent comes first and the reward text last.
    if (reorderContentsForImageType) {
        (hasImage ? txtReward->Object() : graphicParent->Object()).MoveBehindSiblings();
        (hasImage ? levelTextParent->Object() : txtReward->Object()).MoveInFrontOfSiblings();
    }
    significantLevelObject->SetActive(isSignificant);
    // The limiter's timer gets the celebration's length, 7 seconds by default. Without an app
    // manager the celebration still shows.
    if (isSignificant && KESAppManager::instance)
        KESAppManager::instance->frameRateLimiter().ResetTimer(significantLevelAnimationLength);
}

void DOVLevelUpElements::OverrideLevelText(std::uint32_t level, LocKey key)
{
    txtLevel->SetOverrideId(key, level);
    if (txtLevelShadow)
        txtLevelShadow->SetOverrideId(key, level);
}

// Hides the object only; the frame rate timer that LoadData set isn't touched.
void DOVLevelUpElements::StopSignificantLevelCelebration()
{
    significantLevelObject->SetActive(false);
}

void DOVLevelUpElements::SetCloseCallback(const Listener<>& callback)
{
    doneButton->onClick.Set(callback);
}

void DOVLevelUpElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, txtLevel, txtReward, customRewardImage, defaultRewardImage,
                           levelTextParent, graphicParent, significantLevelObject, doneButton);
    VORPEX_FIELDS(fields, txtLevelShadow, reorderContentsForImageType, significantLevelAnimationLength);
}

} // namespace vorpex
