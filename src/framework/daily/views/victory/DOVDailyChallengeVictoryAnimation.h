#pragma once

#include "framework/daily/views/calendar/CrownImageBanks.h"
#include "framework/daily/views/trophies/TrophyDisplay.h"
#include "framework/victory/views/DOVVictoryAnimation.h"

namespace vorpex
{

class DOVDailyChallengesEndGameCalendarController;
class ParticleSystem;

/// The victory banner with a crown or a trophy in its middle. The sequences beside it move its parts.
class DOVDailyChallengeVictoryAnimation : public DOVVictoryAnimation
{
public:
    Ref<Transform> iconRoot; // holds the crown or the trophy
    Ref<KESHotSwapImage> iconView;
    Ref<ParticleSystem> iconParticles;
    Ref<Image> ghostCrown; // flies on from the meter's counter to the end of its bar
    Ref<CanvasGroup> ghostCrownCanvasGroup;
    Ref<DOVDailyChallengesEndGameCalendarController> calendarController;

    void SetCrownView(CrownImages crown);
    void SetTrophyView(int month, DOVDailyChallengeTrophyType type);
    /// Shrinks the icon to nothing in the banner's middle, for a clip to grow it.
    void ResetScaler();
    Image& CrownImage() const;

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<DOVCrownImageBank> crownImageBank;
    TrophyDisplay trophy;
};

} // namespace vorpex
