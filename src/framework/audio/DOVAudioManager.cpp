/*
 * Gives callers a catalogue in every case, so they can play sounds without a null check.
 */
#include "framework/audio/DOVAudioManager.h"

namespace vorpex
{

DOVAudioHooks& DOVAudioManager::Sounds()
{
    // Created at the first call and shared by all later ones; its hooks are never given clips
    // here.
    static DOVAudioHooks silence;
    const Ref<DOVAudioManager> manager = dovInstance();
    return manager ? manager->dovAudioHooks() : silence;
}

} // namespace vorpex
