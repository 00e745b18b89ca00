#pragma once

#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimationSequence.h"

namespace vorpex
{

/// Shows the trophy of the won day's month; bronze when it has none. A game queues it after the crown that
/// earned it.
class DOVTrophyVictoryAnimationSequence : public DOVDailyChallengeVictoryAnimationSequence
{
public:
    using DOVDailyChallengeVictoryAnimationSequence::DOVDailyChallengeVictoryAnimationSequence;
    void StartSequence(Listener<> onComplete) override;
};

} // namespace vorpex
