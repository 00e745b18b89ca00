/*
 * Copies object trees by recording them once and playing the recording for each copy. The
 * constructor flattens the tree into object and component records, then lets each component's
 * Describe write its values onto tapes, one for each kind of value. Build creates the objects from
 * the records and runs Describe again with a Player that reads the tapes back. The tapes hold no
 * field names, so both runs must visit the same fields in the same order.
 */
#include "platform/scene/Blueprint.h"

#include "platform/scene/WorldData.h"

#include <unordered_map>

namespace vorpex
{

// Writes each visited value at the end of the tape of its kind. It reads the source's fields and
// leaves them unchanged, although the visitor gets them by mutable reference.
class Blueprint::Recorder : public FieldVisitor
{
public:
    Recorder(Tape& argTape, const std::vector<Component*>& sources) : tape(argTape)
    {
        int object = -1;
        int index = 0;
        // A transform begins a new object, so it must come first among its object's components. An
        // object with a transform and a sprite, followed by a child with a transform, gives the
        // places {0, 0}, {0, 1} and {1, 0}.
        for (const Component* source : sources) {
            index = source == &source->GetTransform() ? 0 : index + 1;
            object += index == 0;
            places[source] = {object, index};
        }
    }

protected:
    bool EnterField(std::string_view) override { return true; }
    void LeaveField() override {}
    void EnterItem(std::size_t) override {}

    void Value(bool& value) override { tape.integers.push_back(value); }
    void Value(std::int64_t& value) override { tape.integers.push_back(value); }
    void Value(float& value) override { tape.floats.push_back(value); }
    void Value(double& value) override { tape.doubles.push_back(value); }
    void Value(std::string& value) override { tape.texts.push_back(value); }
    void Value(Vector2& value) override { Floats({value.x, value.y}); }
    void Value(Vector3& value) override { Floats({value.x, value.y, value.z}); }
    void Value(Color& value) override { Floats({value.r, value.g, value.b, value.a}); }
    void Value(Rect& value) override { Floats({value.x, value.y, value.width, value.height}); }
    void EnumValue(std::int64_t& value, std::span<const EnumName>) override
    {
        tape.integers.push_back(value);
    }
    void AssetValue(AssetSlot& slot) override { tape.assets.push_back(slot.Get()); }
    std::size_t List(std::size_t size) override
    {
        // The size goes onto the tape ahead of the items, where Player::List finds it before the
        // items are visited.
        tape.integers.push_back(static_cast<std::int64_t>(size));
        return size;
    }

    void Reference(ReferenceSlot& slot) override
    {
        Target target;
        if (Component* component = slot.TargetComponent()) {
            if (const auto inside = places.find(component); inside != places.end())
                target = inside->second;
            else
                target.outsideComponent = component;
        } else if (SceneObject* object = slot.TargetObject()) {
            // Only components have places, so an object is looked up by its transform. Its target
            // keeps component at -1, which tells Player that the object itself is meant.
            if (const auto inside = places.find(&object->GetTransform()); inside != places.end())
                target.object = inside->second.object;
            else
                target.outsideObject = object;
        }
        tape.targets.push_back(std::move(target));
    }

private:
    void Floats(std::initializer_list<float> values)
    {
        tape.floats.insert(tape.floats.end(), values.begin(), values.end());
    }

    Tape& tape;
    std::unordered_map<const Component*, Target> places;
};

// Reads the tapes with one cursor for each kind and no check for their ends, so a Describe that
// visits more fields here than it did for Recorder would read past them. The tape and the copies
// must outlive it.
class Blueprint::Player : public FieldVisitor
{
public:
    Player(const Tape& tape, const std::vector<SceneObject*>& argCopies)
        : integer(tape.integers.data()), real(tape.floats.data()), longReal(tape.doubles.data()),
          text(tape.texts.data()), target(tape.targets.data()), asset(tape.assets.data()), copies(argCopies)
    {
    }

protected:
    bool EnterField(std::string_view) override { return true; }
    void LeaveField() override {}
    void EnterItem(std::size_t) override {}

    void Value(bool& value) override { value = *integer++ != 0; }
    void Value(std::int64_t& value) override { value = *integer++; }
    void Value(float& value) override { value = *real++; }
    void Value(double& value) override { value = *longReal++; }
    void Value(std::string& value) override { value = *text++; }
    void Value(Vector2& value) override { Floats({&value.x, &value.y}); }
    void Value(Vector3& value) override { Floats({&value.x, &value.y, &value.z}); }
    void Value(Color& value) override { Floats({&value.r, &value.g, &value.b, &value.a}); }
    void Value(Rect& value) override { Floats({&value.x, &value.y, &value.width, &value.height}); }
    void EnumValue(std::int64_t& value, std::span<const EnumName>) override { value = *integer++; }
    void AssetValue(AssetSlot& slot) override { slot.Set(*asset++); }
    Purpose WhyItVisits() const override { return Purpose::Copy; }
    std::size_t List(std::size_t) override { return static_cast<std::size_t>(*integer++); }

    void Reference(ReferenceSlot& slot) override
    {
        const Target& wanted = *target++;
        // The component is tested first, because a target inside a component of the copy has its
        // object index set as well. A reference that was null when recorded falls through to the
        // last branch and stays null.
        if (wanted.component >= 0)
            slot.PointAt(*copies[wanted.object]->Components()[wanted.component]);
        else if (wanted.object >= 0)
            slot.PointAt(copies[wanted.object]);
        else if (wanted.outsideComponent)
            slot.PointAt(*wanted.outsideComponent);
        else
            slot.PointAt(wanted.outsideObject.Get());
    }

private:
    void Floats(std::initializer_list<float*> values)
    {
        for (float* value : values)
            *value = *real++;
    }

    const std::int64_t* integer;
    const float* real;
    const double* longReal;
    const std::string* text;
    const Target* target;
    const std::shared_ptr<Asset>* asset;
    const std::vector<SceneObject*>& copies;
};

Blueprint::Blueprint(const SceneObject& source)
{
    std::vector<Component*> sources;
    // All components are collected before any is described, so that a reference to an object
    // further down the tree is already known as an inside one.
    Collect(source, -1, sources);
    Recorder recorder(tape, sources);
    for (Component* component : sources)
        component->Describe(recorder);
}

void Blueprint::Collect(const SceneObject& object, int parent, std::vector<Component*>& found)
{
    const int index = static_cast<int>(objects.size());
    objects.push_back({object.name, parent, object.layer, object.active,
                       object.rectTransform ? SceneObject::Space::Interface : SceneObject::Space::World, 0});
    for (const auto& component : object.components) {
        const ComponentTypes::Factory factory = ComponentTypes::FactoryOf(*component);
        const bool isTransform = component.get() == object.transform;
        // A skipped component is left out of the records and of `found` alike, which keeps the
        // indices in step with the copies. References to it from within the tree count as outside
        // ones and still point at the original.
        if (!factory && !isTransform) {
            LogError("A copy of \"" + object.FullPath() + "\" lacks its " +
                     ComponentTypes::NameOf(*component) + ", which can't be copied.");
            continue;
        }
        components.push_back({isTransform ? nullptr : factory, component->IsEnabled()});
        ++objects[index].numComponents;
        found.push_back(component.get());
    }
    // Going depth first puts each parent ahead of its children, as Build needs.
    for (const auto& child : object.children)
        Collect(*child, index, found);
}

std::unique_ptr<SceneObject> Blueprint::Build() const
{
    std::unique_ptr<SceneObject> root;
    std::vector<SceneObject*> copies;
    copies.reserve(objects.size());
    auto component = components.begin();
    for (const ObjectRecord& record : objects) {
        std::unique_ptr<SceneObject> object(new SceneObject(record.name, record.space));
        SceneObject& copy = *object;
        copy.layer = record.layer;
        copy.active = record.active;
        copy.components.reserve(record.numComponents);
        copies.push_back(&copy);
        for (std::size_t i = 0; i < record.numComponents; ++i, ++component) {
            // The null factory marks the transform, which the new object has already; the loop
            // still steps over its record.
            if (!component->factory)
                continue;
            copy.components.push_back(component->factory());
            // The fields are set directly, since the copy has no scene yet and nothing should be
            // called back.
            copy.components.back()->object = &copy;
            copy.components.back()->enabled = component->enabled;
        }
        if (record.parent < 0) {
            root = std::move(object);
            continue;
        }
        copy.parent = copies[record.parent];
        copy.parent->children.push_back(std::move(object));
    }

    // Fields are played only when the whole tree stands, since a reference may point at an object
    // built later. The loops go through objects and components in the order in which Collect found
    // them, which is the order of the tapes.
    Player player(tape, copies);
    for (SceneObject* copy : copies)
        for (const auto& copied : copy->components)
            copied->Describe(player);
    return root;
}

SceneObject& SceneObject::Clone(SceneObject* argParent) const
{
    // Without a parent given, the copy becomes a sibling of its original.
    return Attach(Blueprint(*this).Build(), argParent ? argParent : parent);
}

} // namespace vorpex
