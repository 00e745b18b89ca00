#pragma once

#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// For a game whose blocker changes with the event: it derives from this and from DOVSagaMapBlocker.
class DOVSagaMapBlockerTheme : public DataAsset
{
};

} // namespace vorpex
