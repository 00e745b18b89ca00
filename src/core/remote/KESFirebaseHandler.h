// Starts the back end that crash reports, app analytics and the remote configuration share.
#pragma once

#include "platform/base/Listener.h"

namespace vorpex
{

class KESFirebaseHandler
{
public:
    /// Once the player has consented. When it fails, whatever waits for it stays unstarted in this run.
    static void Initialize();
    /// From any thread.
    static bool isFirebaseInitialized();
    /// A listener that is added once the back end is ready is never called: ask first.
    static void AddOnFirebaseInitializedListener(Listener<> argListener);

    /// For a new run within one process.
    static void Reset();
};

} // namespace vorpex
