#include "framework/audio/DOVAudioManager.h"

namespace vorpex
{

DOVAudioHooks& DOVAudioManager::Sounds()
{
    static DOVAudioHooks silence;
    DOVAudioManager* const manager = dovInstance();
    return manager ? manager->dovAudioHooks() : silence;
}

} // namespace vorpex
