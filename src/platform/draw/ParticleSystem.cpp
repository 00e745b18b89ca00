/*
 * Simulates and draws particles. Begin resets a system and starts it; from then on each frame goes
 * through Simulate, which cuts it into short steps, moves the living particles and, while the
 * system plays, emits new ones. Particles in local space keep positions relative to the object,
 * and Draw applies its transform; those in world space are converted once at birth. Play, Stop and
 * IsAlive work on the systems that WithSystemsBelow finds, while Emit concerns this one alone.
 */
#include "platform/draw/ParticleSystem.h"

#include "platform/base/Numbers.h"
#include "platform/draw/DrawList.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <numbers>

namespace vorpex
{

VORPEX_COMPONENT(ParticleSystem);

namespace
{

constexpr float RADIANS = std::numbers::pi_v<float> / 180;
constexpr float TOLERANCE = 1e-3f;        // sums of frame times miss round numbers by a little
constexpr float LONGEST_STEP = 1 / 30.0f; // longer times are simulated in pieces

// Effects have draws of their own: the shared source decides about the game.
std::uint64_t nextSeed = 1;

Vector2 Turned(Vector2 v, float degrees)
{
    return Affine2D::FromPose({}, degrees, {1, 1}).Direction(v);
}

// The range passes the visitor as a vector, `from` in x and `to` in y, and is written back in case
// the visitor changed it.
void DescribeRange(FieldVisitor& fields, std::string_view name, NumberRange& range)
{
    Vector2 ends{range.from, range.to};
    fields(name, ends);
    range = {ends.x, ends.y};
}

} // namespace

// `time` is the part of the system's duration that has passed, from 0 to 1. TwoGradients reads
// both gradients at that time and mixes them by one random share; RandomColor ignores the time and
// uses maxGradient as a palette.
Color ParticleStartColor::Pick(Random& random, float time) const
{
    const auto anywhere = [&random] { return random.Range(0.0f, 1.0f); };
    switch (mode) {
    case Mode::Color:
        return color;
    case Mode::TwoColors:
        return Lerp(minColor, maxColor, anywhere());
    case Mode::Gradient:
        return maxGradient.Evaluate(time);
    case Mode::TwoGradients:
        return Lerp(minGradient.Evaluate(time), maxGradient.Evaluate(time), anywhere());
    case Mode::RandomColor:
        return maxGradient.Evaluate(anywhere());
    }
    return color;
}

void ParticleSystem::OnCreated()
{
    // Each system gets the next seed, so that equal effects created together don't look alike.
    random.Seed(nextSeed++);
    turn = random.Range(0.0f, 1.0f);
    RequestFrames();
}

void ParticleSystem::OnEnabled()
{
    if (playsOnEnable)
        Begin();
}

void ParticleSystem::OnDisabled()
{
    isPlaying = false;
    particles.clear();
}

void ParticleSystem::Begin()
{
    particles.clear();
    playbackTime = 0;
    pendingParticles = 0;
    // Without this, a move made before the start would count as distance travelled and emit
    // particles for ratePerUnit.
    lastPosition = GetTransform().Position().XY();
    // Has to come before the prewarming, because Simulate emits only while this is set.
    isPlaying = true;
    if (prewarm)
        Simulate(duration);
}

void ParticleSystem::Play()
{
    for (ParticleSystem* system : WithSystemsBelow())
        system->Begin();
}

void ParticleSystem::Stop(Living living)
{
    for (ParticleSystem* system : WithSystemsBelow()) {
        // Particles that aren't cleared live out their time: Simulate goes on moving them when
        // nothing is emitted any more.
        system->isPlaying = false;
        if (living == Living::Clear)
            system->particles.clear();
    }
}

bool ParticleSystem::IsAlive() const
{
    const std::vector<ParticleSystem*> systems = WithSystemsBelow();
    return std::any_of(systems.begin(), systems.end(), [](const ParticleSystem* system) {
        return system->isPlaying || !system->particles.empty();
    });
}

std::vector<ParticleSystem*> ParticleSystem::WithSystemsBelow() const
{
    return Object().GetComponentsInChildren<ParticleSystem>();
}

void ParticleSystem::OnFrame(float seconds)
{
    Simulate(seconds);
}

void ParticleSystem::Simulate(float seconds)
{
    while (seconds > 0) {
        // A frame of 0.05 s becomes steps of about 0.033 and 0.017 s.
        const float step = std::min(seconds, LONGEST_STEP);
        seconds -= step;
        // Moves first: EmitOne already gives new particles their share of this step, and moving
        // them afterwards would count it twice.
        Move(step);
        if (isPlaying)
            EmitFor(step);
    }
    lastPosition = GetTransform().Position().XY();
}

void ParticleSystem::Move(float seconds)
{
    const Transform& transform = GetTransform();
    // Down is down on the screen, however the object is turned.
    const Vector2 pull =
        space == Space::Local ? Turned(gravity, -transform.Rotation()) : gravity * transform.WorldScale().x;
    // Exponential, so that the loss doesn't depend on the step: two steps of 0.1 s slow a particle
    // by the same factor as one of 0.2 s.
    const float kept = std::exp(-drag * seconds);
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity += pull * seconds;
        if (wander > 0)
            particle.velocity += Turned({wander * seconds, 0}, random.Range(0.0f, 360.0f));
        particle.velocity *= kept;
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

void ParticleSystem::EmitFor(float seconds)
{
    const float from = playbackTime;
    float to = from + seconds;
    // The end is excluded, so a burst on the border between two steps belongs to the later one and
    // fires once.
    const auto emitBursts = [this](float first, float end) {
        for (const Burst& burst : bursts)
            if (burst.time >= first && burst.time < end)
                Emit(static_cast<int>(std::lround(Pick(burst.count))));
    };

    const float distance = Distance(GetTransform().Position().XY(), lastPosition);
    // In this order, the minimum of what is no number is a number too.
    pendingParticles = std::min(static_cast<float>(maxParticles),
                                pendingParticles + rate * seconds + ratePerUnit * distance);
    // With the tolerance a sum of 0.9999 already gives a particle. The remainder, which may then
    // lie slightly below 0, carries over to the next step.
    const int due = ToInt(pendingParticles + TOLERANCE);
    pendingParticles -= static_cast<float>(due);
    // Spreads the births evenly over the step: two particles get the shares 0.25 and 0.75.
    for (int i = 0; i < due; ++i)
        EmitOne((static_cast<float>(i) + 0.5f) / static_cast<float>(due), seconds);

    emitBursts(from, std::min(to, duration));
    // With a duration of 2, a looping system that reaches 2.01 goes on at 0.01 and fires the
    // bursts from 0 up to there. One that doesn't loop stops at its duration, and a duration of 0
    // can't loop.
    if (to >= duration - TOLERANCE) {
        isPlaying = isLooping && duration > 0;
        to = isPlaying ? std::max(to - duration, 0.0f) : duration;
        if (isPlaying)
            emitBursts(0, to);
    }
    playbackTime = to;
}

// Particles start at age 0 at the object's present place, also when the system isn't playing. A
// count of 0 or less emits nothing.
void ParticleSystem::Emit(int count)
{
    for (int i = 0; i < std::min(count, maxParticles); ++i)
        EmitOne(0, 0);
}

float ParticleSystem::PickTurn()
{
    constexpr float GOLDEN_PART = 0.618034f; // of a turn: each step lands in the widest gap
    turn += GOLDEN_PART + random.Range(-0.06f, 0.06f);
    // Keeps the fraction only: 0.9 and a step of 0.618 make 1.518, which becomes 0.518. The result
    // stays below a full turn.
    return turn -= std::floor(turn);
}

Vector2 ParticleSystem::PickPlace()
{
    switch (shape) {
    case Shape::Point:
        return {};
    case Shape::Box: {
        const float x = random.Range(-0.5f, 0.5f);
        return Vector2{x, random.Range(-0.5f, 0.5f)} * shapeSize;
    }
    case Shape::Circle: // evenly over the area
        // The root makes up for the larger area further out: a draw of 0.25 gives half the radius,
        // and the circle within it holds a quarter of the area.
        return Turned({std::sqrt(random.Range(0.0f, 1.0f)) / 2, 0}, PickTurn() * 360) * shapeSize;
    case Shape::Ring:
        return Turned({0.5f, 0}, PickTurn() * 360) * shapeSize;
    }
    return {};
}

// `share` tells how far back in the step the birth lies: 0 is its end, values near 1 its
// beginning. A full system drops the particle silently.
void ParticleSystem::EmitOne(float share, float frameSeconds)
{
    if (LiveCount() >= maxParticles)
        return;
    Particle particle;
    particle.position = PickPlace();
    // The centre has no outward direction, so a particle there falls back to the cone: direction
    // 90 and spread 60 give angles from 60 to 120.
    const float angle = movesOutwards && particle.position != Vector2{}
                            ? std::atan2(particle.position.y, particle.position.x) / RADIANS
                            : direction + (PickTurn() - 0.5f) * spread;
    particle.velocity = Turned({Pick(speed), 0}, angle);
    particle.lifetime = Pick(lifetime);
    particle.size = Pick(size);
    particle.rotation = Pick(rotation);
    particle.spin = Pick(spin);
    particle.flutter = Pick(flutter);
    // EmitFor updates playbackTime last, so all particles of a step take the colour of its
    // beginning.
    particle.startColor = ToColor32(startColor.Pick(random, duration > 0 ? playbackTime / duration : 0));
    if (!sprites.empty())
        particle.sprite = static_cast<std::uint16_t>(random.Range(0, static_cast<int>(sprites.size())));

    if (space == Space::World) {
        const Transform& transform = GetTransform();
        const Vector2 moved = lastPosition - transform.Position().XY();
        // A share of 0.25 puts the birth a quarter of the way back to the last position. That
        // leaves an even trail behind a fast object in place of clumps.
        particle.position = transform.WorldMatrix().Point(particle.position) + moved * share;
        particle.velocity = transform.WorldMatrix().Direction(particle.velocity);
        particle.size *= std::abs(transform.WorldScale().x);
        particle.rotation += transform.Rotation();
    }
    // The particle has already lived for this part of the step, so it also gets the distance flown
    // since.
    particle.age = share * frameSeconds;
    particle.position += particle.velocity * particle.age;
    particles.push_back(particle);
}

void ParticleSystem::Draw(DrawList& list)
{
    static const std::shared_ptr<Sprite> square = Sprite::FromTexture(Texture::White(), 1);
    const Affine2D base = space == Space::Local ? GetTransform().WorldMatrix() : Affine2D{};
    for (const Particle& particle : particles) {
        // An index beyond the list, as with no sprites at all, gives the white square. An empty
        // entry within the list draws nothing.
        const Sprite* sprite =
            particle.sprite < sprites.size() ? sprites[particle.sprite].get() : square.get();
        if (!sprite || sprite->pixels.width <= 0)
            continue; // its picture is missing
        const float part = particle.age / particle.lifetime;
        const Color color = ToColor(particle.startColor) * colorOverLifetime.Evaluate(part);
        const float width =
            particle.size * (sizeOverLifetime.keys.empty() ? 1 : sizeOverLifetime.Evaluate(part));
        if (color.a <= 0 || width <= 0)
            continue;
        float length = width;
        // Keeps the picture's proportions: a width of 2 for 100 x 50 pixels gives a height of 1.
        float height = width * sprite->pixels.height / sprite->pixels.width;
        float rotation = particle.rotation;
        if (facesMovement) {
            rotation += std::atan2(particle.velocity.y, particle.velocity.x) / RADIANS;
            // Only the length grows with speed: 5 units per second and a stretch of 0.1 add 0.5.
            length += particle.velocity.Length() * stretch;
        }
        if (particle.flutter != 0)
            height *= std::cos(particle.age * particle.flutter * 360 * RADIANS);
        // The particle's own pose applies first and the base after it, so local particles follow
        // the object's moves, turns and scale.
        list.DrawSprite(*sprite, base * Affine2D::FromPose(particle.position, rotation, {1, 1}),
                        {-length / 2, -height / 2, length, height}, color, DrawList::Fill::Stretched,
                        material.get());
    }
}

void ParticleStartColor::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, mode, color, minColor, maxColor, minGradient, maxGradient);
}

void ParticleSystem::Burst::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, time);
    DescribeRange(fields, "count", count);
}

// Only settings pass through here. Living particles, playbackTime and pendingParticles don't.
void ParticleSystem::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    VORPEX_FIELDS(fields, duration, isLooping, playsOnEnable, prewarm, rate, ratePerUnit, bursts,
                  maxParticles, shape, shapeSize, direction, spread, movesOutwards);
    DescribeRange(fields, "lifetime", lifetime);
    DescribeRange(fields, "speed", speed);
    DescribeRange(fields, "size", size);
    DescribeRange(fields, "rotation", rotation);
    DescribeRange(fields, "spin", spin);
    DescribeRange(fields, "flutter", flutter);
    VORPEX_FIELDS(fields, startColor, gravity, drag, wander, sizeOverLifetime, colorOverLifetime, sprites,
                  material, space, facesMovement, stretch);
}

} // namespace vorpex
