#pragma once

#include "framework/audio/DOVAudioHooks.h"

namespace vorpex
{

/// The sounds of a crown's flight and of a new trophy.
class DOVDailyChallengeAudioHooks : public DataAsset
{
public:
    DOVAudioHook crownAppear;
    DOVAudioHook crownDrop;
    DOVAudioHook crownMoveOnMeter;
    DOVAudioHook trophyEarned;
    DOVAudioHook trophyEarnedOnMeter;
    DOVAudioHook dcNumberIncrease;

    /// The daily challenge manager's sounds; silent when it names none.
    static DOVDailyChallengeAudioHooks& Sounds();
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
