// References to things that may vanish: scene objects, components, receivers of callbacks.
#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <memory>
#include <stdexcept>
#include <type_traits>

namespace vorpex
{

/// Thrown by `->` on a reference whose object is gone or was never set.
struct MissingReference : std::runtime_error {
    MissingReference() : std::runtime_error("The object of this reference is missing or was destroyed.") {}
};

/// Base of everything that a Ref or a listener may point at. References to an object don't follow its copies.
class Referable
{
public:
    Referable() = default;
    Referable(const Referable&) {}
    Referable& operator=(const Referable&) { return *this; }
    virtual ~Referable()
    {
        if (life)
            *life = false;
    }

    bool IsDestroyed() const { return life && !*life; }

    /// A flag, shared by all references to the object, that is true until the object is destroyed.
    std::shared_ptr<const bool> Life() const
    {
        if (!life)
            life = std::make_shared<bool>(true);
        return life;
    }

protected:
    /// From now on every reference tests false, though the memory may stay until the end of the frame.
    void MarkDestroyed()
    {
        // Shared by all objects that never had a reference.
        static const auto dead = std::make_shared<bool>(false);
        if (life)
            *life = false;
        else
            life = dead;
    }

private:
    mutable std::shared_ptr<bool> life;
};

template <class T> const Referable& AsReferable(const T& object)
{
    if constexpr (std::is_base_of_v<Referable, T>)
        return object;
    else
        return dynamic_cast<const Referable&>(object); // an interface of a component
}

/// A pointer that tests false once its object is destroyed. T may be an interface that a Referable
/// implements.
template <class T> class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& target) : object(&target), life(AsReferable(target).Life()) {}
    Ref(T* target)
    {
        if (target)
            *this = Ref(*target);
    }
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : object(other.Get()), life(other.life)
    {
    }

    /// The object, or null when there is none any more.
    T* Get() const { return life && *life ? object : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (T* target = Get())
            return *target;
        throw MissingReference();
    }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

private:
    template <class U> friend class Ref;
    T* object = nullptr;
    std::shared_ptr<const bool> life;
};

} // namespace vorpex
