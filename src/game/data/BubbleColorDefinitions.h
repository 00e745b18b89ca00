// Which real colours a level's colour indices get, and what the screen around them looks like.
#pragma once

#include "engine/level/BubbleBoard.h"
#include "platform/base/ListenerList.h"
#include "platform/draw/Texture.h"
#include "platform/scene/DataAsset.h"

#include <map>
#include <optional>
#include <vector>

namespace vorpex
{

enum class BubbleColorNameID {
    Red = 0,
    Blue = 1,
    Green = 2,
    Yellow = 3,
    Orange = 4,
    Pink = 5,
    Teal = 6,
    Purple = 7
};
VORPEX_ENUM_NAMES(BubbleColorNameID, Red, Blue, Green, Yellow, Orange, Pink, Teal, Purple);

struct BubbleColorData {
    Color color = Color::White();
    std::shared_ptr<Sprite> bubbleSprite; // the drawn bubble of this colour
    std::shared_ptr<Sprite> symbolSprite; // over the bubble, for players who want symbols
    BubbleColorNameID nameID = BubbleColorNameID::Red;
    void Describe(FieldVisitor& fields);
};

class BubbleScreenColorScheme
{
public:
    std::shared_ptr<Texture> backgroundGradientTexture;
    std::shared_ptr<Sprite> boardCeilingSprite;
    std::shared_ptr<Sprite> letterboxBorderSprite;
    Color gameplayHeaderBackgroundColor = Color::White();
    Color gameplayFooterBackgroundColor = Color::White();
    Color powerUpButtonBackgroundColor = Color::White();
    void Describe(FieldVisitor& fields);
};

struct ColorScheme {
    // Palette indices; the first is for the board's most frequent colour.
    std::vector<int> bubbleColorPriority;
    BubbleScreenColorScheme screenColorScheme;
    void Describe(FieldVisitor& fields);
};

class BubbleColorDefinitions : public DataAsset
{
public:
    /// Raised by LoadColorSchemeForBoard.
    ListenerList<const BubbleScreenColorScheme&> onScreenColorSchemeLoaded;

    /// The first twenty levels are one group, then every ten.
    static int GetLevelGroupIndex(int levelIndex, int groupCount);

    /// Fixes the colours for this board until the next one; they don't change while bubbles go.
    /// `board` is the level as it was loaded.
    void LoadColorSchemeForBoard(const BubbleBoard& board, int levelIndex);

    const BubbleColorData& GetColorDataForIndex(int colorIndex) const;
    /// A colour's rank on the present board; -1, with a log line, when it isn't there.
    int GetColorPriority(int colorIndex) const;
    static int GetColorPriorityForPriorityMap(const std::map<int, int>& map, int colorIndex);
    std::vector<const BubbleColorData*> GetBubbleColorsForCurrentScheme() const;
    std::vector<const BubbleColorData*> GetBubbleColorsForScheme(const ColorScheme& scheme) const;
    /// The looks that this board's colours would have on this level. The current scheme stays.
    std::vector<const BubbleColorData*> GetAllUniqueColorDataForBoard(const BubbleBoard& board,
                                                                      int levelIndex) const;

    const BubbleColorData& defaultColorData() const;
    const BubbleScreenColorScheme& defaultScreenColorScheme() const { return _defaultScreenColorScheme; }
    const BubbleScreenColorScheme& currentScreenColorScheme() const;
    /// The country in which the present board's level lies, also when the board keeps its own colours.
    std::shared_ptr<Texture> CurrentLandscape() const;

    void Describe(FieldVisitor& fields) override;
    void OnLoaded() override;

private:
    /// How the colour indices of one board become real colours.
    struct Mapping {
        const ColorScheme* scheme = nullptr;
        bool useDefaultColors = true;
        std::map<int, int> priority;
    };
    Mapping MappingFor(const BubbleBoard& board, int levelIndex) const;
    const BubbleColorData* Find(const Mapping& mapping, int colorIndex) const;
    const BubbleColorData* PaletteEntry(int index) const;

    std::vector<BubbleColorData> bubbleColors;         // entry 1 is the default
    BubbleScreenColorScheme _defaultScreenColorScheme; // for levels that keep their own colours
    std::vector<ColorScheme> colorSchemes;             // one for each level group, repeating

    std::optional<Mapping> current;
    const ColorScheme* currentColorScheme = nullptr;
};

} // namespace vorpex
