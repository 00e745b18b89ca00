// Building blocks of the tweener classes: factories, targets, and start and end values.
#pragma once

#include "core/containers/KESPool.h"
#include "core/tween/KESTweenerBase.h"

#include <memory>

namespace vorpex
{

/// A tweener that writes into a target. Once the target is destroyed, the tween runs on and writes nothing.
template <class T> class KESITargetTweener
{
public:
    virtual ~KESITargetTweener() = default;
    T* Target() const { return target.Get(); }

protected:
    Ref<T> target;
};

/// A tweener that goes from one value to another; both may be changed while it runs.
template <class T> class KESIValueTweener
{
public:
    virtual ~KESIValueTweener() = default;
    virtual T From() const { return from; }
    virtual void SetFrom(T argFrom) { from = argFrom; }
    virtual T To() const { return to; }
    virtual void SetTo(T argTo) { to = argTo; }
    /// The value written last. It stays readable after the run.
    virtual T Value() const { return value; }

protected:
    T from{};
    T to{};
    T value{};
};

/// Gives the tweener class `Kind` its two factories. `Own` are the argument types of its Init, which
/// TweenSettings follow. The new tweener doesn't run until Start is called.
template <class Kind, class Base, class... Own> class TweenerKind : public Base
{
public:
    /// Keeps its target and callbacks after its run and can be started again.
    static std::shared_ptr<Kind> Create(Own... own, const TweenSettings& settings = {})
    {
        auto tweener = std::make_shared<Kind>();
        tweener->Init(std::move(own)..., settings);
        return tweener;
    }
    /// For a single run: when the manager drops it, it clears its callbacks and, in most classes, its target.
    static std::shared_ptr<Kind> GetPooledTween(Own... own, const TweenSettings& settings = {})
    {
        auto tweener = Pool().Fetch();
        tweener->Init(std::move(own)..., settings);
        return tweener;
    }
    void ReturnToPool() override
    {
        this->CleanupTweenForReuse();
        Pool().Return(std::static_pointer_cast<Kind>(this->shared_from_this()));
    }

private:
    static KESPool<std::shared_ptr<Kind>>& Pool()
    {
        static KESPool<std::shared_ptr<Kind>> pool([] { return std::make_shared<Kind>(); }, {},
                                                   [](const auto& tweener) { tweener->MarkAsPooled(); });
        return pool;
    }
};

/// A kind that writes a value between its two ends into its target. The eased factor is clamped: no easing
/// leads beyond the ends.
template <class Kind, class Base, class Value, class T, class... Own>
class TargetValueTweener : public TweenerKind<Kind, Base, Value, Value, Ref<T>, Own...>,
                           public KESITargetTweener<T>
{
public:
    void Init(Value argFrom, Value argTo, Ref<T> argTarget, const TweenSettings& settings = {})
    {
        Base::Init(settings);
        this->from = argFrom;
        this->to = argTo;
        this->target = std::move(argTarget);
    }

protected:
    void PerformTween(float tweenFactor, bool /*isFinished*/) final
    {
        if (!this->target)
            return;
        this->value = Lerp(this->from, this->to, tweenFactor);
        Apply(*this->target);
    }
    virtual void Apply(T& argTarget) = 0;
};

} // namespace vorpex
