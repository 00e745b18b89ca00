// What the maps of all events have in common.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

class DOVPlayfieldSpacingValues;
class Template;

/// Where a blocker goes that would stand in an excluded range: to the next regular place, or right behind the
/// range.
enum class BlockerExclusionMode { SkipPosition, NextLevel };
VORPEX_ENUM_NAMES(BlockerExclusionMode, SkipPosition, NextLevel);

/// Level numbers, both included.
struct BlockerExcludeRange {
    int startLevel = 0;
    int endLevel = 0;
    void Describe(FieldVisitor& fields);
};

enum class BlockerState {
    NotStarted,
    InProgress, // the player stands before it, and its timer runs
    Completed   // open, until it moves on
};

class DOVSagaMapDefinitions : public DataAsset
{
public:
    float defaultNodeFontSize = 12;
    float reducedNodeFontSize = 9;
    int reducedNodeFontSizeLevelStart = 1000;
    std::shared_ptr<Template> nodeButton;
    std::shared_ptr<Template> nodeButtonBadge;
    std::shared_ptr<Template> nodeButtonDecoration;
    std::shared_ptr<Template> nodeMarkerTemplate;
    std::shared_ptr<Template> sagaMapBlockerTemplate;
    int blockerLevelsDistance = 0; // 0: no blocker
    BlockerExclusionMode blockerExclusionMode = BlockerExclusionMode::NextLevel;
    std::vector<BlockerExcludeRange> excludedBlockerLevels; // ascending
    std::shared_ptr<DOVPlayfieldSpacingValues> playfieldSpacingValues;
    float orthgraphicCameraSizingConstant = 12;

    virtual int GetBlockerLevelsDistance() const { return blockerLevelsDistance; }
    virtual BlockerExclusionMode GetBlockerExclusionMode() const { return blockerExclusionMode; }
    virtual std::vector<BlockerExcludeRange> GetBlockerExcludeLevels() const { return excludedBlockerLevels; }
    /// The next level above this one that the blocker guards; -1 when there is no blocker.
    int GetBlockerTargetLevel(int highestLevel) const;
    float GetNodeFontSize(int levelNumber) const;

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};

} // namespace vorpex
