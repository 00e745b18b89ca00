// What gives a scene object its looks and behaviour.
#pragma once

#include "platform/base/Referable.h"
#include "platform/scene/Forward.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

namespace vorpex
{

/// Callbacks arrive in this order: OnCreated (once, before the creator's next line; a template's fields are
/// set, its children exist), OnEnabled, OnStarted (once, before the first frame in which it is active),
/// OnFrame and OnFixedStep while active, OnDisabled, OnDestroyed. An object created inactive gets them when
/// first activated. An exception from a callback is logged; the next one goes on.
class Component : public Referable
{
public:
    SceneObject& Object() const { return *object; }
    Transform& GetTransform() const;
    /// The rectangle of an interface object; throws for a world object.
    RectTransform& GetRectTransform() const;

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool isEnabled);
    /// Enabled, and its object and all parents are active.
    bool IsActive() const;

    /// Designer-set fields; a subclass calls its base first.
    virtual void Describe(FieldVisitor&) {}

protected:
    virtual void OnCreated() {}
    virtual void OnStarted() {}
    virtual void OnEnabled() {}
    virtual void OnDisabled() {}
    /// Only after RequestFrames; `seconds` is scaled game time.
    virtual void OnFrame(float /*seconds*/) {}
    /// Only after RequestFixedSteps; every 0.02 s of game time.
    virtual void OnFixedStep() {}
    virtual void OnRectChanged() {}
    /// A child came, went, changed its place among its siblings or was switched on or off.
    virtual void OnChildrenChanged() {}
    virtual void OnPause(bool /*isPaused*/) {}
    virtual void OnFocus(bool /*hasFocus*/) {}
    virtual void OnQuit() {}
    virtual void OnDestroyed() {}

    /// May be called at any time, also in the constructor.
    void RequestFrames();
    void RequestFixedSteps();

private:
    friend class RectTransform;
    friend class Blueprint;
    friend class SceneObject;
    friend class TemplateReader;
    friend class World;
    void Create();
    void FollowActivity(); // calls OnEnabled or OnDisabled when IsActive has changed
    void End();            // switches it off for good
    void JoinStepLists();

    SceneObject* object = nullptr;
    bool enabled = true;
    bool wasCreated = false;
    bool wasStarted = false;
    bool hasEnded = false;         // also while it is being destroyed
    bool isEnabledInScene = false; // OnEnabled was called more recently than OnDisabled
    bool wantsFrames = false;
    bool wantsFixedSteps = false;
    bool isInFrameList = false;
    bool isInFixedList = false;
};

/// Makes components by the names that template files use, and copies of live ones.
class ComponentTypes
{
public:
    using Factory = std::unique_ptr<Component> (*)();
    /// Two classes of one name are a mistake in our own code: throws std::logic_error.
    static void Register(std::string_view name, std::type_index type, Factory factory);
    /// For components that only code adds, so that objects with them can be cloned.
    static void RegisterUnnamed(std::type_index type, Factory factory);

    /// Null for an unknown name.
    static std::unique_ptr<Component> Create(std::string_view name);
    /// Null for a class that can't be copied.
    static Factory FactoryOf(const Component& component);
    /// As in template files; the class's own name when it isn't registered.
    static std::string NameOf(const Component& component);
    static std::vector<std::string> Names();
};

/// Makes a component known to templates by its class name. In its source file:
/// `VORPEX_COMPONENT(GuideLineView);`
#define VORPEX_COMPONENT(Type) static const RegisterComponent<Type> registrationOf##Type(#Type)

/// The long form, for a name that differs from the class's.
template <class T> struct RegisterComponent {
    explicit RegisterComponent(std::string_view name)
    {
        ComponentTypes::Register(name, typeid(T),
                                 []() -> std::unique_ptr<Component> { return std::make_unique<T>(); });
    }
};

} // namespace vorpex
