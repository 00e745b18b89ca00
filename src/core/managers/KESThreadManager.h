#pragma once

#include "core/managers/KESSingletonBehaviour.h"

#include <functional>

namespace vorpex
{

/// Brings answers from other threads to the main thread.
class KESThreadManager : public KESSingletonManagerBehaviour<KESThreadManager>
{
public:
    /// On the main thread at once, inside this call; from any other thread in the next update, in the order
    /// of the calls. Before there is a manager, every call waits for it.
    static void ExecuteOnMainThread(std::function<void()> action);

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;

protected:
    void OnCreated() override;
};

} // namespace vorpex
