// A phase is one named step in the making of a board. A list of them is a recipe for levels.
#pragma once

#include "engine/Forward.h"
#include "platform/base/Geometry.h"

#include <functional>
#include <string>
#include <variant>

namespace vorpex
{

/// Never changes once it is in the registry, so all threads can share it.
struct Phase {
    std::string subGroupText; // of the drop-down that offers it; empty for a button of its own
    std::string buttonName;
    std::string key; // what recipes store
    std::function<void(BubbleBoard&)> action;
    std::string description;
    /// When set, a click runs this in place of the phase: it asks the designer for more first.
    std::function<void()> onClickAction;
    Color buttonBgColor;

    /// Runs the action, then removes what lies below the parameters' `maxHeight`.
    void ExecuteOnBoard(BubbleBoard& board) const;
    std::string GetLongDescription(std::string_view extraPrefix) const;
};

using PhasePtr = std::shared_ptr<const Phase>;
using PhaseList = std::vector<PhasePtr>;

/// Phases that share one button with a drop-down.
struct PhaseSubGroup {
    std::string baseText;
    std::vector<std::string> itemNames;
    PhaseList itemPhases;
};

/// One family of phases, as the generator's panel shows it.
struct PhaseGroup {
    std::string title;
    int bgColorIndex = 0;
    std::vector<std::variant<PhasePtr, PhaseSubGroup>> children;

    /// Phases in a row with the same `subGroupText` form a sub-group.
    void AddPhase(const PhasePtr& phase);
};

} // namespace vorpex
