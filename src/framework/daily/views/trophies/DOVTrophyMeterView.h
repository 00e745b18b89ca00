#pragma once

#include "platform/base/DateTime.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <array>

namespace vorpex
{

class DOVTrophyMeterTrophy;
class KESBadge;
class KESTweenerBase;
class PointerTrigger;

/// A month's crowns on their way to the three trophies, and the way into the trophy room. It asks the
/// manager.
///
/// A modifier is added to the crowns of counter and bar: -1 shows the month before its latest crown. The
/// marks always show the month as it is.
class DOVTrophyMeterView : public Component
{
public:
    static constexpr float SLIDER_ANIMATION_DURATION = 0.7f;

    // Both end an animation that still runs, without its callback.
    void SetStateImmediate(DateTime month, int progressModifier);
    /// A trophy that the latest crown has earned celebrates at the end.
    void AnimateState(DateTime month, int progressModifier, Listener<> onAnimationComplete = {});

    void UpdateCounterLabel(DateTime month, int progressModifier);
    void UpdateCrownCountLabel(int currentCrowns, int maxCrowns);
    void UpdateTrophyIcons(DateTime month, bool isAnimated);
    /// Replaces the action of a tap on the meter, and adds to those of its button.
    void SetInteractionCallback(const Listener<>& callback);
    /// The button has a badge from the first trophy until the player has looked at it.
    void UpdateButtonBadge();
    void UnloadResources();

    const Image& crownIcon() const { return *_crownIcon; }
    /// The middle of the bar's leading edge, in the world.
    Vector3 GetParticleEffectTargetPosition() const;

    void Describe(FieldVisitor& fields) override;

private:
    std::array<DOVTrophyMeterTrophy*, 3> Marks() const;
    void StopAnimation();

    Ref<TextLabel> crownCountLabel;
    Ref<Slider> progressBar;
    Ref<RectTransform> fillRect; // the bar's
    Ref<PointerTrigger> clickableArea;
    Ref<Image> _crownIcon;
    Ref<DOVTrophyMeterTrophy> bronzeTrophyMeterTrophy;
    Ref<DOVTrophyMeterTrophy> silverTrophyMeterTrophy;
    Ref<DOVTrophyMeterTrophy> goldTrophyMeterTrophy;
    Ref<Button> trophyRoomButton; // optional

    Ref<KESBadge> buttonBadge;
    std::shared_ptr<KESTweenerBase> barTweener;
};

} // namespace vorpex
