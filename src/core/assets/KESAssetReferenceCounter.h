// Reference counts for assets, which are freed shortly after their last user releases them.
#pragma once

#include "core/time/KESTimerManager.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/TypeName.h"
#include "platform/scene/World.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>

namespace vorpex
{

struct KESAssetReferenceBase {
    int refCount = 0;
    std::string refKey;
    double destroyTimestamp = 0; // real seconds since the start
};

/// A file may be loaded as several types (a picture as texture and as sprite); each is counted separately.
inline std::string AssetReferenceKey(std::type_index family, const std::string& path)
{
    return path + " as " + TypeName(family);
}

/// An object that is loaded again within the delay is still there: one view may replace another that shows
/// the same picture.
template <class Reference> class KESAssetReferenceCounter : public Referable
{
public:
    static constexpr float DEFAULT_FRAME_BEFORE_DESTRUCTION = 0.1f; // seconds
    using ReferencePtr = std::shared_ptr<Reference>;

    explicit KESAssetReferenceCounter(
        std::function<void(Reference&)> argDoDestroyDelegate,
        float argTimeBeforeReferenceDestruction = DEFAULT_FRAME_BEFORE_DESTRUCTION)
        : timeBeforeReferenceDestruction(argTimeBeforeReferenceDestruction),
          doDestroyDelegate(std::move(argDoDestroyDelegate))
    {
    }

    /// Null, and nothing counted, for an unknown key.
    ReferencePtr GetReferenceAndIncrementForKey(const std::string& key)
    {
        const ReferencePtr* reference = assetReferences.Find(key);
        if (!reference)
            return nullptr;
        ++(*reference)->refCount;
        return *reference;
    }
    /// Stores the reference with one user. Does nothing when the key exists already.
    void AddReferenceForKey(const std::string& key, const ReferencePtr& reference)
    {
        if (assetReferences.contains(key))
            return;
        reference->refKey = key;
        reference->refCount = 1;
        assetReferences[key] = reference;
    }
    void DecrementReferenceForKey(const std::string& key)
    {
        const ReferencePtr* found = assetReferences.Find(key);
        if (!found || --(*found)->refCount != 0)
            return;
        const ReferencePtr reference = *found;
        reference->destroyTimestamp = Now() + timeBeforeReferenceDestruction;
        std::erase(oldAssetReferences, reference);
        oldAssetReferences.push_back(reference);
        if (KESTimerManager::instance)
            StartTimer();
        else
            DestroyOldReferences(reference->destroyTimestamp); // without timers nothing would do it later
    }
    int Count() const { return static_cast<int>(assetReferences.size()); }
    void ExecuteForEachReference(const std::function<void(Reference&)>& action)
    {
        for (const auto& [key, reference] : assetReferences)
            action(*reference);
    }

private:
    static double Now() { return World::Exists() ? World::Current().Time().sinceStart : 0; }

    void StartTimer()
    {
        if (!destructionCheckTimer || timerManager != KESTimerManager::instance) {
            timerManager = KESTimerManager::instance;
            for (const ReferencePtr& waiting : oldAssetReferences) // by the clock of an earlier world
                waiting->destroyTimestamp =
                    std::min(waiting->destroyTimestamp, Now() + timeBeforeReferenceDestruction);
            destructionCheckTimer = std::make_shared<KESIntervalTimer>(
                timeBeforeReferenceDestruction,
                Bind<&KESAssetReferenceCounter::DestructionTimerHandler>(*this));
        }
        destructionCheckTimer->Start();
    }
    void DestructionTimerHandler()
    {
        DestroyOldReferences(Now());
        if (!oldAssetReferences.empty())
            return;
        destructionCheckTimer->Pause();
        destructionCheckTimer->SetTime(0); // the next check is a whole interval after the next release
    }
    void DestroyOldReferences(double now)
    {
        while (!oldAssetReferences.empty()) {
            const ReferencePtr oldest = oldAssetReferences.front();
            if (oldest->refCount <= 0 && now < oldest->destroyTimestamp)
                return; // all behind it were released later
            oldAssetReferences.pop_front();
            if (oldest->refCount > 0)
                continue; // in use again
            assetReferences.erase(oldest->refKey);
            doDestroyDelegate(*oldest);
        }
    }

    float timeBeforeReferenceDestruction;
    std::function<void(Reference&)> doDestroyDelegate;
    OrderedMap<std::string, ReferencePtr> assetReferences;
    std::deque<ReferencePtr> oldAssetReferences; // unused, in the order of their last release
    std::shared_ptr<KESIntervalTimer> destructionCheckTimer;
    Ref<KESTimerManager> timerManager; // the one that knows the timer
};

} // namespace vorpex
