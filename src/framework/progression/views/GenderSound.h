#pragma once

#include "core/util/KESGender.h"
#include "framework/audio/DOVAudioManager.h"

namespace vorpex
{

/// The player has picked a wording for titles.
inline void PlayGenderSound(KESGender gender)
{
    DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    (gender == KESGender::Male ? sounds.progressionGenderMalePicked : sounds.progressionGenderFemalePicked)
        .Play();
}

} // namespace vorpex
