#pragma once

#include "platform/base/Listener.h"

namespace vorpex
{

/// Asks the player to rate the game where the store's own prompt isn't used.
class KESIAppRaterUIProvider
{
public:
    /// Whether the player wants to rate, and whether they don't want to be asked again.
    using OnDismissed = Listener<bool, bool>;

    virtual ~KESIAppRaterUIProvider() = default;
    virtual void ShowInGameAppRaterPrompt(OnDismissed onDismissed) = 0;
};

} // namespace vorpex
