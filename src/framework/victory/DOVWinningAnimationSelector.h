#pragma once

#include "core/managers/KESISaveable.h"
#include "framework/victory/WinningAnimations.h"

namespace vorpex
{

/// Chooses the celebration for the next win. Draws by weight, or lets the animations take turns. Its owner
/// saves and loads it.
class DOVWinningAnimationSelector : public KESISaveable
{
public:
    using Sequence = std::shared_ptr<DOVWinningSequenceBase>;
    static constexpr const char* KEY_WINNING_ANIM_INDEX = "WinAnimIndex";

    // Shared by all selectors.
    static inline bool forceSequential = false;
    static inline std::string lastAnimationPlayedDescription;

    DOVWinningAnimationSelector(WinningAnimations animations, bool argForceSequential);

    /// Null when there is no animation to show.
    Sequence CreateRandomAnimation();
    /// Loads one ahead of the win, unless one is waiting.
    void CacheWinningAnimation();
    const Sequence& CachedSequence() const { return _cachedSequence; }
    void ClearCachedAnimation();
    /// The one chosen last; null after a clear.
    const std::shared_ptr<DOVWinningAnimationBaseSO>& cachedAnimationSO() const { return _cachedAnimationSO; }
    std::string cachedAnimationName() const;

    void ListSaved(Saved& save) override;

private:
    std::shared_ptr<DOVWinningAnimationBaseSO> TakeNextInTurn();

    KESWeightedList<std::shared_ptr<DOVWinningAnimationBaseSO>> _weightedWinningAnimations;
    Sequence _cachedSequence;
    std::shared_ptr<DOVWinningAnimationBaseSO> _cachedAnimationSO;
    int sequentialIndex = 0; // may lie outside the list
};

} // namespace vorpex
