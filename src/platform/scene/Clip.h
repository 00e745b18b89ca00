// Keyed animations: tracks of place, scale, rotation, colour, alpha and activity.
#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Asset.h"
#include "platform/scene/Component.h"

#include <string>
#include <vector>

namespace vorpex
{

/// A curve through keys with tangents; before the first and after the last key it holds their values.
class Curve
{
public:
    struct Key {
        float time = 0;
        float value = 0;
        float inTangent = 0;
        float outTangent = 0;
        void Describe(FieldVisitor& fields);
    };
    std::vector<Key> keys; // sorted by time
    float Evaluate(float time) const;
    void Describe(FieldVisitor& fields);
    void OnLoaded();
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
};

/// `assets/clips/PATH.json`:
///
///     {
///         "length": 1.5,                     // seconds; else up to the last key
///         "loop": true,
///         "tracks": [
///             { "property": "scale", "keys": [[0, 0], [0.4, 1.1], [0.5, 1]] },
///             { "path": "Star/Glow", "property": "alpha", "curve": "Linear", "keys": [[0, 0], [1, 1]] }
///         ],
///         "events": [{ "time": 0.4, "name": "PlayParticleBurst" }]
///     }
///
/// `path` names an object below the player's; without it the track animates the player's own object.
/// Properties: position (from the anchors for interface objects), rotation, scale, size, active, color,
/// alpha, or any field of a component, like "Image.color"; one part alone as in "position.x" or "color.a".
/// Values are numbers, lists of numbers or colours. `curve` is "Smooth" (the default), "Linear" or "Step".
class Clip : public Asset
{
public:
    struct Event {
        float time = 0;
        std::string name;
        void Describe(FieldVisitor& fields);
    };

    ~Clip() override;
    float Length() const { return length; }
    bool IsLooping() const { return loop; }
    const std::vector<Event>& Events() const { return events; }
    /// Puts the object and its descendants into the pose at this time.
    void Sample(SceneObject& object, float seconds) const;

private:
    friend class ClipReader;
    struct Track;
    std::vector<Track> tracks;
    std::vector<Event> events; // sorted by time
    float length = 0;
    bool loop = false;
};

/// Plays named clips on its object, or shows a single pose of one. Unknown names are ignored.
class ClipPlayer : public Component
{
public:
    struct NamedClip {
        std::string name;
        std::shared_ptr<Clip> clip;
        void Describe(FieldVisitor& fields);
    };

    void AddClip(std::string name, std::shared_ptr<Clip> clip);      // replaces one of the same name
    std::shared_ptr<Clip> GetClip(std::string_view name = {}) const; // the default clip without a name
    void SetDefaultClip(std::shared_ptr<Clip> clip);
    /// Plays the default clip each time the object becomes active.
    void SetPlaysAutomatically(bool plays) { playAutomatically = plays; }
    float Length(std::string_view name = {}) const;

    enum class Wrap { AsClip, Once, Loop };
    /// From the start, in game time.
    void Play(std::string_view name = {}, Wrap wrap = Wrap::AsClip);
    /// From a moment within the clip; events before it are left out.
    void PlayFrom(float seconds, std::string_view name = {}, Wrap wrap = Wrap::AsClip);
    /// Leaves the object in its present pose.
    void Stop();
    bool IsPlaying() const { return playing != nullptr; }
    /// Shows the pose at a part (0..1) of the clip's length, without playing.
    void SampleAt(float normalizedTime, std::string_view name = {});

    /// Receives the names of the playing clip's events.
    Listener<const std::string&> onClipEvent;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnFrame(float seconds) override;

private:
    /// Raises the events with from < time <= to.
    void RaiseEvents(const Clip& clip, float from, float to) const;

    std::vector<NamedClip> clips;
    std::shared_ptr<Clip> defaultClip;
    bool playAutomatically = false;
    std::shared_ptr<Clip> playing;
    float playTime = 0;
    bool isLooping = false;
};

} // namespace vorpex
