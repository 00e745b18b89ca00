#include "framework/daily/art/DOVDailyChallengeAudioHooks.h"

#include "framework/daily/DOVDailyChallengeManager.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVDailyChallengeAudioHooks);

DOVDailyChallengeAudioHooks& DOVDailyChallengeAudioHooks::Sounds()
{
    // Shared by all callers without hooks of their own, so Sounds() can return a reference and
    // callers need no null check. Being static, it keeps whatever is written to it.
    static DOVDailyChallengeAudioHooks silence;
    const Ref<DOVDailyChallengeManager> daily = DOVDailyChallengeManager::instance;
    return daily && daily->audioHooks ? *daily->audioHooks : silence;
}

void DOVDailyChallengeAudioHooks::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, crownAppear, crownDrop, crownMoveOnMeter, trophyEarned, trophyEarnedOnMeter,
                  dcNumberIncrease);
}

} // namespace vorpex
