/*
 * Turns a board's colour indices into palette entries, by way of a colour scheme chosen by level
 * group. MappingFor gathers the scheme, the colour ranks and the decision whether to bypass the
 * scheme, and Find applies them. LoadColorSchemeForBoard stores one such mapping, which the colour
 * and screen getters read until the next load, while GetAllUniqueColorDataForBoard builds a
 * mapping of its own. When a colour can't be found, the getters that must return one log it and
 * use the default entry.
 */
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

void BubbleColorDefinitions::OnLoaded()
{
    // Both hold pointers into colorSchemes, which loading may have refilled, so neither may
    // outlive it.
    current.reset();
    currentColorScheme = nullptr;
}

int BubbleColorDefinitions::GetLevelGroupIndex(int levelIndex, int groupCount)
{
    // Level 19 gives 9 / 10 = group 0, level 20 gives group 1 and level 45 gives group 3, which
    // wraps to 0 when there are three groups. Negative levels land in group 0, and a groupCount of
    // zero skips the modulo, which would divide by zero.
    const int group = std::max(0, levelIndex - 10) / 10;
    return groupCount != 0 ? group % groupCount : group;
}

BubbleColorDefinitions::Mapping BubbleColorDefinitions::MappingFor(const BubbleBoard& board,
                                                                   int levelIndex) const
{
    Mapping mapping;
    mapping.priority = board.GetBubbleColorPriorityMap();
    if (!colorSchemes.empty())
        mapping.scheme = &colorSchemes[GetLevelGroupIndex(levelIndex, static_cast<int>(colorSchemes.size()))];
    // The size test keeps the lookup by rank in Find inside bubbleColorPriority, as long as ranks
    // count up from 0. The scheme stays in the mapping even when its colours are bypassed, because
    // CurrentLandscape still reads it.
    mapping.useDefaultColors = !mapping.scheme || board.shouldUseOriginalColors || levelIndex < 0 ||
                               mapping.priority.size() > mapping.scheme->bubbleColorPriority.size();
    return mapping;
}

void BubbleColorDefinitions::LoadColorSchemeForBoard(const BubbleBoard& board, int levelIndex)
{
    current = MappingFor(board, levelIndex);
    if (!current->useDefaultColors)
        currentColorScheme = current->scheme;
    // Comes after current is set, since currentScreenColorScheme reads it.
    onScreenColorSchemeLoaded(currentScreenColorScheme());
}

const BubbleScreenColorScheme& BubbleColorDefinitions::currentScreenColorScheme() const
{
    return current && !current->useDefaultColors ? current->scheme->screenColorScheme
                                                 : _defaultScreenColorScheme;
}

std::shared_ptr<Texture> BubbleColorDefinitions::CurrentLandscape() const
{
    return current && current->scheme ? current->scheme->screenColorScheme.backgroundGradientTexture
                                      : _defaultScreenColorScheme.backgroundGradientTexture;
}

const BubbleColorData& BubbleColorDefinitions::defaultColorData() const
{
    // Static, so that the returned reference stays valid when the palette has fewer than two
    // entries.
    static const BubbleColorData white;
    return bubbleColors.size() > 1 ? bubbleColors[1] : white;
}

const BubbleColorData* BubbleColorDefinitions::PaletteEntry(int index) const
{
    return index >= 0 && index < static_cast<int>(bubbleColors.size()) ? &bubbleColors[index] : nullptr;
}

const BubbleColorData* BubbleColorDefinitions::Find(const Mapping& mapping, int colorIndex) const
{
    // Without a scheme the board's index is itself the palette index.
    if (mapping.useDefaultColors)
        return PaletteEntry(colorIndex);
    // With ranks {5: 0, 2: 1} and a scheme list of {3, 1}, colour 5 has rank 0 and gets palette
    // entry 3, and colour 2 gets entry 1.
    const int rank = GetColorPriorityForPriorityMap(mapping.priority, colorIndex);
    return rank < 0 ? nullptr : PaletteEntry(mapping.scheme->bubbleColorPriority[rank]);
}

static void LogMissingColor(int colorIndex)
{
    KESLogger::LogErrorFormat("Could not find remapped color for colorIndex ({0}). Using default color.",
                              colorIndex);
}

const BubbleColorData& BubbleColorDefinitions::GetColorDataForIndex(int colorIndex) const
{
    // An index of -1 gets the default colour without a log line.
    if (colorIndex == -1)
        return defaultColorData();
    if (!current)
        KESLogger::LogError("Current color priority map not initialized.");
    else if (const BubbleColorData* data = Find(*current, colorIndex))
        return *data;
    // Reached both when no board has been loaded and when the lookup failed.
    LogMissingColor(colorIndex);
    return defaultColorData();
}

int BubbleColorDefinitions::GetColorPriority(int colorIndex) const
{
    // Before a board is loaded this gives -1 without logging.
    return current ? GetColorPriorityForPriorityMap(current->priority, colorIndex) : -1;
}

int BubbleColorDefinitions::GetColorPriorityForPriorityMap(const std::map<int, int>& map, int colorIndex)
{
    if (const auto rank = map.find(colorIndex); rank != map.end())
        return rank->second;
    KESLogger::LogErrorFormat("Color Index ({0}) does not exist on this level.", colorIndex);
    return -1;
}

std::vector<const BubbleColorData*> BubbleColorDefinitions::GetBubbleColorsForCurrentScheme() const
{
    return currentColorScheme ? GetBubbleColorsForScheme(*currentColorScheme)
                              : std::vector<const BubbleColorData*>();
}

std::vector<const BubbleColorData*>
BubbleColorDefinitions::GetBubbleColorsForScheme(const ColorScheme& scheme) const
{
    std::vector<const BubbleColorData*> colors;
    // Palette indices out of range are skipped, so the result can be shorter than the scheme's
    // list and positions needn't match ranks.
    for (const int index : scheme.bubbleColorPriority)
        if (const BubbleColorData* data = PaletteEntry(index))
            colors.push_back(data);
    return colors;
}

std::vector<const BubbleColorData*>
BubbleColorDefinitions::GetAllUniqueColorDataForBoard(const BubbleBoard& board, int levelIndex) const
{
    const Mapping mapping = MappingFor(board, levelIndex);
    std::vector<const BubbleColorData*> colors;
    for (const int colorIndex : board.GetAllUniqueColorsOnBoard(false)) {
        const BubbleColorData* data = Find(mapping, colorIndex);
        if (!data)
            LogMissingColor(colorIndex);
        // A colour that isn't found still takes a place, so the list has one entry for each unique
        // colour and may hold the default more than once.
        colors.push_back(data ? data : &defaultColorData());
    }
    return colors;
}

void BubbleColorDefinitions::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, bubbleColors);
    // Named by hand because the member's leading underscore isn't part of the field name.
    fields("defaultScreenColorScheme", _defaultScreenColorScheme);
    VORPEX_FIELDS(fields, colorSchemes);
}

} // namespace vorpex
