// Drops callbacks that arrive too late.
#pragma once

#include "platform/base/Referable.h"

namespace vorpex
{

/// The owner of callbacks that belong to one attempt at a level, the latest choice or the last of three taps.
/// The calls are dropped once the next occasion begins, or when the object that holds this is gone:
///
///     desk.CountReplies({helpAsked.Renew(), openHelp});
///
/// A callback that also grants something must always run. It keeps a Ref to the occasion instead, and checks
/// that before it shows anything.
class Occasion
{
public:
    /// Begins the next occasion, and drops the callbacks of the current one.
    const Referable& Renew()
    {
        present = std::make_unique<const Referable>();
        return *present;
    }
    const Referable& Present() const { return *present; }

private:
    std::unique_ptr<const Referable> present = std::make_unique<const Referable>();
};

} // namespace vorpex
