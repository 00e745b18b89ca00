/*
 * Holds the player's switches and passes each change on to what depends on it. The setters store
 * the value first and then notify, so that listeners and views read the new state. The ad manager
 * and the game logic may be absent, in which case the value is still kept.
 */
#include "game/session/BubbleUserSettings.h"

#include "core/managers/Saved.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionBoard.h"
#include "game/session/stage/SessionPopups.h"
#include "game/session/stage/SessionShooter.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{

BubbleUserSettings& BubbleUserSettings::instance()
{
    static BubbleUserSettings settings;
    return settings;
}

void BubbleUserSettings::SetAreSoundsEnabled(bool value)
{
    areSoundsEnabled = value;
    if (KESAdManager::instance)
        KESAdManager::instance->SetAdAudioEnabled(value);
    onAudioSettingsChanged();
}

void BubbleUserSettings::SetIsMusicEnabled(bool value)
{
    isMusicEnabled = value;
    onAudioSettingsChanged();
}

void BubbleUserSettings::SetAreBubbleSymbolsEnabled(bool value)
{
    areBubbleSymbolsEnabled = value;
    // Switching the symbols off later doesn't bring the popup back.
    if (value)
        willShowSymbolsPopup = false;
    if (!BubbleGameLogic::instance)
        return;
    BubbleGameLogic::instance->Board().UpdateBubbleSymbolVisibility();
    // Between levels the shooter holds old shots, whose colours the level last previewed may lack.
    if (BubbleGameLogic::instance->IsGameInProgress())
        BubbleGameLogic::instance->Shooter().SyncLoadedBulletBubbleViews();
    BubbleGameLogic::instance->Popups().UpdateBubbleSpriteTextIcons();
}

bool BubbleUserSettings::AttemptToShowSymbolsInfoPopup()
{
    constexpr int FIRST_LEVEL_INDEX_WITH_POPUP = 9;
    // Showing the popup comes last because it has an effect: it is tried only when the other
    // conditions hold.
    if (!willShowSymbolsPopup || !BubbleGameLogic::instance ||
        BubbleGameLogic::instance->HighestUnlockedLevelIndex() < FIRST_LEVEL_INDEX_WITH_POPUP ||
        !BubbleGameLogic::instance->Popups().ShowSymbolsInfoPopup())
        return false;
    // Cleared only after the popup has shown, so a refused attempt can be made again on a later
    // call.
    willShowSymbolsPopup = false;
    return true;
}

void BubbleUserSettings::ListSaved(Saved& save)
{
    save("SoundsEnabled", areSoundsEnabled, true);
    save("MusicEnabled", isMusicEnabled, true);
    save("BubbleSymbolsEnabled", areBubbleSymbolsEnabled);
    save("WillShowSymbolsPopup", willShowSymbolsPopup, true);
}

} // namespace vorpex
