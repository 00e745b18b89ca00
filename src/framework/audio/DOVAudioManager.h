#pragma once

#include "core/audio/KESAudioManager.h"
#include "framework/audio/DOVAudioHooks.h"

namespace vorpex
{

/// The audio manager of a game that is built on the framework: it knows the game's sounds.
class DOVAudioManager : public KESAudioManager
{
public:
    /// Null when there is no audio manager, or one of another kind.
    static Ref<DOVAudioManager> dovInstance() { return dynamic_cast<DOVAudioManager*>(instance.Get()); }
    /// The game's own catalogue.
    virtual DOVAudioHooks& dovAudioHooks() = 0;

    /// `DOVAudioManager::Sounds().errorSound.Play()`: silent as long as there is no audio manager.
    static DOVAudioHooks& Sounds();
};

} // namespace vorpex
