#pragma once

#include "framework/audio/DOVAudioHooks.h"

namespace vorpex
{

/// The sounds of the goal toasts and the goals screen.
class DOVGoalAudioHooks : public DataAsset
{
public:
    DOVAudioHook progressToast;
    DOVAudioHook goalFlip;
    DOVAudioHook premiumGoalFlip;
    std::vector<DOVAudioHook> goalAwarded; // by slot
    DOVAudioHook goalBonus;
    DOVAudioHook newGoalsNotify;
    DOVAudioHook newGoalsFlyUp;

    /// The goals manager's sounds; silent when it names none.
    static DOVGoalAudioHooks& Sounds();
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
