// The events of a game that goals are judged by. A game adds its own kinds.
#pragma once

#include <string>

namespace vorpex
{

/// Lives for one evaluation only, so a trigger may refer to the game's state without copying it.
class DOVGoalTrigger
{
public:
    virtual ~DOVGoalTrigger() = default;
    virtual std::string GetDebugDescription() const = 0;
};

class DOVGoalTriggerGameDealt : public DOVGoalTrigger
{
public:
    std::string GetDebugDescription() const override { return "Game Dealt"; }
};

class DOVGoalTriggerGameOver : public DOVGoalTrigger
{
};

class DOVGoalTriggerGameWon : public DOVGoalTriggerGameOver
{
public:
    std::string GetDebugDescription() const override { return "Game Won"; }
};

class DOVGoalTriggerGameLost : public DOVGoalTriggerGameOver
{
public:
    std::string GetDebugDescription() const override { return "Game Lost"; }
};

/// Null for a trigger of another kind, and for none.
template <class Kind> const Kind* TriggerAs(const DOVGoalTrigger* trigger)
{
    return dynamic_cast<const Kind*>(trigger);
}

} // namespace vorpex
