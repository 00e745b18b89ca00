/*
 * Compares the number of live particles with that of the previous frame and plays a random birth
 * or death hook when it rises or falls. The hook lists come from the subclass, which fills them
 * once at the start, before frames are requested.
 */
#include "core/audio/KESParticleAudioBase.h"

#include "platform/draw/ParticleSystem.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

static void PlayAny(const std::vector<Ref<KESAudioHook>>& hooks)
{
    if (const Ref<KESAudioHook> hook = ArrayExtensions::GetRandomElement(hooks))
        hook->Play();
}

void KESParticleAudioBase::OnStarted()
{
    if (!targetParticleSystem)
        targetParticleSystem = Ref<ParticleSystem>(Object().GetComponent<ParticleSystem>());
    AssignAudioHooks();
    RequestFrames();
}

void KESParticleAudioBase::OnFrame(float)
{
    if (!targetParticleSystem)
        return;
    // Only the net change counts: three births and three deaths in the same frame leave the number
    // equal and make no sound.
    const int count = targetParticleSystem->LiveCount();
    if (count > lastUpdateParticleCount && !onBirthSoundsHooks.empty())
        PlayBirthSound();
    else if (count < lastUpdateParticleCount && !onDeathSoundsHooks.empty())
        PlayDeathSound();
    lastUpdateParticleCount = count;
}

void KESParticleAudioBase::PlayBirthSound()
{
    PlayAny(onBirthSoundsHooks);
}

void KESParticleAudioBase::PlayDeathSound()
{
    PlayAny(onDeathSoundsHooks);
}

void KESParticleAudioBase::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, targetParticleSystem);
}

} // namespace vorpex
