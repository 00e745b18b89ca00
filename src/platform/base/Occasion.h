// Whether a late answer still counts.
#pragma once

#include "platform/base/Referable.h"

namespace vorpex
{

/// What an answer belongs to: one attempt at a level, the latest choice, the last of three taps. As its owner
/// this has the answer dropped once the next one begins, or when the object that holds this is gone:
///
///     desk.CountReplies({helpAsked.Renew(), openHelp});
///
/// An answer that also grants something keeps a Ref instead, and looks at it before it shows anything.
class Occasion
{
public:
    /// Begins the next one.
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
