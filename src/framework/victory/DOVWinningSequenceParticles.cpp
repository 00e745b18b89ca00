/*
 * Shows a particle effect until its particles have died or the failsafe timer runs out.
 * StartSequence puts the effect under the interface's root and DoUpdate watches it. The ways out
 * all lead to Cleanup, which unloads the template, destroys the effect and then lets the base
 * report the end.
 */
#include "framework/victory/DOVWinningSequenceParticles.h"

#include "core/assets/KESResourcesAssetLoader.h"
#include "core/ui/KESUIManager.h"
#include "platform/draw/ParticleSystem.h"

namespace vorpex
{

DOVWinningSequenceParticles::DOVWinningSequenceParticles(const KESStringBackedGameObjectAsset& prefab)
    : prefabParticleSystem(KESResourcesAssetLoader::LoadAsset<Template>(prefab.assetPath(), true))
{
}

void DOVWinningSequenceParticles::StartSequence(Listener<> onComplete)
{
    if (_isRunning)
        return;
    DOVWinningSequenceBase::StartSequence(std::move(onComplete));
    // The callback is stored by now, so a step whose template didn't load still reports
    // completion.
    if (!prefabParticleSystem || !prefabParticleSystem->asset())
        return Cleanup(true);
    _isRunning = true;
    instantiatedParticles =
        prefabParticleSystem->asset()->Instantiate(&KESUIManager::instance->GetUiRoot()->Object());
    particleSystemToCheck = instantiatedParticles->GetComponentInChildren<ParticleSystem>();
    if (particleSystemToCheck)
        particleSystemToCheck->Play();
    // Ends the step also when no particle system was found or when it never dies.
    StartAnimationTimer(FAILSAFE_TIMER_DURATION);
}

void DOVWinningSequenceParticles::DoUpdate(const KESTimeVals&)
{
    if (_isRunning && particleSystemToCheck && !particleSystemToCheck->IsAlive())
        Cleanup(true);
}

void DOVWinningSequenceParticles::Cleanup(bool performCallback)
{
    KESAssetExtensions::UnloadSafely(prefabParticleSystem);
    if (instantiatedParticles)
        instantiatedParticles->Destroy();
    DOVWinningSequenceBase::Cleanup(performCallback);
}

} // namespace vorpex
