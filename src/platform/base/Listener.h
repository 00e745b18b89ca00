// The one callback type for events, buttons, timers, tweens and answers from outside.
#pragma once

#include "platform/base/Referable.h"

namespace vorpex
{

/// A callable that knows its owner and is skipped once the owner is gone.
/// Two listeners equal each other when they were bound to the same object and method,
/// or when one lambda listener is a copy of the other. A callable may replace or destroy the listener that is
/// calling it.
template <class... Args> class Listener
{
public:
    Listener() = default;
    Listener(std::nullptr_t) {}

    /// A callable without owner: always called.
    template <class Callable>
        requires(std::invocable<const Callable&, Args...> &&
                 !std::same_as<std::remove_cvref_t<Callable>, Listener> &&
                 !requires { typename std::remove_cvref_t<Callable>::IsBoundMethod; })
    Listener(Callable callable)
    {
        Function function(std::move(callable));
        if (function)
            call = std::make_shared<const Function>(std::move(function));
        method = call.get();
    }

    /// A lambda that is skipped once its owner is gone, so it may safely capture the owner.
    template <class Owner, class Callable>
        requires std::invocable<const Callable&, Args...>
    Listener(Owner& owner, Callable callable) : Listener(std::move(callable))
    {
        target = &owner;
        life = AsReferable(owner).Life();
    }

    /// False for an empty listener.
    explicit operator bool() const { return call != nullptr; }
    /// True when the listener has an owner and that owner has been destroyed.
    bool IsOrphan() const { return life && !*life; }
    /// Calls it unless it is empty or its owner is gone.
    void operator()(Args... args) const
    {
        if (!call || IsOrphan())
            return;
        const auto running = call;
        (*running)(std::forward<Args>(args)...);
    }
    friend bool operator==(const Listener& a, const Listener& b)
    {
        // A new object may reuse a destroyed one's address; the life flag tells them apart.
        return a.target == b.target && a.life == b.life && a.method == b.method;
    }

    std::size_t Hash() const
    {
        return std::hash<const void*>()(target) * 31 + std::hash<const void*>()(method);
    }

private:
    template <auto Method, class Object> friend class BoundMethod;
    using Function = std::function<void(Args...)>;

    std::shared_ptr<const Function> call; // shared by all copies
    std::shared_ptr<const bool> life;
    const void* target = nullptr;
    const void* method = nullptr; // for a lambda the callable itself
};

/// What Bind returns: becomes a listener for any arguments that the method takes.
template <auto Method, class Object> class BoundMethod
{
public:
    using IsBoundMethod = void;
    explicit BoundMethod(Object* argObject) : object(argObject) {}

    template <class... Args>
        requires(std::is_void_v<Object>
                     ? std::is_invocable_v<decltype(Method), Args...>
                     : std::is_invocable_v<decltype(Method), std::add_lvalue_reference_t<Object>, Args...>)
    operator Listener<Args...>() const
    {
        static const char methodIdentity = 0;
        Listener<Args...> listener;
        if constexpr (std::is_same_v<Object, void>) {
            listener = [](Args... args) { std::invoke(Method, std::forward<Args>(args)...); };
        } else {
            listener = {*object, [receiver = object](Args... args) {
                            std::invoke(Method, *receiver, std::forward<Args>(args)...);
                        }};
        }
        listener.method = &methodIdentity;
        return listener;
    }

private:
    Object* object;
};

/// `button.onClick += Bind<&Shop::Buy>(*this);`
template <auto Method, class Object> BoundMethod<Method, Object> Bind(Object& object)
{
    return BoundMethod<Method, Object>(&object);
}

/// The same for a free or static function.
template <auto Function> BoundMethod<Function, void> Bind()
{
    return BoundMethod<Function, void>(nullptr);
}

} // namespace vorpex
