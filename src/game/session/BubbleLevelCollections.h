// The levels as designers' data: small collections, and the library that orders them.
#pragma once

#include "engine/BubbleAttributes.h"
#include "platform/scene/DataAsset.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// Some levels in a row, each in a file of its own.
class BubbleLevelMiniCollection : public DataAsset
{
public:
    /// The levels' JSON texts; an empty one, and a message, for a file that can't be read.
    std::vector<std::string> LoadLevels() const;
    void Describe(FieldVisitor& fields) override { fields("levels", levelFiles); }

private:
    std::vector<std::string> levelFiles; // "levels/level-001.json"
};

struct BubbleLevelCollectionLibraryItem {
    std::string pathToLevelCollection;
    int startLevelIndex = 0;
    int endLevelIndex = -1; // inclusive
    bool Holds(int levelIndex) const { return startLevelIndex <= levelIndex && levelIndex <= endLevelIndex; }
    void Describe(FieldVisitor& fields);
};

class BubbleLevelCollectionLibrary : public DataAsset
{
public:
    std::vector<BubbleLevelCollectionLibraryItem> levelCollections;

    int GetNumLevels() const;
    bool IsChallengeLevel(int argLevelIndex) const;
    /// -1 for a type that is there from the beginning.
    int GetUnlockLevelForBubbleType(BubbleType argType) const;
    /// The first that holds the level; null without one.
    const BubbleLevelCollectionLibraryItem* GetLibraryItemForLevelIndex(int argLevelIndex) const;

    /// For designers: finds the challenge levels anew by reading all levels.
    void RecalculateChallengeAndUnlockLevels();
    void ClearChallengeLevels();

    void Describe(FieldVisitor& fields) override;

private:
    std::vector<int> challengeLevels;
    std::string bubbleTypeUnlockLevelsJSON; // { "SpecialRadius": 4, … }
    std::set<int> challengeLevelsSet;
    std::map<BubbleType, int> bubbleTypeUnlockLevels;
};

/// The level tools' working collection.
class BubbleLevelCollection : public DataAsset
{
public:
    std::vector<std::string> candidateLevels;
    std::vector<std::string> acceptedLevels;
    std::vector<std::string> rejectedLevels;
    std::vector<int> challengeLevels; // positions among the accepted ones

    std::vector<std::string>& GetGameLevels() { return acceptedLevels; }
    bool IsChallengeLevel(int argPosition);
    int GetUnlockLevelForBubbleType(BubbleType argType) const;
    void SetLevelMetaData(int argPosition, std::string_view argLevelJson);

    void Describe(FieldVisitor& fields) override;

private:
    std::string bubbleTypeUnlockLevelsJSON;
    std::optional<std::set<int>> challengeLevelsSet;
};

/// One level as the tools keep it while it is worked on.
class BubbleLevelSerialized : public DataAsset
{
public:
    std::string serializedLevelData;
    std::string serializedGeneratorData;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
