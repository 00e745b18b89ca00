#pragma once

#include "core/assets/KESAsset.h"
#include "framework/victory/DOVWinningSequenceBase.h"
#include "platform/scene/Forward.h"

namespace vorpex
{

class KESStringBackedGameObjectAsset;
class ParticleSystem;

/// A celebration that is one particle effect. Loads its template when it is made and unloads it when it ends,
/// so it serves one showing. The effect stands in front of the interface. It ends when the first particle
/// system, with those below it, has died.
class DOVWinningSequenceParticles : public DOVWinningSequenceBase
{
public:
    static constexpr float FAILSAFE_TIMER_DURATION = 12; // seconds

    explicit DOVWinningSequenceParticles(const KESStringBackedGameObjectAsset& prefab);

    /// Completes at once without its template.
    void StartSequence(Listener<> onComplete) override;
    void CancelSequence(bool performCallback, bool) override { Cleanup(performCallback); }
    float GetDuration() const override { return FAILSAFE_TIMER_DURATION; }
    void DoUpdate(const KESTimeVals& timeVals) override;

protected:
    void Cleanup(bool performCallback) override;

private:
    std::shared_ptr<KESAsset<Template>> prefabParticleSystem;
    Ref<SceneObject> instantiatedParticles;
    Ref<ParticleSystem> particleSystemToCheck;
};

} // namespace vorpex
