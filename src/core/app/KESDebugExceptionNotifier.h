#pragma once

#include "core/managers/KESSingletonBehaviour.h"

namespace vorpex
{

/// Marks an object that shows exceptions to developers. Players must never see it, so it destroys its object
/// as soon as it is created.
class KESDebugExceptionNotifier : public KESSingletonBehaviour<KESDebugExceptionNotifier>
{
protected:
    void OnCreated() override;
};

} // namespace vorpex
