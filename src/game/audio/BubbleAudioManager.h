#pragma once

#include "framework/audio/DOVAudioManager.h"
#include "game/audio/BubbleAudioHooks.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// Plays the game's sounds as the player's settings allow, and drives the music.
class BubbleAudioManager : public DOVAudioManager
{
public:
    /// Null in scenes without the game's sound.
    static Ref<BubbleAudioManager> gameInstance()
    {
        return dynamic_cast<BubbleAudioManager*>(instance.Get());
    }

    BubbleAudioHooks& audioHooks() { return *_audioHooks; }
    DOVAudioHooks& dovAudioHooks() override { return *_audioHooks; }
    bool isAudioEnabled() const override;
    /// Does nothing while the hook still plays: many bubbles that pop at once make one sound.
    void PlayUniqueAudioHook(DOVAudioHook& audioHook);
    void HandleAudioSettingsChanged();

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    std::shared_ptr<BubbleAudioHooks> _audioHooks;
    std::vector<const DOVAudioHook*> activeUniqueAudioHooks;
};

} // namespace vorpex
