/*
 * Wires the two buttons that the map's header adds, help and goals, and shows the star total. Both
 * handlers leave without a sound while header input is blocked, and otherwise play the tap sound
 * before they open anything. They are static and reach the managers through their instances, so
 * they need nothing from this object.
 */
#include "game/map/hud/BubbleSagaMapHeaderElements.h"

#include "core/localization/GroupedNumber.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/support/BubbleCustomerServiceManager.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMapHeaderElements);

void BubbleSagaMapHeaderElements::Init()
{
    helpButton->onClick.Set(Bind<&HelpButtonPressed>());
    // The goals button has no field here; it is addressed by its place in the base's header.
    SetButtonCallback(HeaderButton::MidLeft, Bind<&GoalsButtonPressed>());
}

void BubbleSagaMapHeaderElements::SetTotalStarsCounterText(int count)
{
    totalStarsCounterText->SetText(GroupedNumber(count));
}

void BubbleSagaMapHeaderElements::HelpButtonPressed()
{
    if (BubbleUIManager::gameInstance()->IsHeaderInputBlocked())
        return;
    BubbleAudioHooks::instance().defaultButtonTapSound.Play();
    BubbleCustomerServiceManager::gameInstance()->ShowPowerupsFAQ();
}

void BubbleSagaMapHeaderElements::GoalsButtonPressed()
{
    if (BubbleUIManager::gameInstance()->IsHeaderInputBlocked())
        return;
    BubbleAudioHooks::instance().defaultButtonTapSound.Play();
    BubbleUIManager::gameInstance()->HandleGoalsButtonPressed();
}

void BubbleSagaMapHeaderElements::Describe(FieldVisitor& fields)
{
    BubbleHeaderElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, helpButton, totalStarsCounterText);
}

} // namespace vorpex
