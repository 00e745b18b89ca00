// A phase list as the designer sees it: equal phases in a row make one line.
#pragma once

#include "tools/generator/Phase.h"

namespace vorpex
{

struct PhaseRun {
    PhasePtr phase;
    int quantity = 0;
    int firstIndex = 0; // in the list
};

std::vector<PhaseRun> Condense(const PhaseList& phases);
/// In the runs' order, whatever their `firstIndex`.
PhaseList Expand(const std::vector<PhaseRun>& runs);
/// For logs: a numbered line with the key for each run.
std::string GetPhasesString(const PhaseList& phases);

} // namespace vorpex
