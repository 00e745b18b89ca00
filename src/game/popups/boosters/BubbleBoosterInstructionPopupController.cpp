/*
 * Fills and runs the popup that explains one booster. SetupForBoosterFTUE looks the booster up in
 * a table and hands the texts and the type to every layout; it also sets the popup type that the
 * analytics name is made from, so it has to run before that name is used. The buttons and the back
 * key all end in Dismiss, which undoes the music pause made when the popup was about to show.
 */
#include "game/popups/boosters/BubbleBoosterInstructionPopupController.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/PopupAnalytics.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleBoosterInstructionPopupController);

namespace
{

struct BoosterInstruction {
    BubblePreLevelBoosterType booster;
    InstructionPopupType popupType;
    LocKey body; // {0} is the number of extra shots
};
// Both lookups below search this table by booster. A booster without a row gets the type None and
// an empty body text.
constexpr BoosterInstruction BOOSTER_INSTRUCTIONS[] = {
    {BubblePreLevelBoosterType::ThirdBubbleSwap, InstructionPopupType::BoosterThirdBubbleSwap,
     LocKey::NEW_BOOSTER_POPUP_THIRD_BUBBLE_SWAP},
    {BubblePreLevelBoosterType::ExtraShots, InstructionPopupType::BoosterExtraShots,
     LocKey::NEW_BOOSTER_POPUP_EXTRA_SHOTS},
    {BubblePreLevelBoosterType::PopulateBombs, InstructionPopupType::BoosterPopulateBombs,
     LocKey::NEW_BOOSTER_POPUP_BOMBS},
    {BubblePreLevelBoosterType::FireFlies, InstructionPopupType::BoosterPopulateFireFlies,
     LocKey::NEW_BOOSTER_POPUP_FIREFLIES},
};

} // namespace

InstructionPopupType GetInstructionPopupTypeWithBoosterType(BubblePreLevelBoosterType type)
{
    const auto found = std::ranges::find(BOOSTER_INSTRUCTIONS, type, &BoosterInstruction::booster);
    return found != std::end(BOOSTER_INSTRUCTIONS) ? found->popupType : InstructionPopupType::None;
}

void BubbleBoosterInstructionPopupController::Init(const KESLayout& currentLayout,
                                                   const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    // Every layout gets the callback, so the buttons work in whichever one is on screen.
    ForEachLayout(&Elements::SetDismissButtonCallback,
                  Bind<&BubbleBoosterInstructionPopupController::Dismiss>(*this));
}

void BubbleBoosterInstructionPopupController::SetupForBoosterFTUE(BubblePreLevelBoosterType type)
{
    std::string body;
    const auto instruction = std::ranges::find(BOOSTER_INSTRUCTIONS, type, &BoosterInstruction::booster);
    // For a type without a row, currentGamePopupType keeps its former value, while header, body
    // and picture are still set below.
    if (instruction != std::end(BOOSTER_INSTRUCTIONS)) {
        const auto* definition =
            BubbleInventoryManager::instance->GetPreLevelBoosterDefinitionDataForType(type);
        currentGamePopupType = instruction->popupType;
        // A missing definition puts 0 into the text instead of failing.
        body = LocStringExtentions::Format(instruction->body, definition ? definition->boosterExtraShots : 0);
    }
    ForEachLayout(&Elements::SetHeaderText, LocStringExtentions::Get(LocKey::NEW_BOOSTER_POPUP_HEADER));
    ForEachLayout(&Elements::SetBodyText, body);
    ForEachLayout(&Elements::SetBoosterType, type);
}

std::string BubbleBoosterInstructionPopupController::GetPopupNameForAnalytics() const
{
    // Before the setup this names the type None.
    return Format("Instruction Popup: {0}", NameOf(currentGamePopupType));
}

void BubbleBoosterInstructionPopupController::Dismiss()
{
    // The guard makes a second tap during the way out harmless: one dismissal gives one sound, one
    // click event and one ResumeMusic.
    if (!KESPopup::Dismiss())
        return; // it is leaving already
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
    LogPopupClicked(GetPopupNameForAnalytics(), "Close");
    BubbleMusicManager::gameInstance()->ResumeMusic();
}

void BubbleBoosterInstructionPopupController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().windowInSound.Play();
    // Paired with the ResumeMusic in Dismiss.
    BubbleMusicManager::gameInstance()->PauseMusic();
}

void BubbleBoosterInstructionPopupController::ViewWillBeDismissed()
{
    BubbleAudioHooks::instance().windowOutSound.Play();
}

bool BubbleBoosterInstructionPopupController::HandleBackButtonPressed()
{
    // The back key is thus logged as "Close", just like the buttons. The result is true even if
    // the popup was leaving already.
    Dismiss();
    return true;
}

} // namespace vorpex
