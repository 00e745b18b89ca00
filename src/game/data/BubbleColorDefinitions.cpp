#include "game/data/BubbleColorDefinitions.h"

#include "core/containers/KESLogger.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleColorDefinitions);

void BubbleColorData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, color, bubbleSprite, symbolSprite, nameID);
}

void BubbleScreenColorScheme::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, backgroundGradientTexture, boardCeilingSprite, letterboxBorderSprite,
                  gameplayHeaderBackgroundColor, gameplayFooterBackgroundColor, powerUpButtonBackgroundColor);
}

void ColorScheme::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, bubbleColorPriority, screenColorScheme);
}

void BubbleColorDefinitions::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, bubbleColors);
    fields("defaultScreenColorScheme", _defaultScreenColorScheme);
    VORPEX_FIELDS(fields, colorSchemes);
    current.reset();
    currentColorScheme = nullptr;
}

int BubbleColorDefinitions::GetLevelGroupIndex(int argLevelIndex, int argGroupCount)
{
    const int group = std::max(0, argLevelIndex - 10) / 10;
    return argGroupCount != 0 ? group % argGroupCount : group;
}

BubbleColorDefinitions::Mapping BubbleColorDefinitions::MappingFor(const BubbleBoard& board,
                                                                   int levelIndex) const
{
    Mapping mapping;
    mapping.priority = board.GetBubbleColorPriorityMap();
    if (!colorSchemes.empty())
        mapping.scheme = &colorSchemes[GetLevelGroupIndex(levelIndex, static_cast<int>(colorSchemes.size()))];
    mapping.useDefaultColors = !mapping.scheme || board.shouldUseOriginalColors || levelIndex < 0 ||
                               mapping.priority.size() > mapping.scheme->bubbleColorPriority.size();
    return mapping;
}

void BubbleColorDefinitions::LoadColorSchemeForBoard(const BubbleBoard& argBoard, int argLevelIndex)
{
    current = MappingFor(argBoard, argLevelIndex);
    if (!current->useDefaultColors)
        currentColorScheme = current->scheme;
    onScreenColorSchemeLoaded(currentScreenColorScheme());
}

const BubbleScreenColorScheme& BubbleColorDefinitions::currentScreenColorScheme() const
{
    return current && !current->useDefaultColors ? current->scheme->screenColorScheme
                                                 : _defaultScreenColorScheme;
}

const BubbleColorData& BubbleColorDefinitions::defaultColorData() const
{
    static const BubbleColorData white;
    return bubbleColors.size() > 1 ? bubbleColors[1] : white;
}

const BubbleColorData* BubbleColorDefinitions::PaletteEntry(int index) const
{
    return index >= 0 && index < static_cast<int>(bubbleColors.size()) ? &bubbleColors[index] : nullptr;
}

const BubbleColorData* BubbleColorDefinitions::Find(const Mapping& mapping, int colorIndex) const
{
    if (mapping.useDefaultColors)
        return PaletteEntry(colorIndex);
    const int rank = GetColorPriorityForPriorityMap(mapping.priority, colorIndex);
    return rank < 0 ? nullptr : PaletteEntry(mapping.scheme->bubbleColorPriority[rank]);
}

static void LogMissingColor(int colorIndex)
{
    KESLogger::LogErrorFormat("Could not find remapped color for colorIndex ({0}). Using default color.",
                              colorIndex);
}

const BubbleColorData& BubbleColorDefinitions::GetColorDataForIndex(int argColorIndex) const
{
    if (argColorIndex == -1)
        return defaultColorData();
    if (!current)
        KESLogger::LogError("Current color priority map not initialized.");
    else if (const BubbleColorData* data = Find(*current, argColorIndex))
        return *data;
    LogMissingColor(argColorIndex);
    return defaultColorData();
}

int BubbleColorDefinitions::GetColorPriority(int argColorIndex) const
{
    return current ? GetColorPriorityForPriorityMap(current->priority, argColorIndex) : -1;
}

int BubbleColorDefinitions::GetColorPriorityForPriorityMap(const std::map<int, int>& argMap,
                                                           int argColorIndex)
{
    if (const auto rank = argMap.find(argColorIndex); rank != argMap.end())
        return rank->second;
    KESLogger::LogErrorFormat("Color Index ({0}) does not exist on this level.", argColorIndex);
    return -1;
}

std::vector<const BubbleColorData*> BubbleColorDefinitions::GetBubbleColorsForCurrentScheme() const
{
    return currentColorScheme ? GetBubbleColorsForScheme(*currentColorScheme)
                              : std::vector<const BubbleColorData*>();
}

std::vector<const BubbleColorData*>
BubbleColorDefinitions::GetBubbleColorsForScheme(const ColorScheme& argScheme) const
{
    std::vector<const BubbleColorData*> colors;
    for (const int index : argScheme.bubbleColorPriority)
        if (const BubbleColorData* data = PaletteEntry(index))
            colors.push_back(data);
    return colors;
}

std::vector<const BubbleColorData*>
BubbleColorDefinitions::GetAllUniqueColorDataForBoard(const BubbleBoard& argBoard, int argLevelIndex) const
{
    const Mapping mapping = MappingFor(argBoard, argLevelIndex);
    std::vector<const BubbleColorData*> colors;
    for (const int colorIndex : argBoard.GetAllUniqueColorsOnBoard(false)) {
        const BubbleColorData* data = Find(mapping, colorIndex);
        if (!data)
            LogMissingColor(colorIndex);
        colors.push_back(data ? data : &defaultColorData());
    }
    return colors;
}

} // namespace vorpex
