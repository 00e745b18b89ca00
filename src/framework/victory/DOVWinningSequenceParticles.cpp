#include "framework/victory/DOVWinningSequenceParticles.h"

#include "core/assets/KESResourcesAssetLoader.h"
#include "core/ui/KESUIManager.h"
#include "platform/draw/ParticleSystem.h"

namespace vorpex
{

DOVWinningSequenceParticles::DOVWinningSequenceParticles(const KESStringBackedGameObjectAsset& argPrefab)
    : prefabParticleSystem(KESResourcesAssetLoader::LoadAsset<Template>(argPrefab.assetPath(), true))
{
}

void DOVWinningSequenceParticles::StartSequence(Listener<> argOnComplete)
{
    if (_isRunning)
        return;
    DOVWinningSequenceBase::StartSequence(std::move(argOnComplete));
    if (!prefabParticleSystem || !prefabParticleSystem->asset())
        return Cleanup(true);
    _isRunning = true;
    instantiatedParticles =
        prefabParticleSystem->asset()->Instantiate(&KESUIManager::instance->GetUiRoot()->Object());
    particleSystemToCheck = instantiatedParticles->GetComponentInChildren<ParticleSystem>();
    if (particleSystemToCheck)
        particleSystemToCheck->Play();
    StartAnimationTimer(FAILSAFE_TIMER_DURATION);
}

void DOVWinningSequenceParticles::DoUpdate(const KESTimeVals&)
{
    if (_isRunning && particleSystemToCheck && !particleSystemToCheck->IsAlive())
        Cleanup(true);
}

void DOVWinningSequenceParticles::Cleanup(bool argPerformCallback)
{
    KESAssetExtensions::UnloadSafely(prefabParticleSystem);
    if (instantiatedParticles)
        instantiatedParticles->Destroy();
    DOVWinningSequenceBase::Cleanup(argPerformCallback);
}

} // namespace vorpex
