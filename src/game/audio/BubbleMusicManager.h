#pragma once

#include "core/audio/KESMusicManager.h"
#include "game/audio/BubbleMusicProvider.h"

namespace vorpex
{

/// Music that suits where the player is: the level map, a level, a hard level. Silent while the player's
/// music setting is off.
class BubbleMusicManager : public KESMusicManager
{
public:
    /// Null in scenes without the game's music.
    static Ref<BubbleMusicManager> gameInstance()
    {
        return dynamic_cast<BubbleMusicManager*>(instance.Get());
    }
    /// Null when designers chose another kind.
    BubbleMusicProvider* bubbleMusicProvider() const;

    void PlayGameplayBackgroundMusic(); // by the active board
    void PlaySagaMapBackgroundMusic() { PlayBackgroundMusic(BubbleMusicMode::SagaMap); }
    /// Keeps the current song if the mode is the same. Otherwise starts another one, at one of its start
    /// times.
    void PlayBackgroundMusic(BubbleMusicMode musicMode);
    /// Goes on with the song that was paused, unless another mode was asked for meanwhile.
    void ResumeMusic();
    /// Music that was switched on waits for the next ResumeMusic or PlayBackgroundMusic.
    void HandleAudioSettingsChanged();
    static BubbleMusicMode GetMusicModeFromGameState();

    void DoFirstUpdate() override;

private:
    BubbleMusicMode currentMode = BubbleMusicMode::SagaMap; // also while the music is off
};

} // namespace vorpex
