// Short effects that are made once and used again and again.
#pragma once

#include "core/containers/KESPool.h"
#include "platform/scene/Component.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <string>

namespace vorpex
{

/// `class ScoreText : public BubblePooledEffectBase<ScoreText>` has these static members:
///     static constexpr const char* EFFECT_NAME = "ScoreText";
///     static constexpr int INITIAL_POOL_COUNT = 10;
///     static const Template* GetEffectPrefab(); // null: there are no such effects
/// The scene tells what each object is doing: "[Pooled ScoreText]".
template <class T> class BubblePooledEffectBase : public Component
{
public:
    static constexpr const char* EFFECT_NAME = "Effect";
    static constexpr int INITIAL_POOL_COUNT = 1;

    /// Makes the first ones, anew for each board. Those that are in use come back to the new pool.
    static void InitializePool()
    {
        Pool().Clear();
        if (T::GetEffectPrefab())
            Pool().Prepopulate(T::INITIAL_POOL_COUNT);
    }

    /// Returns an inactive effect; null without a template.
    static T* FetchEffectInstance()
    {
        T* effect = T::GetEffectPrefab() ? Pool().Fetch().Get() : nullptr;
        if (effect)
            static_cast<BubblePooledEffectBase*>(effect)->EnterState("Fetched", false);
        return effect;
    }

    /// Safe to call twice.
    void ReturnToPool()
    {
        if (isEffectInPool)
            return;
        EnterState("Pooled", true);
        Object().SetActive(false);
        Object().SetParent(&PoolRoot());
        OnReturnedToPool();
        Pool().Return(static_cast<T&>(*this));
    }

protected:
    virtual void OnReturnedToPool() {}

private:
    static KESPool<Ref<T>>& Pool()
    {
        static KESPool<Ref<T>> pool(
            [] {
                T* effect =
                    T::GetEffectPrefab()->template Instantiate<T>(&PoolRoot(), Template::Start::Inactive);
                if (effect)
                    static_cast<BubblePooledEffectBase*>(effect)->EnterState("New", true);
                return Ref<T>(effect);
            },
            [](const Ref<T>& effect) {
                if (effect)
                    effect->Object().Destroy();
            });
        return pool;
    }
    static SceneObject& PoolRoot()
    {
        static Ref<SceneObject> root;
        if (!root)
            root = SceneObject::Create("[" + std::string(T::EFFECT_NAME) + " Pool]");
        return *root;
    }

    void EnterState(const char* state, bool isInPool)
    {
        isEffectInPool = isInPool;
        Object().SetName("[" + std::string(state) + " " + T::EFFECT_NAME + "]");
    }

    bool isEffectInPool = true;
};

} // namespace vorpex
