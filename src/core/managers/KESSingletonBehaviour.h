// Scene objects that all other code reaches through their class.
#pragma once

#include "core/containers/KESLogger.h"
#include "core/managers/KESISaveable.h"
#include "core/managers/KESIUpdatable.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// `class KESTweenManager : public KESSingletonManagerBehaviour<KESTweenManager>`: the first object of the
/// class registers itself as `instance` when it is created; a destroyed one tests false there.
template <class T> class KESSingletonBehaviour : public Component
{
public:
    static inline Ref<T> instance;

protected:
    /// An override calls this first. Its own set-up then runs even for a second, unregistered object.
    void OnCreated() override
    {
        if (instance)
            KESLogger::LogError("Singleton object already exists!");
        else
            instance = Ref<T>(static_cast<T&>(*this));
    }
};

/// A singleton that the application manager drives, saves and loads, in its own fixed order.
template <class T>
class KESSingletonManagerBehaviour : public KESSingletonBehaviour<T>,
                                     public KESIUpdatable,
                                     public KESISaveable
{
public:
    void DoFirstUpdate() override = 0;
    void DoUpdate(const KESTimeVals& timeVals) override = 0;
};

} // namespace vorpex
