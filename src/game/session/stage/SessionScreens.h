#pragma once

#include "core/managers/KESISaveable.h"
#include "core/managers/KESIUpdatable.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// What the level session asks of the owner of the full screens (BubbleScreenController), which it also
/// updates, saves and loads.
class SessionScreens : public KESIUpdatable, public KESISaveable
{
public:
    /// Nothing may be shot or swapped while the game is on its way from one state to the next.
    virtual bool IsBetweenStates() const = 0;
    /// Switches without a transition.
    virtual void ShowGameplayScreen() = 0;
    /// The first screen of a player with progress and no game in progress.
    virtual void ShowSagaMapScreen() = 0;
    virtual void OnNewGameDealt(Listener<> onDealComplete) = 0;
    virtual void OnGameResumed() = 0;
    virtual void PerformGameLostTransition() = 0;
    /// Before a deal: to the map without any popup, and on to the prize box that the level would pass over.
    virtual void MakeWayForLevel(int levelIndex, Listener<> deal) = 0;
};

} // namespace vorpex
