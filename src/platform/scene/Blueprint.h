#pragma once

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

/// A recording of an object tree's described fields, from which copies are built. Recorded once, played for
/// each copy. References among the recorded objects point into the copy; others stay as they are, as do
/// assets.
class Blueprint
{
public:
    explicit Blueprint(const SceneObject& source);

    /// The copy isn't attached to a scene yet, so none of its callbacks has run.
    std::unique_ptr<SceneObject> Build() const;

private:
    struct ObjectRecord {
        std::string name;
        int parent;
        int layer;
        bool active;
        SceneObject::Space space;
        std::size_t numComponents; // with the transform
    };
    struct ComponentRecord {
        ComponentTypes::Factory factory; // null for transforms, which come with their object
        bool enabled;
    };
    /// Where a reference points: an object or component of the copy, or something outside.
    struct Target {
        int object = -1;
        int component = -1;
        Ref<SceneObject> outsideObject;
        Ref<Component> outsideComponent;
    };
    /// The values by kind, each in the order of Describe.
    struct Tape {
        std::vector<std::int64_t> integers;
        std::vector<float> floats;
        std::vector<double> doubles;
        std::vector<std::string> texts;
        std::vector<Target> targets;
        std::vector<std::shared_ptr<Asset>> assets;
    };
    class Recorder;
    class Player;

    void Collect(const SceneObject& object, int parent, std::vector<Component*>& found);

    std::vector<ObjectRecord> objects; // parents first
    std::vector<ComponentRecord> components;
    Tape tape;
};

} // namespace vorpex
