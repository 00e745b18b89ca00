/*
 * Loads animation clips from JSON and plays them on an object tree. ClipReader splits each track
 * into one curve for each number of its values and sets the tangents by the track's shape.
 * Clip::Sample evaluates the curves at a moment and writes the results to the objects that the
 * tracks' paths name, as transform properties or, through FieldSetter, as described fields of
 * components. ClipPlayer keeps the clip and its time: each frame it advances, samples, and then
 * raises the events that it has passed.
 */
#include "platform/scene/Clip.h"

#include "platform/base/Text.h"
#include "platform/scene/AssetText.h"
#include "platform/scene/Describe.h"
#include "platform/scene/FieldReader.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <limits>

namespace vorpex
{

VORPEX_COMPONENT(ClipPlayer);

enum class ClipCurve { Smooth, Linear, Step };
VORPEX_ENUM_NAMES(ClipCurve, Smooth, Linear, Step);

namespace
{

/// What a track moves: up to four numbers, or one of them.
struct Channels {
    std::array<float, 4> values{};
    // The index of the single part to set, or -1 for all of them.
    int only = -1;

    void Apply(std::initializer_list<float*> parts) const
    {
        int i = 0;
        for (float* part : parts) {
            // A track for one part has one curve, so its number is in values[0]: with only = 1, y
            // gets values[0] and the other parts stay. With -1, part i gets values[i], which is 0
            // where the track has no curve.
            if (only < 0 || only == i)
                *part = values[only < 0 ? i : 0];
            ++i;
        }
    }
};

/// Sets one described field, in the first component that has it.
class FieldSetter : public FieldVisitor
{
public:
    FieldSetter(std::string_view argField, const Channels& argChannels)
        : field(argField), channels(argChannels)
    {
    }
    // Stays false for texts, references and assets, which a curve can't set, so that SetField goes
    // on to the next component.
    bool wasFound = false;

protected:
    bool EnterField(std::string_view name) override { return name == field; }
    void LeaveField() override {}
    void EnterItem(std::size_t) override {}
    std::size_t List(std::size_t size) override { return size; }
    // A curve may pass through all values between 0 and 1; the flag changes at one half.
    void Value(bool& value) override { Set(value, channels.values[0] >= 0.5f); }
    // Rounds to the nearest whole number, so 2.6 gives 3. Enum values come through here too.
    void Value(std::int64_t& value) override { Set(value, std::llround(channels.values[0])); }
    void Value(float& value) override { Set(value, channels.values[0]); }
    void Value(double& value) override { Set(value, channels.values[0]); }
    void Value(std::string&) override {}
    void Value(Vector2& value) override { SetParts({&value.x, &value.y}); }
    void Value(Vector3& value) override { SetParts({&value.x, &value.y, &value.z}); }
    void Value(Color& value) override { SetParts({&value.r, &value.g, &value.b, &value.a}); }
    void Value(Rect& value) override { SetParts({&value.x, &value.y, &value.width, &value.height}); }
    void EnumValue(std::int64_t& value, std::span<const EnumName>) override { Value(value); }
    void Reference(ReferenceSlot&) override {}
    void AssetValue(AssetSlot&) override {}

private:
    template <class T, class U> void Set(T& value, U wanted)
    {
        value = static_cast<T>(wanted);
        wasFound = true;
    }
    void SetParts(std::initializer_list<float*> parts)
    {
        channels.Apply(parts);
        wasFound = true;
    }

    std::string_view field;
    const Channels& channels;
};

// An empty component name matches every component. The first one that takes the value ends the
// search, so later ones with the same field aren't changed.
bool SetField(SceneObject& object, std::string_view component, std::string_view field,
              const Channels& channels)
{
    for (const auto& candidate : object.Components()) {
        if (!component.empty() && ComponentTypes::NameOf(*candidate) != component)
            continue;
        FieldSetter setter(field, channels);
        candidate->Describe(setter);
        if (setter.wasFound)
            return true;
    }
    return false;
}

} // namespace

struct Clip::Track {
    std::string path;
    std::string component; // empty for the properties that all objects have
    std::string property;
    int channel = -1;
    // One for each number of a key's value, with the same key times in all.
    std::vector<Curve> curves;

    void Apply(SceneObject& object, float seconds) const;
};

void Clip::Track::Apply(SceneObject& object, float seconds) const
{
    Channels channels{{}, channel};
    // ReadKeyValue lets at most four numbers through, so the index stays within the array.
    for (std::size_t i = 0; i < curves.size(); ++i)
        channels.values[i] = curves[i].Evaluate(seconds);

    Transform& place = object.GetTransform();
    RectTransform* rect = object.GetRectTransform();
    if (!component.empty()) {
        SetField(object, component, property, channels);
    } else if (property == "active") {
        object.SetActive(channels.values[0] >= 0.5f);
    } else if (property == "rotation") {
        place.SetLocalRotation(channels.values[0]);
    } else if (property == "position" && rect) {
        // The present position is read first, so that a track for x alone leaves y as it is.
        Vector2 position = rect->AnchoredPosition();
        channels.Apply({&position.x, &position.y});
        rect->SetAnchoredPosition(position);
    } else if (property == "position") {
        Vector3 position = place.LocalPosition();
        // A track of two numbers moves x and y only; without this line z would become 0.
        if (curves.size() == 2)
            channels.values[2] = position.z;
        channels.Apply({&position.x, &position.y, &position.z});
        place.SetLocalPosition(position);
    } else if (property == "scale") {
        Vector3 scale = place.LocalScale();
        // A single number without a channel scales both axes alike: 1.5 sets x and y to 1.5 and
        // leaves z.
        if (channel < 0 && curves.size() == 1)
            scale.x = scale.y = channels.values[0];
        else
            channels.Apply({&scale.x, &scale.y});
        place.SetLocalScale(scale);
    } else if (property == "size" && rect) {
        Vector2 size = rect->SizeDelta();
        channels.Apply({&size.x, &size.y});
        rect->SetSizeDelta(size);
    } else if (property == "alpha") {
        // Objects without an "alpha" field fade through the fourth part of their "color"; channel
        // 3 makes Apply put values[0] there.
        if (!SetField(object, {}, "alpha", channels))
            SetField(object, {}, "color", {channels.values, 3});
    } else {
        SetField(object, {}, property, channels);
    }
}

namespace
{

/// How a file describes a track, but for its keys.
struct TrackRecord {
    std::string path;
    std::string property;
    ClipCurve curve = ClipCurve::Smooth;
    void Describe(FieldVisitor& fields) { VORPEX_FIELDS(fields, path, property, curve); }
};

/// The numbers of a key's value; none for anything else.
std::vector<float> ReadKeyValue(const Json& json)
{
    if (const auto number = json.AsReal())
        return {static_cast<float>(*number)};
    if (const bool* flag = json.AsBool())
        return {*flag ? 1.0f : 0.0f};
    // Texts count only as colours and give four numbers. Any other text ends up as an empty list,
    // which ReadKeys refuses.
    if (const std::string* text = json.AsText())
        if (const auto color = ParseColor(*text))
            return {color->r, color->g, color->b, color->a};
    std::vector<float> numbers;
    if (const JsonArray* list = json.AsArray())
        for (const Json& item : *list)
            numbers.push_back(item.FloatOr(0));
    return numbers.size() <= 4 ? numbers : std::vector<float>();
}

// Needs keys sorted by time, since the slopes are taken between neighbours in the list.
void SetTangents(std::vector<Curve::Key>& keys, ClipCurve shape)
{
    const auto slope = [&keys](std::size_t from, std::size_t to) {
        const float seconds = keys[to].time - keys[from].time;
        // Two keys at the same moment have no slope to divide for. This also covers the first and
        // last key, which stand in for their own lacking neighbour.
        return seconds == 0 ? 0 : (keys[to].value - keys[from].value) / seconds;
    };
    for (std::size_t i = 0; i < keys.size(); ++i) {
        const std::size_t before = i == 0 ? i : i - 1;
        const std::size_t after = std::min(i + 1, keys.size() - 1);
        Curve::Key& key = keys[i];
        if (shape == ClipCurve::Step) {
            key.inTangent = key.outTangent = std::numeric_limits<float>::infinity();
        } else if (shape == ClipCurve::Linear) {
            key.inTangent = slope(before, i);
            key.outTangent = slope(i, after);
        } else {
            // At rest at both ends and at turning points, else on the way from neighbour to neighbour.
            const bool turns = slope(before, i) * slope(i, after) <= 0;
            // Values 0, 1 and 3 at seconds 0, 1 and 2 give slopes 1 and 2 around the middle key,
            // so its tangent is (3 - 0) / 2 = 1.5. At either end one slope is 0, so the product is
            // 0 and the tangent too.
            key.inTangent = key.outTangent = turns ? 0 : slope(before, after);
        }
    }
}

} // namespace

/// Reads a clip's file.
class ClipReader
{
public:
    // An unreadable file throws out of here, and AssetLibrary turns that into the entry's problem.
    // A track with bad keys is only reported and left out, and the rest of the clip loads.
    static std::shared_ptr<Asset> Read(const std::string& path)
    {
        auto clip = std::make_shared<Clip>();
        const std::string file = "clips/" + path + ".json";
        const Json source = ReadAssetJson(file);
        ClipReader reader{*clip};
        FieldReader(source, file, &ReportAssetProblem).Read(reader, {"tracks"});
        // The stable sort keeps events of the same moment in the file's order, in which they are
        // raised.
        std::ranges::stable_sort(clip->events, {}, &Clip::Event::time);
        if (const JsonArray* tracks = source["tracks"].AsArray())
            for (std::size_t i = 0; i < tracks->size(); ++i)
                reader.ReadTrack((*tracks)[i], file + ": tracks[" + std::to_string(i) + "]");
        return clip;
    }

    void Describe(FieldVisitor& fields)
    {
        fields("length", clip.length);
        fields("loop", clip.loop);
        fields("events", clip.events);
    }

    Clip& clip;

private:
    void ReadTrack(const Json& source, const std::string& place)
    {
        TrackRecord record;
        FieldReader(source, place, &ReportAssetProblem).Read(record, {"keys"});
        Clip::Track track;
        track.path = record.path;
        track.property = record.property;
        // A capital first letter marks a component: "Label.color.a" becomes component "Label",
        // property "color" and channel 3, while "position.x" has no component and channel 0.
        if (const std::size_t dot = track.property.find('.');
            dot != track.property.npos && std::isupper(static_cast<unsigned char>(track.property[0]))) {
            track.component = track.property.substr(0, dot);
            track.property.erase(0, dot + 1);
        }
        if (const std::size_t dot = track.property.find('.'); dot != track.property.npos) {
            const std::string_view part = std::string_view(track.property).substr(dot + 1);
            // The letters of both alphabets share the channels by the remainder: "g" is at 5, and
            // 5 % 4 = 1, as for "y". The length is checked below because find also matches an
            // empty text or a run such as "xy".
            const std::size_t index = std::string_view("xyzwrgba").find(part);
            if (part.size() == 1 && index != std::string_view::npos)
                track.channel = static_cast<int>(index % 4);
            // `part` looks into this text, so the cut has to wait until the channel is known.
            track.property.erase(dot);
        }
        if (!ReadKeys(source["keys"], track, record.curve))
            return ReportAssetProblem(place + ".keys",
                                      "must be a list of [seconds, value], all values alike");
        clip.tracks.push_back(std::move(track));
    }

    // On false the track may be half filled, so the caller must not keep it.
    bool ReadKeys(const Json& source, Clip::Track& track, ClipCurve shape)
    {
        const JsonArray* keys = source.AsArray();
        if (!keys || keys->empty())
            return false;
        for (const Json& key : *keys) {
            const JsonArray* pair = key.AsArray();
            if (!pair || pair->size() != 2 || !(*pair)[0].AsReal())
                return false;
            const float time = (*pair)[0].FloatOr(0);
            const std::vector<float> values = ReadKeyValue((*pair)[1]);
            // The first key decides how many curves there are, and every later key must have as
            // many numbers.
            if (track.curves.empty())
                track.curves.resize(values.size());
            if (values.empty() || values.size() != track.curves.size())
                return false;
            for (std::size_t i = 0; i < values.size(); ++i)
                track.curves[i].keys.push_back({time, values[i]});
            // A key beyond the length given in the file makes the clip longer, so that it is still
            // reached.
            clip.length = std::max(clip.length, time);
        }
        for (Curve& curve : track.curves) {
            std::ranges::stable_sort(curve.keys, {}, &Curve::Key::time);
            SetTangents(curve.keys, shape);
        }
        return true;
    }
};

namespace
{

const RegisterAssetLoader<Clip> clipLoader("clip", &ClipReader::Read);

} // namespace

// Defined here, where Track is a complete type.
Clip::~Clip() = default;

void Clip::Event::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, time, name);
}

// An empty path means the object itself, and a path that finds no child is passed over in silence.
// Where two tracks set the same thing, the later one wins.
void Clip::Sample(SceneObject& object, float seconds) const
{
    for (const Track& track : tracks)
        if (SceneObject* moved = track.path.empty() ? &object : object.FindChild(track.path))
            track.Apply(*moved, seconds);
}

void ClipPlayer::NamedClip::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, name, clip);
}

void ClipPlayer::AddClip(std::string name, std::shared_ptr<Clip> clip)
{
    const auto present = std::ranges::find(clips, name, &NamedClip::name);
    if (present != clips.end())
        present->clip = std::move(clip);
    else
        clips.push_back({std::move(name), std::move(clip)});
}

std::shared_ptr<Clip> ClipPlayer::GetClip(std::string_view name) const
{
    // No name means the default clip, else the first in the list, else null.
    if (name.empty())
        return defaultClip || clips.empty() ? defaultClip : clips.front().clip;
    const auto found = std::ranges::find(clips, name, &NamedClip::name);
    return found == clips.end() ? nullptr : found->clip;
}

void ClipPlayer::SetDefaultClip(std::shared_ptr<Clip> clip)
{
    defaultClip = std::move(clip);
}

float ClipPlayer::Length(std::string_view name) const
{
    const auto clip = GetClip(name);
    return clip ? clip->Length() : 0;
}

// PlayFrom raises no events, so those at the very start are raised here: OnFrame looks only at
// times after the one it starts from. Starting from -1 lets an event at 0 through. There is
// nothing to raise when the name is unknown or the first sample stopped the player.
void ClipPlayer::Play(std::string_view name, Wrap wrap)
{
    PlayFrom(0, name, wrap);
    if (const std::shared_ptr<Clip> clip = playing) // an event may start another
        RaiseEvents(*clip, -1, 0);
}

void ClipPlayer::PlayFrom(float seconds, std::string_view name, Wrap wrap)
{
    const std::shared_ptr<Clip> clip = GetClip(name);
    // An unknown name ends whatever was playing.
    playing = clip;
    if (!clip)
        return;
    playTime = seconds;
    isLooping = wrap == Wrap::AsClip ? clip->IsLooping() : wrap == Wrap::Loop;
    RequestFrames();
    clip->Sample(Object(), seconds); // what it switches on may stop it
}

void ClipPlayer::Stop()
{
    // The object keeps the pose of the last sample, and no further events are raised.
    playing = nullptr;
}

void ClipPlayer::SampleAt(float normalizedTime, std::string_view name)
{
    // Poses the object without touching what is playing and without events: 0.5 in a clip of 2
    // seconds samples it at second 1.
    if (const auto clip = GetClip(name))
        clip->Sample(Object(), normalizedTime * clip->Length());
}

void ClipPlayer::OnEnabled()
{
    if (playAutomatically)
        Play();
}

void ClipPlayer::OnFrame(float seconds)
{
    if (!playing)
        return;
    const std::shared_ptr<Clip> clip = playing; // an event may start another
    const float length = clip->Length();
    const float before = playTime;
    playTime += seconds;
    const bool isOver = playTime >= length;
    // A looping clip of length 0 simply ends, since the remainder by 0 is not a number.
    const bool startsAgain = isOver && isLooping && length > 0;
    // At the end of a clip that doesn't loop, `playing` is cleared before the last sample and
    // events. Cleared afterwards, it would end a clip that one of those events has just started.
    if (startsAgain)
        playTime = std::fmod(playTime, length);
    else if (isOver)
        playing = nullptr;

    // The last frame usually overshoots; the limit makes the object end in the clip's final pose.
    clip->Sample(Object(), std::min(playTime, length));
    if (startsAgain) {
        // With length 2, a step of 0.3 from 1.9 reaches 2.2 and wraps to 0.2. Events after 1.9 up
        // to 2 come first, then those from the start up to 0.2.
        RaiseEvents(*clip, before, length);
        RaiseEvents(*clip, -1, playTime);
    } else {
        RaiseEvents(*clip, before, playTime);
    }
}

void ClipPlayer::RaiseEvents(const Clip& clip, float from, float to) const
{
    // The start is excluded and the end included, so an event that falls exactly between two
    // frames is raised once.
    for (const Clip::Event& event : clip.Events())
        if (event.time > from && event.time <= to)
            onClipEvent(event.name);
}

void ClipPlayer::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, clips, defaultClip, playAutomatically);
}

} // namespace vorpex
