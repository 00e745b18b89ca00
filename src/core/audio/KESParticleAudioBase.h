#pragma once

#include "core/audio/KESAudioHook.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class ParticleSystem;

/// Sounds for particles that appear or vanish: at most one a frame, however many there are.
class KESParticleAudioBase : public Component
{
public:
    Ref<ParticleSystem> targetParticleSystem; // the one on this object unless set

    void Describe(FieldVisitor& fields) override;

protected:
    /// Fills `onBirthSoundsHooks` and `onDeathSoundsHooks`.
    virtual void AssignAudioHooks() = 0;
    virtual void PlayBirthSound();
    virtual void PlayDeathSound();
    void OnStarted() override;
    void OnFrame(float seconds) override;

    std::vector<Ref<KESAudioHook>> onBirthSoundsHooks;
    std::vector<Ref<KESAudioHook>> onDeathSoundsHooks;

private:
    int lastUpdateParticleCount = 0;
};

} // namespace vorpex
