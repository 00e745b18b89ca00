/*
 * Keeps the tree of scene objects and tells components when it changes. A parent owns its
 * children, and the World owns the roots. Creating, moving, switching and destroying all end in
 * FollowActivity, which first settles the new state of the whole subtree and then calls the
 * components. Those callbacks may change the tree again, so objects stand in their final place
 * before any is called. Removed objects and components are parked in the World's data instead of
 * being deleted on the spot, which keeps pointers held by running loops usable.
 */
#include "platform/scene/SceneObject.h"

#include "platform/scene/WorldData.h"

#include <algorithm>

namespace vorpex
{

// The transform is the first component and is owned by the list; `transform` and `rectTransform`
// merely point to it. `rectTransform` is set just for interface objects, so code must test it
// before use.
SceneObject::SceneObject(std::string argName, Space space) : name(std::move(argName))
{
    std::unique_ptr<Transform> place;
    if (space == Space::Interface) {
        auto rect = std::make_unique<RectTransform>();
        rectTransform = rect.get();
        place = std::move(rect);
    } else {
        place = std::make_unique<Transform>();
    }
    transform = place.get();
    transform->object = this;
    components.push_back(std::move(place));
}

SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string argName, SceneObject* argParent, Space space)
{
    std::unique_ptr<SceneObject> object(new SceneObject(std::move(argName), space));
    // A new child takes its parent's layer here; SetParent doesn't change the layer later.
    if (argParent)
        object->layer = argParent->layer;
    return Attach(std::move(object), argParent);
}

SceneObject& SceneObject::Attach(std::unique_ptr<SceneObject> object, SceneObject* argParent)
{
    SceneObject& attached = *object;
    attached.StandBelow(std::move(object), argParent);
    // Must come before FollowActivity: an object attached below a dying parent then counts as
    // inactive, and its components aren't created.
    if (argParent && argParent->isBeingDestroyed)
        attached.MarkSubtreeBeingDestroyed();
    FollowActivity({{&attached}});
    TellOfChildren(argParent);
    return attached;
}

void SceneObject::StandBelow(std::unique_ptr<SceneObject> self, SceneObject* argParent)
{
    // Set first, because Siblings picks the list by `parent`. `isInWorld` matters for roots alone,
    // where it stands in for an active parent.
    parent = argParent;
    isInWorld = !parent;
    Siblings().push_back(std::move(self));
    transform->MarkMoved();
    transform->FollowParentRect();
}

// All roots are in place before the first callback, so components can find objects that came later
// in the list.
void SceneObject::AttachAll(Owned objects)
{
    std::vector<SceneObject*> attached;
    for (auto& object : objects) {
        object->isInWorld = true;
        attached.push_back(object.get());
        World::Current().data->roots.push_back(std::move(object));
    }
    FollowActivity(attached);
}

std::string SceneObject::FullPath() const
{
    return parent ? parent->FullPath() + "/" + name : name;
}

void SceneObject::SetLayerRecursively(int argLayer)
{
    layer = argLayer;
    for (const auto& child : children)
        child->SetLayerRecursively(argLayer);
}

void SceneObject::SetActive(bool isActive)
{
    if (active == isActive)
        return;
    active = isActive;
    FollowActivity({{this}});
    TellOfChildren(parent);
}

void SceneObject::TellOfChildren(SceneObject* argParent)
{
    // A parent that is inactive in the scene isn't told, and neither are its disabled components.
    if (!argParent || !argParent->isActiveInScene)
        return;
    // By index, since the callbacks may add components.
    const auto& listeners = argParent->components;
    for (std::size_t i = 0; i < listeners.size(); ++i) {
        Component& component = *listeners[i];
        if (component.isEnabledInScene)
            GuardedCall(component, "OnChildrenChanged", [&component] { component.OnChildrenChanged(); });
    }
}

void SceneObject::FollowActivity(std::span<SceneObject* const> objects)
{
    // Gathered before any callback runs, so callbacks can't disturb the walk through the tree.
    // They can still destroy or switch off what is on the list, hence the tests in both loops.
    std::vector<Component*> changed;
    for (SceneObject* object : objects)
        object->SpreadActivity(object->parent ? object->parent->isActiveInScene : object->isInWorld, changed);
    // All components exist before the first is enabled, and all are enabled before the first is started.
    for (Component* component : changed)
        if (!component->IsDestroyed() && component->object->isActiveInScene)
            component->Create();
    // This pass also serves components that were just switched off. One that was never created,
    // because its object was switched off again in time, has nothing to follow.
    for (Component* component : changed)
        if (!component->IsDestroyed() && component->wasCreated)
            component->FollowActivity();
}

void SceneObject::SpreadActivity(bool isParentActive, std::vector<Component*>& changed)
{
    const bool isActiveNow = active && isParentActive && !isBeingDestroyed;
    // Children depend on the object above through this state alone, so an unchanged state ends the
    // walk for the whole subtree. A child that is switched off itself stays out when its parent is
    // switched on.
    if (isActiveNow == isActiveInScene)
        return;
    isActiveInScene = isActiveNow;
    for (const auto& component : components)
        changed.push_back(component.get());
    for (const auto& child : children)
        child->SpreadActivity(isActiveNow, changed);
}

SceneObject::Owned& SceneObject::Siblings() const
{
    return parent ? parent->children : World::Current().data->roots;
}

SceneObject::Owned::iterator SceneObject::PlaceAmongSiblings() const
{
    return std::ranges::find(Siblings(), this, [](const auto& sibling) { return sibling.get(); });
}

// The object must still stand among its siblings. `parent` is left as it is, so the old list is
// the one searched and erased from; StandBelow sets the new parent afterwards.
std::unique_ptr<SceneObject> SceneObject::TakeOut()
{
    const auto place = PlaceAmongSiblings();
    std::unique_ptr<SceneObject> self = std::move(*place);
    Siblings().erase(place);
    return self;
}

void SceneObject::SetParent(SceneObject* argParent, Pose pose)
{
    if (pose == Pose::KeepWorld)
        transform->WorldMatrix(); // lays out what is pending: its callbacks may change anything
    // Tested after the layout, whose callbacks may already have moved or destroyed this object.
    if (argParent == parent || isBeingDestroyed)
        return;
    // Starts at the new parent itself, so an object can't become its own child either. It throws
    // before anything has changed.
    for (const SceneObject* above = argParent; above; above = above->parent)
        if (above == this)
            throw std::logic_error("\"" + FullPath() + "\" can't stand below itself.");

    SceneObject* const oldParent = parent;
    if (pose == Pose::KeepWorld)
        MoveInPlaceBelow(argParent);
    else
        StandBelow(TakeOut(), argParent);

    // Only now that it stands in its place may callbacks see it, or do something else with it.
    FollowActivity({{this}});
    TellOfChildren(oldParent);
    TellOfChildren(argParent);
    if (argParent && argParent->isBeingDestroyed)
        Destroy(); // it would vanish with its parent unheard
}

void SceneObject::MoveInPlaceBelow(SceneObject* argParent)
{
    // Taken before the move, since these world values depend on the parent.
    const Vector3 position = transform->Position();
    const float rotation = transform->Rotation();
    const Vector3 scale = transform->WorldScale();
    const Vector2 size = rectTransform ? rectTransform->Size() : Vector2{};
    StandBelow(TakeOut(), argParent);

    // The local scale is the world scale divided by the parent's: 6 below a parent of 3 becomes 2.
    // Without a parent the divisor is 1.
    const Vector3 above = argParent ? argParent->transform->WorldScale() : Vector3{1, 1, 1};
    const Vector3 own = transform->LocalScale();
    // Below a flattened parent it keeps its own scale, to be there when the parent grows.
    const auto divide = [](float value, float by, float otherwise) {
        return by == 0 ? otherwise : value / by;
    };
    transform->SetLocalScale(
        {divide(scale.x, above.x, own.x), divide(scale.y, above.y, own.y), divide(scale.z, above.z, own.z)});
    transform->SetRotation(rotation);
    if (rectTransform) {
        rectTransform->SetSizeAlong(RectTransform::Axis::Horizontal, size.x);
        rectTransform->SetSizeAlong(RectTransform::Axis::Vertical, size.y);
    }
    // Put back last, so that nothing the scale, rotation or size did to the position remains.
    transform->SetPosition(position);
}

std::vector<Ref<SceneObject>> SceneObject::Children() const
{
    // A list of its own, so callers can go through it while children are added, moved or
    // destroyed.
    std::vector<Ref<SceneObject>> list;
    list.reserve(children.size());
    for (const auto& child : children)
        list.emplace_back(*child);
    return list;
}

// Takes one name per step: "a/b" looks for "a" here and then for "b" below it. If several children
// are called "a", the next one is tried when the first has no "b". Inactive children are found
// too.
SceneObject* SceneObject::FindChild(std::string_view path) const
{
    const std::size_t slash = path.find('/');
    for (const auto& child : children) {
        if (child->name != path.substr(0, slash))
            continue;
        if (slash == path.npos)
            return child.get();
        if (SceneObject* found = child->FindChild(path.substr(slash + 1)))
            return found;
    }
    return nullptr;
}

int SceneObject::SiblingIndex() const
{
    // A dying object may already be out of the list, so its place isn't looked up.
    return isBeingDestroyed ? 0 : static_cast<int>(PlaceAmongSiblings() - Siblings().begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    if (isBeingDestroyed)
        return;
    const auto first = Siblings().begin();
    const auto from = PlaceAmongSiblings();
    // An index out of range is moved to the nearest end: 9 among four siblings becomes 3, and -1
    // becomes 0.
    const auto to = first + std::clamp(index, 0, static_cast<int>(Siblings().size()) - 1);
    // Rotating shifts those in between by one and keeps their order. In A B C D, moving D to 1
    // gives A D B C, and moving A to 2 gives B C A D.
    if (to < from)
        std::rotate(to, from, from + 1);
    else
        std::rotate(from, from + 1, to + 1);
    if (to != from)
        TellOfChildren(parent);
}

void SceneObject::MoveInFrontOfSiblings()
{
    SetSiblingIndex(static_cast<int>(Siblings().size()) - 1);
}

Component& SceneObject::Adopt(std::unique_ptr<Component> component)
{
    Component& adopted = *component;
    adopted.object = this;
    components.push_back(std::move(component));
    // In an inactive object the component just waits; FollowActivity creates it once the object
    // becomes active.
    if (isActiveInScene) {
        adopted.Create();
        adopted.FollowActivity();
    }
    return adopted;
}

void SceneObject::RemoveComponent(Component& component)
{
    if (&component == transform)
        throw std::logic_error("The place of \"" + FullPath() + "\" can't be removed.");
    // Makes a second removal do nothing.
    if (component.hasEnded || component.IsDestroyed())
        return;
    component.End();
    component.MarkDestroyed();
    // Looked up after End, so that changes to the list during End can't spoil the iterator.
    const auto place = std::ranges::find(components, &component, [](const auto& own) { return own.get(); });
    // Parked instead of deleted, because a loop further up the call stack may still hold a pointer
    // to it.
    World::Current().data->deadComponents.push_back(std::move(*place));
    components.erase(place);
}

// Own components come before those of the children, so what stands above is handled first.
void SceneObject::CollectComponents(std::vector<Component*>& found) const
{
    for (const auto& component : components)
        found.push_back(component.get());
    for (const auto& child : children)
        child->CollectComponents(found);
}

void SceneObject::MarkSubtreeBeingDestroyed()
{
    isBeingDestroyed = true;
    for (const auto& child : children)
        child->MarkSubtreeBeingDestroyed();
}

void SceneObject::MarkSubtreeDestroyed()
{
    isBeingDestroyed = true;
    isActiveInScene = false;
    for (const auto& component : components)
        component->MarkDestroyed();
    for (const auto& child : children)
        child->MarkSubtreeDestroyed();
    MarkDestroyed();
}

void SceneObject::Destroy()
{
    if (isBeingDestroyed)
        return;
    // Set first: a repeated call from a callback returns at once, and SpreadActivity now counts
    // the object as inactive, which switches off the subtree.
    isBeingDestroyed = true;
    FollowActivity({{this}});
    MarkSubtreeBeingDestroyed(); // nothing leaves it any more
    std::vector<Component*> all;
    CollectComponents(all);
    // Where the object above is just being switched off, some haven't had their turn yet.
    for (Component* component : all)
        component->FollowActivity();
    // Ending starts only after every component has followed the change of activity, so none ends
    // while another still waits for its turn.
    for (Component* component : all)
        component->End();
    MarkSubtreeDestroyed();
    // Taken out before the parent is told, so its listeners no longer find it among the children.
    // `parent` stays set and can still be used for that.
    World::Current().data->deadObjects.push_back(TakeOut());
    TellOfChildren(parent);
}

void SceneObject::DestroyAfter(float gameSeconds)
{
    World& world = World::Current();
    // Stored as a moment of game time: 3 seconds asked for at 12 are due at 15.
    world.data->lateDestructions.push_back({*this, world.Time().gameSinceStart + gameSeconds});
}

void SceneObject::DestroyChildren()
{
    // Goes through a copy, as Destroy changes the list of children. A callback of one child may
    // destroy another, so each is tested first.
    for (const Ref<SceneObject>& child : Children())
        if (child)
            child->Destroy();
}

void SceneObject::StartRoutine(std::function<bool()> step)
{
    World::Current().data->routines.push_back({*this, std::move(step)});
}

// False means that `visit` has ended the whole walk. A skipped inactive object returns true, so
// its siblings are still visited; its own subtree is left out, since nothing below it can be
// active.
bool SceneObject::Walk(Inactive inactive, const std::function<bool(const SceneObject&)>& visit) const
{
    if (inactive == Inactive::Skip && !isActiveInScene)
        return true;
    if (!visit(*this))
        return false;
    for (const auto& child : children)
        if (!child->Walk(inactive, visit))
            return false;
    return true;
}

} // namespace vorpex
