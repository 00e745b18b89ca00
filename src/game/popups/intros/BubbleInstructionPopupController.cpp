/*
 * Runs the instruction popup from its setup to its dismissal. The setup writes texts and preview
 * into each layout, and the button and the back key both end in the same dismissal. Showing pauses
 * the music and dismissing resumes it, so the two must stay paired. The frame rate blocker lasts
 * longer, from Init until the component is destroyed.
 */
#include "game/popups/intros/BubbleInstructionPopupController.h"

#include "core/app/KESAppManager.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/data/BubbleInstructionPopupDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleInstructionPopupController);

void BubbleInstructionPopupController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::SetContinueButtonCallback,
                  Bind<&BubbleInstructionPopupController::Dismiss>(*this));
    KESAppManager::instance->frameRateLimiter()
        .AddFrameRateLimiterBlocker<&BubbleInstructionPopupController::ShouldBlockFrameRateLimiter>(*this);
}

void BubbleInstructionPopupController::SetupForInstructionType(InstructionPopupType type)
{
    // Kept because the analytics name is built from it later, on dismissal.
    currentGamePopupType = type;
    const auto& texts = BubbleGameLogic::instance->InstructionPopupDefinitions();
    // Only the text of the extra shots has a placeholder.
    const auto* extraShots = BubbleInventoryManager::instance->GetPreLevelBoosterDefinitionDataForType(
        BubblePreLevelBoosterType::ExtraShots);
    ForEachLayout(&Elements::SetHeaderText, texts.GetInstructionPopupHeaderText(type));
    // Without a definition for the extra shots the placeholder is filled with 0.
    ForEachLayout(&Elements::SetBodyText, Format(texts.GetInstructionPopupBodyText(type),
                                                 extraShots ? extraShots->boosterExtraShots : 0));
    ForEachLayout(&Elements::SetPreview, type);
}

std::string BubbleInstructionPopupController::GetPopupNameForAnalytics() const
{
    return Format("Instruction Popup: {0}", NameOf(currentGamePopupType));
}

void BubbleInstructionPopupController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().windowInSound.Play();
    BubbleMusicManager::gameInstance()->PauseMusic();
}

void BubbleInstructionPopupController::Dismiss()
{
    // The base class decides whether the popup may leave. If it refuses, there is no sound, no
    // resumed music, no log entry and no event. The listeners come last, when the music has
    // already been told to resume.
    if (!KESPopup::Dismiss())
        return;
    BubbleAudioHooks::instance().windowOutSound.Play();
    BubbleMusicManager::gameInstance()->ResumeMusic();
    LogPopupClicked(GetPopupNameForAnalytics(), "Play");
    onDismissEvent();
}

bool BubbleInstructionPopupController::HandleBackButtonPressed()
{
    Dismiss();
    // The key counts as handled even if the dismissal was refused.
    return true;
}

void BubbleInstructionPopupController::OnDestroyed()
{
    // The app manager may already be gone, and then there is nothing to unregister from. The
    // removal must name the same method and object as Init did.
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter()
            .RemoveFrameRateLimiterBlocker<&BubbleInstructionPopupController::ShouldBlockFrameRateLimiter>(
                *this);
    KESPopup::OnDestroyed();
}

} // namespace vorpex
