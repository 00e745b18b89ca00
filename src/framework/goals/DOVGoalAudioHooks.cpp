/*
 * Gives callers the goals manager's sounds, or one shared default set when there is no manager or
 * it has none.
 */
#include "framework/goals/DOVGoalAudioHooks.h"

#include "framework/goals/DOVGoalsManager.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVGoalAudioHooks);

DOVGoalAudioHooks& DOVGoalAudioHooks::Sounds()
{
    // Static, since the reference handed out must outlive this call.
    static DOVGoalAudioHooks silence;
    const Ref<DOVGoalsManager> goals = DOVGoalsManager::instance;
    return goals && goals->audioHooks ? *goals->audioHooks : silence;
}

void DOVGoalAudioHooks::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, progressToast, goalFlip, premiumGoalFlip, goalAwarded, goalBonus, newGoalsNotify,
                  newGoalsFlyUp);
}

} // namespace vorpex
