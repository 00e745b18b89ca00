// Many short-lived small pictures: bursts, sparkles, smoke.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Random.h"
#include "platform/draw/Gradient.h"
#include "platform/draw/Material.h"
#include "platform/draw/Renderer.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Clip.h"

#include <memory>
#include <span>
#include <vector>

namespace vorpex
{

/// A number drawn anew for each particle. In files [from, to], or one number.
struct NumberRange {
    float from = 0;
    float to = 0;
};

/// The colour that a particle is born with.
struct ParticleStartColor {
    enum class Mode {
        Color,
        TwoColors,    // anything between the two
        Gradient,     // of the maximum gradient, at the system's time
        TwoGradients, // anything between the two, at the system's time
        RandomColor   // anywhere on the maximum gradient
    };
    Mode mode = Mode::Color;
    Color color;
    Color minColor;
    Color maxColor;
    Gradient minGradient; // without keys: absent
    Gradient maxGradient;

    Color Pick(Random& random, float time) const;
    void Describe(FieldVisitor& fields);
};
VORPEX_ENUM_NAMES(ParticleStartColor::Mode, Color, TwoColors, Gradient, TwoGradients, RandomColor);

struct Particle {
    Vector2 position; // in the space of the simulation
    Vector2 velocity;
    float age = 0;
    float lifetime = 1;
    float size = 1; // width of the picture at birth
    float rotation = 0;
    float spin = 0;
    float flutter = 0; // turns a second about its own axis, as falling paper does
    std::uint16_t sprite = 0;
    Color32 startColor;
};

/// Lengths are in the object's local units. Starts playing when its object is activated.
class ParticleSystem : public Renderer
{
public:
    enum class Space { Local, World }; // World: particles stay behind when the object moves
    enum class Shape { Point, Circle, Ring, Box };
    struct Burst {
        float time = 0;
        NumberRange count{10, 10};
        void Describe(FieldVisitor& fields);
    };

    // Emission.
    float duration = 1; // of one round of emission
    bool isLooping = false;
    bool playsOnEnable = true;
    bool prewarm = false;  // begins as if a round had passed
    float rate = 0;        // particles a second
    float ratePerUnit = 0; // particles per unit of distance that the object moves
    std::vector<Burst> bursts;
    int maxParticles = 1000;

    // Where and how they start.
    Shape shape = Shape::Point;
    Vector2 shapeSize{1, 1};    // width and height
    float direction = 90;       // degrees; 90 is up
    float spread = 360;         // degrees, half of it on each side of the direction
    bool movesOutwards = false; // from the shape's centre, whatever the direction
    NumberRange lifetime{1, 1};
    NumberRange speed{1, 1};
    NumberRange size{1, 1};
    NumberRange rotation{0, 0};
    NumberRange spin{0, 0}; // degrees a second
    NumberRange flutter{0, 0};
    ParticleStartColor startColor;

    // How they move and change.
    Vector2 gravity;        // units per second squared
    float drag = 0;         // part of the speed lost each second, at first
    float wander = 0;       // random acceleration, units per second squared
    Curve sizeOverLifetime; // without keys: 1
    Gradient colorOverLifetime;

    // How they look.
    std::vector<std::shared_ptr<Sprite>> sprites; // one for each particle, at random; none: plain squares
    std::shared_ptr<Material> material;
    Space space = Space::Local;
    bool facesMovement = false; // rotates each sprite, drawn pointing right, along its velocity
    float stretch = 0;          // lengthens each sprite by the distance it covers in this many seconds

    /// Restarts this system and those below it.
    void Play();
    /// No more new particles, here and below. Living ones go on, unless they are cleared.
    enum class Living { GoOn, Clear };
    void Stop(Living living = Living::GoOn);
    void Clear() { particles.clear(); }
    void Emit(int count);
    /// Advances the simulation by this time immediately.
    void Simulate(float seconds);

    bool IsPlaying() const { return isPlaying; }
    float PlaybackTime() const { return playbackTime; }
    int LiveCount() const { return static_cast<int>(particles.size()); }
    /// Here or in a system below: emitting, or particles still live.
    bool IsAlive() const;
    /// The living particles, for example to recolour them.
    std::span<Particle> Particles() { return particles; }

    void Draw(DrawList& list) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;

private:
    void Begin();
    void Move(float seconds);
    void EmitFor(float seconds);
    /// Emits a particle as if born `share` (0..1) of a frame ago, where the object was then.
    void EmitOne(float share, float frameSeconds);
    Vector2 PickPlace();
    /// A direction as a fraction of a full turn, spread so that even a few particles cover all directions.
    float PickTurn();
    float Pick(NumberRange range) { return random.Range(range.from, range.to); }
    std::vector<ParticleSystem*> WithSystemsBelow() const;

    std::vector<Particle> particles;
    Random random;
    float playbackTime = 0;
    float pendingParticles = 0; // fraction of a particle carried over to the next frame
    float turn = 0;
    Vector2 lastPosition;
    bool isPlaying = false;
};
VORPEX_ENUM_NAMES(ParticleSystem::Space, Local, World);
VORPEX_ENUM_NAMES(ParticleSystem::Shape, Point, Circle, Ring, Box);

} // namespace vorpex
