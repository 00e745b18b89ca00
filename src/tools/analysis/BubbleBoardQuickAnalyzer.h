// The first test of a generated level: its shape, without playing it.
#pragma once

#include "engine/Forward.h"
#include "platform/base/Format.h"
#include "tools/analysis/GeneratorExportParams.h"

#include <string>

namespace vorpex::BubbleBoardQuickAnalyzer
{

/// How many times as many bubbles one half of the board may hold as the other.
inline constexpr float MAXIMUM_LOPSIDEDNESS = 4;

bool DoesLevelPass(const BubbleBoard& board, const GeneratorExportParams& exportParams);

/// Why this thread's last level failed, here or in the analyzer's test. A level that passes leaves it.
const std::string& lastRejectionReason();
void LogRejectReason(std::string reason);

/// Notes the reason when the measure lies outside. NaN passes: there is nothing to judge.
template <class Number> bool IsInRange(std::string_view measure, Number value, Number lowest, Number highest)
{
    const bool isOutside = value < lowest || value > highest;
    if (isOutside)
        LogRejectReason(Format("Throwing out level, {0} of {1} is outside valid range of [{2},{3}]", measure,
                               value, lowest, highest));
    return !isOutside;
}

} // namespace vorpex::BubbleBoardQuickAnalyzer
