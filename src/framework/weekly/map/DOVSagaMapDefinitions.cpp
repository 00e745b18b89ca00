/*
 * Holds the settings that event maps share and works out two things from them: where the next
 * blocker stands and how large a node's number is drawn. The blocker rule reads its settings
 * through the virtual getters, so a subclass can replace them, while Describe and FindMistakes
 * deal with the plain fields.
 */
#include "framework/weekly/map/DOVSagaMapDefinitions.h"

#include "framework/map/DOVPlayfieldSpacingValues.h"
#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVSagaMapDefinitions);

int DOVSagaMapDefinitions::GetBlockerTargetLevel(int highestLevel) const
{
    const int distance = GetBlockerLevelsDistance();
    if (distance <= 0)
        return -1;
    // Regular places are one above each multiple of the distance. With a distance of 5, level 7
    // has index 6 and gives (6 / 5 + 1) * 5 + 1 = 11.
    const auto placeAfter = [distance](int levelIndex) { return (levelIndex / distance + 1) * distance + 1; };
    int target = placeAfter(highestLevel - 1);
    // One pass is enough only because the ranges ascend: a target pushed out of one range can
    // still be caught by a later one. With a distance of 5 and the range 10 to 12, target 11
    // becomes 16 with SkipPosition and 13 with NextLevel.
    for (const BlockerExcludeRange& range : GetBlockerExcludeLevels())
        if (range.startLevel <= target && target <= range.endLevel)
            target = GetBlockerExclusionMode() == BlockerExclusionMode::SkipPosition
                         ? placeAfter(range.endLevel)
                         : range.endLevel + 1;
    return target;
}

float DOVSagaMapDefinitions::GetNodeFontSize(int levelNumber) const
{
    return levelNumber < reducedNodeFontSizeLevelStart ? defaultNodeFontSize : reducedNodeFontSize;
}

void BlockerExcludeRange::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, startLevel, endLevel);
}

void DOVSagaMapDefinitions::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, nodeMarkerTemplate, playfieldSpacingValues);
    VORPEX_FIELDS(fields, defaultNodeFontSize, reducedNodeFontSize, reducedNodeFontSizeLevelStart, nodeButton,
                  nodeButtonBadge, nodeButtonDecoration, sagaMapBlockerTemplate, blockerLevelsDistance,
                  blockerExclusionMode, excludedBlockerLevels, orthgraphicCameraSizingConstant);
}

std::vector<std::string> DOVSagaMapDefinitions::FindMistakes() const
{
    if (blockerLevelsDistance > 0 && !sagaMapBlockerTemplate)
        return {"a blockerLevelsDistance needs a sagaMapBlockerTemplate"};
    return {};
}

} // namespace vorpex
