/*
 * Picks a record, asks it for a sequence and notes what was chosen. A sequence can be made ahead
 * with CacheWinningAnimation and waits until ClearCachedAnimation, while CreateRandomAnimation
 * itself draws anew at each call. The place in the turns is saved, so they can go on after a load.
 */
#include "framework/victory/DOVWinningAnimationSelector.h"

#include "core/managers/Saved.h"
#include "framework/victory/DOVWinningSequenceBase.h"

namespace vorpex
{

DOVWinningAnimationSelector::DOVWinningAnimationSelector(WinningAnimations animations,
                                                         bool argForceSequential)
    : _weightedWinningAnimations(std::move(animations))
{
    // CreateRandomAnimation uses the drawn record without testing it for null.
    std::erase(_weightedWinningAnimations.list, nullptr); // those that didn't load
    forceSequential = argForceSequential;
}

DOVWinningAnimationSelector::Sequence DOVWinningAnimationSelector::CreateRandomAnimation()
{
    if (_weightedWinningAnimations.Count() == 0)
        return nullptr;
    _cachedAnimationSO = forceSequential ? TakeNextInTurn() : _weightedWinningAnimations.GetRandomItem();
    Sequence sequence = _cachedAnimationSO->GetSequenceForAnimation();
    lastAnimationPlayedDescription =
        cachedAnimationName() + (sequence ? sequence->GetAdditionalDescription() : "");
    return sequence;
}

std::shared_ptr<DOVWinningAnimationBaseSO> DOVWinningAnimationSelector::TakeNextInTurn()
{
    // Tested on use, since the index also passes the end by itself: with three records it goes 0,
    // 1, 2, then from 3 back to 0.
    if (sequentialIndex < 0 || sequentialIndex >= _weightedWinningAnimations.Count())
        sequentialIndex = 0;
    return _weightedWinningAnimations[sequentialIndex++];
}

void DOVWinningAnimationSelector::CacheWinningAnimation()
{
    // A record without a sequence leaves this empty, so the next call draws again.
    if (!_cachedSequence)
        _cachedSequence = CreateRandomAnimation();
}

void DOVWinningAnimationSelector::ClearCachedAnimation()
{
    _cachedSequence = nullptr;
    _cachedAnimationSO = nullptr;
}

std::string DOVWinningAnimationSelector::cachedAnimationName() const
{
    return _cachedAnimationSO ? _cachedAnimationSO->AssetName() : "";
}

void DOVWinningAnimationSelector::ListSaved(Saved& save)
{
    save.AnyInt(KEY_WINNING_ANIM_INDEX, sequentialIndex);
}

} // namespace vorpex
