/*
 * Flies a burst of particles into the bar, with sounds, and reports the first arrival and the end.
 * StartUp sets their number and rhythm; ParticleUpdate, which needs a call for each frame, starts
 * those that are due, moves those in the air, handles the arrivals and at last calls Shutdown. The
 * scene objects come from a pool and go back to it on arrival or at Shutdown.
 */
#include "framework/progression/views/bar/DOVProgressionParticles.h"

#include "framework/audio/DOVAudioManager.h"
#include "platform/base/Numbers.h"
#include "platform/base/Random.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVProgressionParticles);

void DOVProgressionParticles::StartUp(const Transform& argSpawnPosition, std::uint32_t xpEarned,
                                      Listener<> onFirstHit, Listener<> onDone)
{
    if (!std::exchange(isPoolFilled, true))
        FillPool();
    spawnPosition = argSpawnPosition;
    lastSpawnPoint = argSpawnPosition.Position();
    firstHitCallback = std::move(onFirstHit);
    doneCallback = std::move(onDone);

    numParticlesRemaining = CountFor(xpEarned);
    const bool isAlone = numParticlesRemaining == 1;
    // The first particle starts at once and the last at the end of the spawn time, so 5 particles
    // in 1 second have 4 gaps of 0.25 seconds. A lone particle has no gap, and starts at the end
    // of that time.
    timeForEachParticleSpawn =
        animationSpawnDuration / static_cast<float>(isAlone ? 1 : numParticlesRemaining - 1);
    timeUntilNextSpawn = isAlone ? animationSpawnDuration : 0;

    // 20 particles give 0.35 sounds for each arrival, and PlayArrivalSound then plays at arrivals
    // 1, 4, 7, 10, 13, 16 and 19. With 7 particles or fewer, each arrival is heard.
    particleSoundSpread =
        static_cast<float>(MAX_PARTICLE_SOUNDS_COUNT) / static_cast<float>(numParticlesRemaining);
    particleSoundCounter = 0;
    particleSoundToPlay = 0;
    hasTriggeredFirstHit = false;
    runningTime = 0;
    _isAlive = true;
}

void DOVProgressionParticles::FillPool()
{
    using Item = Ref<SceneObject>;
    particlePool.Init(
        [this] { return Item(particleTemplate->Instantiate(&Object(), Template::Start::Inactive)); },
        [](const Item& particle) { particle->Destroy(); },
        [](const Item& particle) { particle->SetActive(true); },
        [](const Item& particle) { particle->SetActive(false); });
    particlePool.Prepopulate(10);
}

// With 10 points for a particle and at most 20 particles, 50 points give 5, 500 are cut from 50 to
// 20, and 3 are raised from 0 to 1. The cap comes before the rounding, so that a huge award still
// fits an int. StartUp divides by the result, which therefore must not be 0.
int DOVProgressionParticles::CountFor(std::uint32_t xp) const
{
    const double most = maxParticlesCount;
    const double wanted = experiencePointsPerParticle != 0 ? xp / double(experiencePointsPerParticle) : most;
    return std::max(1, RoundToInt(std::min(wanted, most)));
}

void DOVProgressionParticles::ParticleUpdate(const KESTimeVals& timeVals)
{
    if (!_isAlive)
        return;
    const float seconds = timeVals.deltaGameTime;
    runningTime += seconds;
    timeUntilNextSpawn -= seconds;
    // One long frame can start several: with gaps of 0.25 seconds and the next start 0.6 seconds
    // overdue, three start.
    for (; timeUntilNextSpawn < 0 && numParticlesRemaining > 0; --numParticlesRemaining) {
        Spawn(-timeUntilNextSpawn);
        timeUntilNextSpawn += timeForEachParticleSpawn;
    }

    int arrivals = 0;
    // The list is emptied and refilled with the particles still in the air. The first-hit callback
    // runs after this loop, when the list is complete again.
    for (Particle& particle : std::exchange(activeParticles, {})) {
        if (Fly(particle, seconds)) {
            activeParticles.push_back(std::move(particle));
        } else {
            particlePool.Return(particle.object);
            ++arrivals;
        }
    }
    for (; arrivals > 0; --arrivals) {
        TriggerFirstHit();
        PlayArrivalSound();
    }

    if ((activeParticles.empty() && numParticlesRemaining == 0) || runningTime >= totalDuration()) {
        TriggerFirstHit(); // the bar waits for it, even if the time ran out a moment too soon
        Shutdown(false);
    }
}

void DOVProgressionParticles::Spawn(float ageSeconds)
{
    if (spawnPosition)
        lastSpawnPoint = spawnPosition->Position();
    const Vector3 end = destinationTransform->Position();
    const Vector3 offset = end - lastSpawnPoint;
    // At a right angle to the way, in the xy plane: an offset of (4, 3) gives (0.6, -0.8). A bend
    // of 2 then puts the control point at (3.2, -0.1) from the start, instead of (2, 1.5).
    const Vector3 sideways = Vector3(offset.y, -offset.x, 0).Normalized();
    const float bend = Random::Shared().Range(-travelPerpindicularOffset, travelPerpindicularOffset);
    const Vector3 control = lastSpawnPoint + offset * 0.5f + sideways * bend;
    activeParticles.push_back({particlePool.Fetch(), {lastSpawnPoint, control, end}, ageSeconds});
}

bool DOVProgressionParticles::Fly(Particle& particle, float seconds)
{
    particle.ageSeconds += seconds;
    const float progress = particlePositionCurve.Evaluate(particle.ageSeconds / particleLifetime);
    if (progress >= 1)
        return false;
    Transform& place = particle.object->GetTransform();
    const Vector3 local = GetTransform().WorldToLocal(particle.positionCurve.GetPointAlongCurve(progress));
    place.SetLocalPosition({local.x, local.y, 0});
    place.SetLocalScale(particleScaleCurve.Evaluate(progress));
    return true;
}

void DOVProgressionParticles::TriggerFirstHit()
{
    if (std::exchange(hasTriggeredFirstHit, true))
        return;
    firstHitCallback();
    DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    const auto clip = sounds.progressionBarXpAdded.clip();
    if (!sounds.shouldProgressionBarXpAddedLoop || !clip)
        return;
    const Listener<> finish(*this, [this] {
        DOVAudioManager::Sounds().progressionBarXpAddDone.Play();
        loopingXPSoundRequest = nullptr;
    });
    // Whole plays that roughly fill the spawn time, and at least one: a clip of 0.3 seconds gives
    // 3 in 1 second.
    const int times = std::max(1, RoundToInt(animationSpawnDuration / clip->Length()));
    loopingXPSoundRequest = sounds.progressionBarXpAdded.Play(finish, 0, times);
}

void DOVProgressionParticles::PlayArrivalSound()
{
    DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    if (sounds.shouldProgressionBarXpAddedLoop)
        return;
    if (particleSoundCounter >= static_cast<float>(particleSoundToPlay)) {
        sounds.progressionBarXpAdded.Play();
        ++particleSoundToPlay;
    }
    particleSoundCounter += particleSoundSpread;
}

void DOVProgressionParticles::Shutdown(bool isCancelled)
{
    for (const Particle& particle : std::exchange(activeParticles, {}))
        particlePool.Return(particle.object);
    if (isCancelled && loopingXPSoundRequest && KESAudioManager::instance)
        KESAudioManager::instance->StopRequest(std::exchange(loopingXPSoundRequest, nullptr), false);
    // Cleared before the callback, so that a flight which the callback starts is not marked as
    // ended.
    _isAlive = false;
    doneCallback();
}

void DOVProgressionParticles::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, particleTemplate, destinationTransform);
    VORPEX_FIELDS(fields, particleLifetime, animationSpawnDuration, travelPerpindicularOffset,
                  experiencePointsPerParticle, maxParticlesCount, particleScaleCurve, particlePositionCurve);
}

} // namespace vorpex
