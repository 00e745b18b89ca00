#pragma once

#include "platform/base/Listener.h"

namespace vorpex
{

/// Starts the back end that crash reports, app analytics and the remote configuration share.
class KESFirebaseHandler
{
public:
    /// Call it once the player has consented. After a failure, whatever waits for it isn't started in this
    /// run.
    static void Initialize();
    /// Any thread may ask.
    static bool isFirebaseInitialized();
    /// A listener that is added once the back end is ready is never called: ask first.
    static void AddOnFirebaseInitializedListener(Listener<> listener);

    /// For a new run within one process.
    static void Reset();
};

} // namespace vorpex
