#pragma once

#include "platform/base/Referable.h"
#include "platform/scene/Transform.h"

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace vorpex
{

/// A named thing in the scene with components and children. Owned by its parent, or by its scene when it
/// stands at the root; everyone else holds a `Ref<SceneObject>`. Sibling order is draw and touch order: later
/// siblings stand in front.
class SceneObject final : public Referable
{
public:
    enum class Space { World, Interface };
    enum class Inactive { Skip, Include };
    enum class Pose { KeepLocal, KeepWorld };

    /// A new object as the parent's last child (on its layer), or at the root of the world.
    static SceneObject& Create(std::string argName, SceneObject* argParent = nullptr,
                               Space space = Space::World);
    ~SceneObject() override;

    const std::string& Name() const { return name; }
    void SetName(std::string argName) { name = std::move(argName); }
    /// "Root/Board/Bubble".
    std::string FullPath() const;

    /// The render layer; cameras choose layers.
    int Layer() const { return layer; }
    void SetLayer(int argLayer) { layer = argLayer; }
    void SetLayerRecursively(int argLayer);

    /// The object's own flag, as SetActive left it.
    bool IsSwitchedOn() const { return active; }
    /// True when the object and all its parents are switched on.
    bool IsActiveInScene() const { return isActiveInScene; }
    void SetActive(bool isActive);

    Transform& GetTransform() const { return *transform; }
    /// Null for a world object.
    RectTransform* GetRectTransform() const { return rectTransform; }

    SceneObject* Parent() const { return parent; }
    void SetParent(SceneObject* argParent, Pose pose = Pose::KeepWorld);
    std::size_t ChildCount() const { return children.size(); }
    SceneObject& Child(std::size_t index) const { return *children.at(index); }
    /// A snapshot, so children may be added or destroyed while it is iterated.
    std::vector<Ref<SceneObject>> Children() const;
    SceneObject* FindChild(std::string_view path) const; // "Panel/Title"; null when there is none
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // clamped
    void MoveBehindSiblings() { SetSiblingIndex(0); }
    void MoveInFrontOfSiblings();

    /// Adds a component and calls its OnCreated, if the object is active, before returning.
    template <class T> T& AddComponent()
    {
        [[maybe_unused]] static const bool canBeCopied = [] {
            ComponentTypes::RegisterUnnamed(
                typeid(T), []() -> std::unique_ptr<Component> { return std::make_unique<T>(); });
            return true;
        }();
        auto component = std::make_unique<T>();
        T& added = *component;
        Adopt(std::move(component));
        return added;
    }
    Component& Adopt(std::unique_ptr<Component> component);
    void RemoveComponent(Component& component);

    /// The first component of a class or interface; null when there is none.
    template <class T> T* GetComponent() const
    {
        for (const auto& component : components)
            if (T* found = dynamic_cast<T*>(component.get()))
                return found;
        return nullptr;
    }
    template <class T> T& GetOrAddComponent()
    {
        T* found = GetComponent<T>();
        return found ? *found : AddComponent<T>();
    }
    /// On this object or the nearest parent that has one.
    template <class T> T* GetComponentInParents() const
    {
        for (const SceneObject* object = this; object; object = object->parent)
            if (T* found = object->GetComponent<T>())
                return found;
        return nullptr;
    }
    /// On this object and below, parents first, in sibling order.
    template <class T> std::vector<T*> GetComponentsInChildren(Inactive inactive = Inactive::Skip) const
    {
        std::vector<T*> found;
        Walk(inactive, [&found](const SceneObject& object) {
            for (const auto& component : object.components)
                if (T* match = dynamic_cast<T*>(component.get()))
                    found.push_back(match);
            return true;
        });
        return found;
    }
    template <class T> T* GetComponentInChildren(Inactive inactive = Inactive::Skip) const
    {
        T* found = nullptr;
        Walk(inactive, [&found](const SceneObject& object) { return !(found = object.GetComponent<T>()); });
        return found;
    }
    std::span<const std::unique_ptr<Component>> Components() const { return components; }

    /// Marks the whole subtree dead at once and frees it at the end of the frame. Twice is harmless.
    void Destroy();
    void DestroyAfter(float gameSeconds);
    void DestroyChildren();

    /// A deep copy beside it or under another parent; references inside the copy point into the copy.
    /// Callbacks that code added are not copied.
    SceneObject& Clone(SceneObject* argParent = nullptr) const;

    /// Calls `step` once a frame, starting with the next, until it returns false or this object is destroyed.
    void StartRoutine(std::function<bool()> step);

private:
    friend class Blueprint;
    friend class Component;
    friend class Template;
    friend class Transform;
    friend class TemplateReader;
    friend class RectTransform;
    friend class World;
    using Owned = std::vector<std::unique_ptr<SceneObject>>;

    /// The new object isn't part of a scene, and gets no callbacks, until it is attached.
    SceneObject(std::string argName, Space space);
    /// Visits this object and its descendants until the visitor answers false.
    bool Walk(Inactive inactive, const std::function<bool(const SceneObject&)>& visit) const;

    static SceneObject& Attach(std::unique_ptr<SceneObject> object, SceneObject* argParent);
    /// Puts new objects at the root of the world: all exist before the first gets its callbacks.
    static void AttachAll(Owned objects);
    void StandBelow(std::unique_ptr<SceneObject> self, SceneObject* argParent);
    void MoveInPlaceBelow(SceneObject* argParent);
    std::unique_ptr<SceneObject> TakeOut(); // of the list that owns it
    Owned& Siblings() const;                // the list that owns this object
    Owned::iterator PlaceAmongSiblings() const;
    static void FollowActivity(std::span<SceneObject* const> objects);
    void SpreadActivity(bool isParentActive, std::vector<Component*>& changed);
    static void TellOfChildren(SceneObject* argParent);
    void CollectComponents(std::vector<Component*>& found) const;
    void MarkSubtreeBeingDestroyed();
    void MarkSubtreeDestroyed();

    std::string name;
    int layer = 0;
    bool active = true;
    bool isActiveInScene = false; // kept up to date for the whole tree
    bool isInWorld = false;       // stands at the root of the world
    bool isBeingDestroyed = false;
    Transform* transform = nullptr;         // the first of the components
    RectTransform* rectTransform = nullptr; // the same, for an interface object
    SceneObject* parent = nullptr;
    std::vector<std::unique_ptr<SceneObject>> children;
    std::vector<std::unique_ptr<Component>> components;
};

} // namespace vorpex
