#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// The place for signing in to a platform's game service. We use none, so the feature is off.
class KESSocialManager : public KESSingletonManagerBehaviour<KESSocialManager>
{
public:
    virtual bool socialEnabled() const { return false; }
    /// Never answers while the feature is off.
    virtual void AuthenticateUser(Listener<bool> /*onAuthenticated*/, bool /*silent*/) {}

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}
};

} // namespace vorpex
