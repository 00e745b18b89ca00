// The game's levels as designers deliver them: texts in small collections, and a table of what lies where.
//
// Level indices count from 0.
#pragma once

#include "engine/bubbles/BubbleAttributes.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/DataAsset.h"

#include <optional>
#include <set>
#include <string>
#include <vector>

namespace vorpex
{

/// Level texts in a row. A data file may hold them as JSON objects too, or name "files" below assets/ that
/// hold one each.
class BubbleLevelMiniCollection : public DataAsset
{
public:
    std::vector<std::string> levels;
    void Describe(FieldVisitor& fields) override;
    void OnLoaded() override;

private:
    std::vector<std::string> files; // with a level each
};

/// Which mini collection holds which levels, both ends included.
struct BubbleLevelCollectionLibraryItem {
    std::string pathToLevelCollection;
    int startLevelIndex = 0;
    int endLevelIndex = 0;
    void Describe(FieldVisitor& fields);
};

/// From which level on a kind of bubble may be met: `{ "SpecialRadius": 12 }`.
class BubbleTypeUnlockLevels
{
public:
    /// -1 for a kind that isn't listed.
    int GetUnlockLevelForBubbleType(BubbleType bubbleType) const;
    const OrderedMap<BubbleType, int>& bubbleTypeUnlockLevels() const;
    std::string bubbleTypeUnlockLevelsJSON;

private:
    mutable OrderedMap<BubbleType, int> unlockLevels; // made of the text when first asked for
};

class BubbleLevelCollectionLibrary : public DataAsset, public BubbleTypeUnlockLevels
{
public:
    std::vector<BubbleLevelCollectionLibraryItem> levelCollections;
    std::vector<int> challengeLevels;

    bool IsChallengeLevel(int levelIndex) const;
    /// The first item that covers the level; null when none does.
    const BubbleLevelCollectionLibraryItem* GetLibraryItemForLevelIndex(int levelIndex) const;

    /// Designers' command: reads all levels anew.
    void RecalculateChallengeAndUnlockLevels();
    void ClearChallengeLevels();

    std::vector<std::string> FindMistakes() const override;
    void Describe(FieldVisitor& fields) override;

private:
    mutable std::optional<std::set<int>> challengeLevelsSet;
};

/// What the level design tools work on.
class BubbleLevelCollection : public DataAsset, public BubbleTypeUnlockLevels
{
public:
    std::vector<std::string> candidateLevels;
    std::vector<std::string> acceptedLevels;
    std::vector<std::string> rejectedLevels;
    std::vector<int> challengeLevels; // places in acceptedLevels

    std::vector<std::string>& GetGameLevels() { return acceptedLevels; }
    bool IsChallengeLevel(int position) const;
    /// Adds the position to `challengeLevels` if the level is one.
    void SetLevelMetaData(int position, std::string_view levelJson);

    static std::optional<JsonObject> TryDeserializeLevelData(std::string_view text);
    static bool TryAddChallengeLevelData(const JsonObject& level, std::vector<int>& collection, int position);

    void Describe(FieldVisitor& fields) override;

private:
    mutable std::optional<std::set<int>> challengeLevelsSet;
};

/// One level with the settings that generated it, for the level design tools.
class BubbleLevelSerialized : public DataAsset
{
public:
    std::string serializedLevelData;
    std::string serializedGeneratorData;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
