/*
 * Runs the level-up popup from its data to its dismissal. SetData must come first, as it fills the
 * layouts and decides whether the level is significant. Once the popup is shown, a countdown
 * starts; at its end the bar shows the new title and the sounds play.
 */
#include "framework/progression/views/levelup/DOVLevelUpController.h"

#include "core/app/KESAppManager.h"
#include "core/time/KESTimers.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLevelUpController);

void DOVLevelUpController::SetData(std::uint32_t levelEarned, const std::shared_ptr<Sprite>& rewardImage,
                                   const std::string& rewardText, Listener<> onDone)
{
    isSignificant = DOVProgressionManager::instance->GetIsOnSignificantLevel(levelEarned);
    // Loaded ahead for significant levels, as HandleRefreshUITitle plays it for those alone, after
    // the countdown.
    if (isSignificant)
        DOVAudioManager::Sounds().progressionLevelUpPopupCelebration.Preload();
    ForEachLayout(&Elements::LoadData, levelEarned, isSignificant, rewardImage, rewardText);
    ForEachLayout(&Elements::SetCloseCallback, Bind<&DOVLevelUpController::HandleDialogCloseClicked>(*this));
    handleDismissedCallback = std::move(onDone);
}

void DOVLevelUpController::ViewWillBeShown()
{
    // Pairs with the removal in ViewWasDismissed; both do nothing without an app manager.
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter().AddFrameRateLimiterBlocker<&DOVLevelUpController::LevelUpFrameRateBlocker>(
            *this);
}

void DOVLevelUpController::ViewWasShown()
{
    // Kept in a member so that a dismissal can stop it.
    countdownNewTitle =
        std::make_shared<KESCountdownTimer>(delayBeforeAutoProgressionRefresh,
                                            Bind<&DOVLevelUpController::HandleRefreshUITitle>(*this))
            ->Start();
}

void DOVLevelUpController::HandleRefreshUITitle()
{
    countdownNewTitle = nullptr;
    DOVStandardUIManager::dovInstance()->ShowProgressionAutomaticTitle();
    DOVAudioManager::Sounds().progressionLevelUpPopup.Play();
    if (isSignificant)
        DOVAudioManager::Sounds().progressionLevelUpPopupCelebration.Play();
}

void DOVLevelUpController::ViewWillBeDismissed()
{
    // A popup closed before the delay is over neither refreshes the title nor plays the sounds.
    // After the countdown has run out the pointer is null, and there is nothing to stop.
    if (countdownNewTitle)
        countdownNewTitle->Stop();
}

void DOVLevelUpController::ViewWasDismissed()
{
    // Before the call to the base class, so that the limiter lets go of this popup before anything
    // else happens to it.
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter().RemoveFrameRateLimiterBlocker<&DOVLevelUpController::LevelUpFrameRateBlocker>(
            *this);
    KESPopup::ViewWasDismissed();
}

bool DOVLevelUpController::HandleBackButtonPressed()
{
    // Takes the same way as the close button, so that the done callback isn't bypassed.
    HandleDialogCloseClicked();
    return true;
}

void DOVLevelUpController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    VORPEX_FIELDS(fields, delayBeforeAutoProgressionRefresh);
}

} // namespace vorpex
