/*
 * Chooses a music mode from the state of the game and restarts the music only when that mode
 * differs from the provider's. The wanted mode is kept here and the mode in use in the provider,
 * so the two can differ while music is off; ResumeMusic brings them together again.
 */
#include "game/audio/BubbleMusicManager.h"

#include "engine/level/BubbleBoard.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleMusicManager);

static BubbleMusicMode ModeOfActiveBoard()
{
    const BubbleBoard* board =
        BubbleGameLogic::instance ? BubbleGameLogic::instance->ActiveBoardModel() : nullptr;
    return board && board->isChallengeLevel ? BubbleMusicMode::GameplayChallenge
                                            : BubbleMusicMode::GameplayNormal;
}

BubbleMusicProvider* BubbleMusicManager::bubbleMusicProvider() const
{
    return dynamic_cast<BubbleMusicProvider*>(musicProvider.get());
}

BubbleMusicMode BubbleMusicManager::GetMusicModeFromGameState()
{
    const bool isInLevel = BubbleGameLogic::instance && BubbleGameLogic::instance->IsGameInProgress();
    return isInLevel ? ModeOfActiveBoard() : BubbleMusicMode::SagaMap;
}

void BubbleMusicManager::DoFirstUpdate()
{
    SetMusicVolume(1);
    if (BubbleMusicProvider* provider = bubbleMusicProvider()) {
        // Init selects the normal gameplay songs, so SetMusicProvider may return false here and
        // the right provider is still in place before the base class starts.
        provider->Init();
        currentMode = GetMusicModeFromGameState();
        provider->SetMusicProvider(currentMode);
    }
    KESMusicManager::DoFirstUpdate();
}

void BubbleMusicManager::PlayGameplayBackgroundMusic()
{
    PlayBackgroundMusic(ModeOfActiveBoard());
}

void BubbleMusicManager::PlayBackgroundMusic(BubbleMusicMode musicMode)
{
    BubbleMusicProvider* const provider = bubbleMusicProvider();
    // Stored even if nothing may play. If a player turns music off in a level and goes to the map,
    // this becomes SagaMap while the provider stays at GameplayNormal, so the next ResumeMusic
    // sees a change and takes a map song.
    currentMode = musicMode;
    if (!BubbleUserSettings::instance().isMusicEnabled || !provider)
        return;
    if (!provider->SetMusicProvider(musicMode)) {
        PlayMusic();
        return;
    }
    StopMusic(false);
    TakeNextSong();
    PlayMusic(true, true);
    // Asked for after TakeNextSong, because the start time belongs to the song drawn last.
    if (auto* withStarts =
            dynamic_cast<BubbleMusicProviderRandomStart*>(provider->CurrentMusicProvider().get()))
        ActiveSource().SetTime(withStarts->GetNextStartTime());
}

void BubbleMusicManager::ResumeMusic()
{
    PlayBackgroundMusic(currentMode); // the screen may have changed while the music was off
}

void BubbleMusicManager::HandleAudioSettingsChanged()
{
    if (!BubbleUserSettings::instance().isMusicEnabled)
        StopMusic();
}

} // namespace vorpex
