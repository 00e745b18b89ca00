#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimation.h"

#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"
#include "framework/daily/views/victory/DOVDailyChallengesEndGameCalendarController.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVDailyChallengeVictoryAnimation);
VORPEX_COMPONENT(DOVDailyChallengesEndGameCalendarController);

void DOVDailyChallengeVictoryAnimation::Init(const KESLayout& argCurrentLayout,
                                             const KESLayout& argSupportedLayouts)
{
    DOVVictoryAnimation::Init(argCurrentLayout, argSupportedLayouts);
    calendarController->Init(argCurrentLayout, argSupportedLayouts);
    calendarController->Object().SetActive(false);
}

void DOVDailyChallengeVictoryAnimation::HandleLayoutChanged(const KESLayout& argLayout)
{
    calendarController->HandleLayoutChanged(argLayout);
}

void DOVDailyChallengeVictoryAnimation::SetCrownView(CrownImages argCrown)
{
    ResetScaler();
    trophy.Hide();
    iconView->Object().SetActive(true);
    iconView->SetBank(crownImageBank);
    iconView->SwapTo(argCrown);
}

void DOVDailyChallengeVictoryAnimation::SetTrophyView(int argMonth, DOVDailyChallengeTrophyType argType)
{
    ResetScaler();
    iconView->Object().SetActive(false);
    trophy.Show(argMonth, argType);
}

void DOVDailyChallengeVictoryAnimation::ResetScaler()
{
    iconRoot->SetLocalScale({0, 0, 1});
    iconRoot->SetLocalPosition({});
}

Image& DOVDailyChallengeVictoryAnimation::CrownImage() const
{
    return *iconView->Object().GetComponent<Image>();
}

void DOVDailyChallengeVictoryAnimation::Describe(FieldVisitor& fields)
{
    DOVVictoryAnimation::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, crownImageBank, iconRoot, iconView, iconParticles, ghostCrown,
                           ghostCrownCanvasGroup, calendarController);
    fields("trophyView", trophy.proxy);
    fields("trophyImage", trophy.image);
}

} // namespace vorpex
