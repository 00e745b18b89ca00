/*
 * Switches the middle of the victory banner between a crown and a trophy, and ties the calendar
 * inside the banner to its layout. Both setters first shrink iconRoot and then hide one kind of
 * icon before showing the other, so the two never stand there together.
 */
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
// Registered here because the controller's class is written wholly in its header.
VORPEX_COMPONENT(DOVDailyChallengesEndGameCalendarController);

void DOVDailyChallengeVictoryAnimation::Init(const KESLayout& currentLayout,
                                             const KESLayout& supportedLayouts)
{
    DOVVictoryAnimation::Init(currentLayout, supportedLayouts);
    calendarController->Init(currentLayout, supportedLayouts);
    // The calendar starts hidden; the crown's sequence activates it when its turn comes.
    calendarController->Object().SetActive(false);
}

void DOVDailyChallengeVictoryAnimation::HandleLayoutChanged(const KESLayout& layout)
{
    calendarController->HandleLayoutChanged(layout);
}

void DOVDailyChallengeVictoryAnimation::SetCrownView(CrownImages crown)
{
    ResetScaler();
    // Also unloads the trophy's view and template, which a crown has no use for.
    trophy.Hide();
    iconView->Object().SetActive(true);
    iconView->SetBank(crownImageBank);
    iconView->SwapTo(crown);
}

void DOVDailyChallengeVictoryAnimation::SetTrophyView(int month, DOVDailyChallengeTrophyType type)
{
    ResetScaler();
    iconView->Object().SetActive(false);
    trophy.Show(month, type);
}

void DOVDailyChallengeVictoryAnimation::ResetScaler()
{
    // Resetting the position matters too, as the crown's sequence leaves iconRoot out at the
    // trophy meter.
    iconRoot->SetLocalScale({0, 0, 1});
    iconRoot->SetLocalPosition({});
}

Image& DOVDailyChallengeVictoryAnimation::CrownImage() const
{
    // The swapping component and the Image must sit on the same object; the result is dereferenced
    // without a check.
    return *iconView->Object().GetComponent<Image>();
}

void DOVDailyChallengeVictoryAnimation::Describe(FieldVisitor& fields)
{
    DOVVictoryAnimation::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, crownImageBank, iconRoot, iconView, iconParticles, ghostCrown,
                           ghostCrownCanvasGroup, calendarController);
    // Neither is marked as required, since TrophyDisplay tests each one before it uses it.
    fields("trophyView", trophy.proxy);
    fields("trophyImage", trophy.image);
}

} // namespace vorpex
