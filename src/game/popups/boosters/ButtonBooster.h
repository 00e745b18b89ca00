#pragma once

#include "game/economy/PreLevelBoosters.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class BubblePreLevelBoosterItemData;
class ClipPlayer;
struct KESTimeVals;

/// The toggle of one booster in the popups before a level. Switching it on selects the booster for the next
/// deal, or offers it for coins when none is left. An unlimited booster can't be switched off.
class ButtonBooster : public Component
{
public:
    void Init();
    /// Counts down an unlimited period.
    void DoUpdate(const KESTimeVals& timeVals);

    BubblePreLevelBoosterType BoosterType() const { return boosterType; }
    BubblePreLevelBoosterItemData& GetBoosterData() const;
    /// Sets the toggle and the player's choice alike, and asks nothing. An unlimited booster is no choice.
    void SetToggled(bool isOn);
    /// After the offer: on when the player has bought the booster, else off again.
    void ManuallyModifyToggle(bool purchaseCompleted);
    void UpdateButtonCountText();
    void SetButtonUnlocked() { SetLocked(false); }
    void SetButtonLocked() { SetLocked(true); }
    void SetUpButtonForExtraShotsBoosterType();

    void Describe(FieldVisitor& fields) override;

private:
    static constexpr const char* BOOSTER_ON_ANIM_NAME = "anim_boosterOn";
    static constexpr const char* BOOSTER_OFF_ANIM_NAME = "anim_boosterOff";

    void OnButtonToggle(bool isOn);
    void PlaySelectedSound() const;
    void SetLocked(bool isLocked);
    void UpdateBadges();
    bool IsUnlimited() const;

    BubblePreLevelBoosterType boosterType = BubblePreLevelBoosterType::Invalid;
    Ref<Toggle> boosterToggleComponent;
    Ref<ClipPlayer> boosterAnimation;
    Ref<SceneObject> boosterInventoryContainer; // the badge with the count
    Ref<SceneObject> boosterToggleCheck;
    Ref<SceneObject> boosterLockContainer;
    Ref<TextLabel> textCount;
    Ref<TextLabel> textContentCountIfExists; // "+5" on the extra shots
    Ref<Image> boosterBadgeImage;
    Color boosterBadgeColorNoInventory = Color::White();
    Color boosterBadgeColorHasInventory = Color::White();
    Ref<SceneObject> timerContainer;
    Ref<TextLabel> timerText;
};

} // namespace vorpex
