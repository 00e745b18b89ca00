#pragma once

#include "core/containers/KESPool.h"
#include "core/curves/KESBezierCurve.h"
#include "core/managers/KESTimeVals.h"
#include "platform/scene/Clip.h"

namespace vorpex
{

class KESAudioRequest;
class Template;

/// The coins of experience that fly into the bar. The more experience, the more particles. Its owner updates
/// it.
class DOVProgressionParticles : public Component
{
public:
    static constexpr int MAX_PARTICLE_SOUNDS_COUNT = 7; // in one flight

    /// The first callback comes once, when the first particle arrives; the second with every Shutdown.
    void StartUp(const Transform& argSpawnPosition, std::uint32_t xpEarned, Listener<> onFirstHit,
                 Listener<> onDone = {});
    void ParticleUpdate(const KESTimeVals& timeVals);
    /// Only a cancelled flight stops its looping sound.
    void Shutdown(bool isCancelled);

    bool isAlive() const { return _isAlive; }
    float particleSpawnDuration() const { return animationSpawnDuration; }
    float totalDuration() const { return particleLifetime + animationSpawnDuration; }
    void Describe(FieldVisitor& fields) override;

private:
    struct Particle {
        Ref<SceneObject> object;
        KESBezierCurve positionCurve; // in the world
        float ageSeconds = 0;
    };
    void FillPool();
    int CountFor(std::uint32_t xp) const;
    void Spawn(float ageSeconds);
    /// False when it has arrived.
    bool Fly(Particle& particle, float seconds);
    void TriggerFirstHit();
    void PlayArrivalSound();

    // Designers' data.
    float particleLifetime = 0.6f;       // seconds in the air
    float animationSpawnDuration = 1;    // seconds from the first start to the last
    float travelPerpindicularOffset = 0; // the widest bend, in world units
    float experiencePointsPerParticle = 10;
    int maxParticlesCount = 20;
    std::shared_ptr<Template> particleTemplate;
    Ref<RectTransform> destinationTransform;
    Curve particleScaleCurve;    // over the way
    Curve particlePositionCurve; // the way over the age, both from 0 to 1

    // The flight.
    bool _isAlive = false;
    Ref<const Transform> spawnPosition;
    Vector3 lastSpawnPoint; // used once that object is destroyed
    int numParticlesRemaining = 0;
    float timeForEachParticleSpawn = 0;
    float timeUntilNextSpawn = 0;
    float runningTime = 0;
    bool hasTriggeredFirstHit = false;
    Listener<> firstHitCallback;
    Listener<> doneCallback;
    std::vector<Particle> activeParticles;
    KESPool<Ref<SceneObject>> particlePool;
    bool isPoolFilled = false;

    // Sounds.
    float particleSoundSpread = 0; // sounds for each arrival
    float particleSoundCounter = 0;
    int particleSoundToPlay = 0;
    std::shared_ptr<KESAudioRequest> loopingXPSoundRequest;
};

} // namespace vorpex
