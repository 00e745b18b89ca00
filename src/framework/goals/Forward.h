/*
 * Lets headers name the goal classes and share pointers to them without including their full
 * definitions.
 */
#pragma once

#include <memory>

namespace vorpex
{

class DOVDailyGoalsNotificationPrompt;
class DOVDealDescription;
class DOVGoal;
class DOVGoalLibrary;
class DOVGoalStatBase;
class DOVGoalTrigger;
class DOVGoalsManager;

using DOVGoalPtr = std::shared_ptr<DOVGoal>;
using DOVDealDescriptionPtr = std::shared_ptr<const DOVDealDescription>;

} // namespace vorpex
