// Components for the rockets of fireworks: a bang sounds when a rocket's particle dies.
#include "core/audio/KESParticleAudioBase.h"
#include "framework/audio/DOVAudioManager.h"

namespace vorpex
{

// The pointer to member picks the set of sounds at compile time, so a component for other rockets
// only has to name another array of DOVAudioHooks.
template <KESAudioHookArray DOVAudioHooks::* bangs> class FireworksAudio : public KESParticleAudioBase
{
protected:
    void AssignAudioHooks() override
    {
        std::vector<KESAudioHook>& hooks = (DOVAudioManager::Sounds().*bangs).hooks;
        // Replaces the list instead of adding to it, so a repeated call doesn't pile up sounds.
        onDeathSoundsHooks.assign(hooks.begin(), hooks.end());
    }
};

class DOVWinningAnimationFireworksParticleAudio
    : public FireworksAudio<&DOVAudioHooks::winningAnimationFireworksSounds>
{
};
VORPEX_COMPONENT(DOVWinningAnimationFireworksParticleAudio);

class DOVWinningAnimationBigFireworksParticleAudio
    : public FireworksAudio<&DOVAudioHooks::winningAnimationBigFireworksSounds>
{
};
VORPEX_COMPONENT(DOVWinningAnimationBigFireworksParticleAudio);

} // namespace vorpex
