#pragma once

#include "framework/audio/DOVAudioManager.h"
#include "platform/audio/AudioSource.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

/// How many copies of the hook's sound can be heard in this frame.
inline long TimesSounding(const KESAudioHook& hook)
{
    const auto sources = DOVAudioManager::instance->Object().GetComponentsInChildren<AudioSource>();
    return std::ranges::count_if(sources, [&](const AudioSource* source) {
        return source->IsPlaying() && source->Clip() == hook.clip();
    });
}

} // namespace vorpex
