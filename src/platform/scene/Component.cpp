/*
 * Takes components through their callbacks and keeps the tables that make them by name or by
 * class. Create, FollowActivity and End check a flag first, so a repeated call does nothing.
 * FollowActivity compares IsActive with the last state it announced, and on activation it also
 * enters the component in the world's start and step lists. Registration fills the tables that
 * creation by name, copying and naming look up.
 */
#include "platform/scene/Component.h"

#include "platform/base/TypeName.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/WorldData.h"

#include <map>
#include <unordered_map>
#include <utility>

namespace vorpex
{
namespace
{

struct TypeTable {
    std::map<std::string, ComponentTypes::Factory, std::less<>> byName;
    std::unordered_map<std::type_index, ComponentTypes::Factory> byType;
    std::unordered_map<std::type_index, std::string> names;
};

TypeTable& Types()
{
    // Built on the first call, so registrations made by static objects in other source files find
    // it ready in whatever order they run.
    static TypeTable table;
    return table;
}

} // namespace

Transform& Component::GetTransform() const
{
    return object->GetTransform();
}

RectTransform& Component::GetRectTransform() const
{
    if (RectTransform* rect = object->GetRectTransform())
        return *rect;
    throw std::logic_error("\"" + object->FullPath() + "\" is no interface object and has no rectangle.");
}

void Component::SetEnabled(bool isEnabled)
{
    enabled = isEnabled;
    // Before Create only the flag changes, so OnEnabled can't come ahead of OnCreated.
    if (wasCreated)
        FollowActivity();
}

bool Component::IsActive() const
{
    return enabled && !hasEnded && !IsDestroyed() && object && object->IsActiveInScene();
}

void Component::RequestFrames()
{
    wantsFrames = true;
    // In a constructor this is still false: the wish is only noted, and FollowActivity joins the
    // lists later.
    if (isEnabledInScene)
        JoinStepLists();
}

void Component::RequestFixedSteps()
{
    wantsFixedSteps = true;
    if (isEnabledInScene)
        JoinStepLists();
}

void Component::Create()
{
    if (wasCreated || hasEnded)
        return;
    wasCreated = true;
    GuardedCall(*this, "OnCreated", [this] { OnCreated(); });
}

void Component::FollowActivity()
{
    const bool isActiveNow = IsActive();
    if (isEnabledInScene == isActiveNow)
        return;
    // Stored before the callbacks, since these may call SetEnabled. Switching off inside OnEnabled
    // then finds true against false and calls OnDisabled.
    isEnabledInScene = isActiveNow;
    if (!isActiveNow) {
        GuardedCall(*this, "OnDisabled", [this] { OnDisabled(); });
        return;
    }
    if (!wasStarted)
        World::Current().data->waitingForStart.push_back(this);
    JoinStepLists();
    GuardedCall(*this, "OnEnabled", [this] { OnEnabled(); });
}

void Component::End()
{
    // With hasEnded set, IsActive is false for good, so FollowActivity can only switch off, and
    // OnDisabled comes before OnDestroyed.
    if (std::exchange(hasEnded, true))
        return;
    FollowActivity();
    if (wasCreated)
        GuardedCall(*this, "OnDestroyed", [this] { OnDestroyed(); });
}

void Component::JoinStepLists()
{
    World::Data& world = *World::Current().data;
    if (wantsFrames && !isInFrameList)
        world.frameList.push_back(this);
    if (wantsFixedSteps && !isInFixedList)
        world.fixedList.push_back(this);
    // These flags keep a component from entering a list twice when it is switched on again.
    isInFrameList |= wantsFrames;
    isInFixedList |= wantsFixedSteps;
}

void ComponentTypes::Register(std::string_view name, std::type_index type, Factory factory)
{
    // A taken name throws before the tables by class are touched, so the first registration stays
    // whole.
    if (!Types().byName.emplace(name, factory).second)
        throw std::logic_error("Two components are registered as " + std::string(name) + ".");
    Types().byType[type] = factory;
    Types().names[type] = name;
}

void ComponentTypes::RegisterUnnamed(std::type_index type, Factory factory)
{
    // Unlike Register, this keeps a factory the class already has.
    Types().byType.emplace(type, factory);
}

std::unique_ptr<Component> ComponentTypes::Create(std::string_view name)
{
    const auto found = Types().byName.find(name);
    return found == Types().byName.end() ? nullptr : found->second();
}

ComponentTypes::Factory ComponentTypes::FactoryOf(const Component& component)
{
    // typeid sees the object's actual class, so an unregistered subclass isn't mistaken for its
    // registered base.
    const auto found = Types().byType.find(typeid(component));
    return found == Types().byType.end() ? nullptr : found->second;
}

std::string ComponentTypes::NameOf(const Component& component)
{
    const auto found = Types().names.find(typeid(component));
    return found == Types().names.end() ? TypeName(typeid(component)) : found->second;
}

std::vector<std::string> ComponentTypes::Names()
{
    std::vector<std::string> names;
    for (const auto& [name, factory] : Types().byName)
        names.push_back(name);
    return names;
}

Component* FindComponentOnObject(SceneObject& object, const std::function<bool(Component&)>& matches)
{
    for (const auto& component : object.Components())
        if (matches(*component))
            return component.get();
    return nullptr;
}

} // namespace vorpex
