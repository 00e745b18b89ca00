// The two kinds of goal toast.
#pragma once

#include "framework/goals/Forward.h"
#include "framework/ui/DOVToastConfig.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

class DOVNewGoalsToastConfig : public DOVToastBaseConfig
{
public:
    Ref<RectTransform> targetGoalsIcon; // where its check mark flies to
};

class DOVGoalsProgressToastConfig : public DOVToastBaseConfig
{
public:
    DOVGoalsProgressToastConfig(std::string argText, int argGoalNumber, DOVGoalPtr argGoal);

    int goalNumber;  // the slot, counted from 1
    DOVGoalPtr goal; // may be null
    bool isPremiumGoal;

    /// False once its goal was awarded or replaced.
    bool IsStillValid() const override;
    bool operator==(const DOVGoalsProgressToastConfig& other) const;
    std::size_t GetHashCode() const;
};

} // namespace vorpex
