#pragma once

#include "core/localization/LocKey.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/base/Listener.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"

#include <cstdint>

namespace vorpex
{

class LocalizeText;

class DOVLevelUpElements : public KESMultiLayoutElementBase
{
public:
    /// Without a picture the default one shows; without a text, none.
    void LoadData(std::uint32_t levelEarned, bool isSignificant, const std::shared_ptr<Sprite>& rewardImage,
                  const std::string& rewardText);
    void OverrideLevelText(std::uint32_t level, LocKey key);
    void StopSignificantLevelCelebration();
    void SetCloseCallback(const Listener<>& callback);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<LocalizeText> txtLevel;
    Ref<LocalizeText> txtLevelShadow; // optional
    Ref<TextLabel> txtReward;
    Ref<Image> customRewardImage;
    Ref<Image> defaultRewardImage;
    Ref<Transform> levelTextParent;
    Ref<Transform> graphicParent;
    bool reorderContentsForImageType = false; // a reward's own picture stands below its name
    Ref<SceneObject> significantLevelObject;
    float significantLevelAnimationLength = 7; // seconds
    Ref<Button> doneButton;
};

} // namespace vorpex
