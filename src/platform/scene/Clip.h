// Keyed animations: tracks of place, scale, rotation, colour, alpha and activity.
#pragma once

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
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
};

/// `assets/clips/PATH.json`.
class Clip : public Asset
{
public:
    float Length() const { return length; }
    /// Puts the object and its descendants into the pose at this time.
    void Sample(SceneObject& object, float seconds) const;

private:
    friend class ClipReader;
    struct Track;
    std::vector<std::shared_ptr<const Track>> tracks;
    float length = 0;
};

/// Plays named clips on its object, or shows one at a time without playing. Unknown names are harmless.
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
    float Length(std::string_view name = {}) const;

    enum class Wrap { Once, Loop };
    void Play(std::string_view name = {}, Wrap wrap = Wrap::Once);
    void Stop();
    bool IsPlaying() const { return playing != nullptr; }
    /// Shows the pose at a part (0..1) of the clip's length, without playing.
    void SampleAt(float normalizedTime, std::string_view name = {});

    void Describe(FieldVisitor& fields) override;

protected:
    void OnFrame(float seconds) override;

private:
    std::vector<NamedClip> clips;
    std::shared_ptr<Clip> defaultClip;
    std::shared_ptr<Clip> playing;
    float playTime = 0;
    Wrap playWrap = Wrap::Once;
};

} // namespace vorpex
