#pragma once

#include "platform/base/FieldList.h"

namespace vorpex
{

/// The ranges in which a generated level must lie to be kept. All bounds are included.
struct GeneratorExportParams {
    int minNumBubbles = 50;
    int minLevelHeight = 15; // in rows
    int minNumColors = 3;
    float minAvgGroupSize = 1.5f;
    int minSolutionLength = 10;
    float minSolutionLengthRatio = 0.25f;
    float minPopDropRatio = 0.15f;
    int maxNumBubbles = 500;
    int maxLevelHeight = 100;
    int maxNumColors = 6;
    float maxAvgGroupSize = 15;
    int maxSolutionLength = 35; // also the good bot's shot limit
    float maxSolutionLengthRatio = 1;
    float maxPopDropRatio = 1;

    /// Calls `fields(name, value)` for each bound.
    void DescribeValues(auto& fields)
    {
        VORPEX_FIELDS(fields, minNumBubbles, minLevelHeight, minNumColors, minAvgGroupSize, minSolutionLength,
                      minSolutionLengthRatio, minPopDropRatio, maxNumBubbles, maxLevelHeight, maxNumColors,
                      maxAvgGroupSize, maxSolutionLength, maxSolutionLengthRatio, maxPopDropRatio);
    }
};

} // namespace vorpex
