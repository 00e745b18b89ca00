// The shared operations on this thread's state.
#include "tools/generator/GeneratorPhases.h"

#include "engine/level/BoardEdits.h"

namespace vorpex::GeneratorPhases
{

static bool IsColorActive(int color)
{
    const GeneratorParams* parameters = GetParameters();
    return !parameters || parameters->basicColorsActive[color];
}

const GeneratorParams* GetParameters()
{
    const GeneratorState& state = GeneratorState::Current();
    if (state.generatorParametersOverride)
        return state.generatorParametersOverride;
    return state.scene ? &state.scene->GetParameters() : nullptr;
}

int GetLevelHeight(const BubbleBoard& board)
{
    const GeneratorParams* parameters = GetParameters();
    // The cap keeps a large minHeight within the grid's rows. With 25, a lowest bubble in row 10
    // gives 25, and one in row 30 gives 30.
    const int minHeight = parameters ? std::min(parameters->minHeight, HexGridBase::MAX_ROWS - 1) : 1;
    return std::max(minHeight, board.bubbleGrid.GetLowestRow());
}

GeneratorState::LevelStack& levelStack()
{
    GeneratorState& state = GeneratorState::Current();
    return state.levelStackOverride ? *state.levelStackOverride : state.ownLevelStack;
}

void Clear()
{
    levelStack().clear();
}

std::vector<int> GetActiveColorList()
{
    std::vector<int> colors;
    for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
        if (IsColorActive(color))
            colors.push_back(color);
    return colors;
}

int GetActiveColorFromIndex(std::uint64_t index)
{
    const std::vector<int> colors = GetActiveColorList();
    // An empty list would mean a division by zero. With 1, 4 and 6 active, index 5 gives 5 % 3 =
    // 2, so colour 6.
    return colors.empty() ? GeneratorState::Current().colorCounter : colors[index % colors.size()];
}

int GetNextColorInCycle(int colorIndex)
{
    // The last step comes back to colorIndex itself, so a sole active colour follows itself. With
    // eight colours and only 2 and 5 active, 5 leads to (5 + 5) % 8 = 2.
    for (int step = 1; step <= BubbleBoard::NUM_COLORS; ++step)
        if (const int color = (colorIndex + step) % BubbleBoard::NUM_COLORS; IsColorActive(color))
            return color;
    return colorIndex;
}

void ChangeColor()
{
    int& color = GeneratorState::Current().colorCounter;
    color = GetNextColorInCycle(color);
}

void CreateNewBubble(BubbleBoard& board, RowCol position)
{
    // The 0 is only a start value, which the other overload replaces. The current colour doesn't
    // move on here; that takes ChangeColor.
    CreateNewBubble(board, std::make_shared<BubbleBasic>(position, 0),
                    GeneratorState::Current().colorCounter);
}

void CreateNewBubble(BubbleBoard& board, const BubblePtr& bubble, int colorIndex)
{
    // Stands before the colour is set, so that a bubble that is turned away keeps its own.
    if (!HasCell(board, bubble->position) || board.HasBubbleAt(bubble->position))
        return;
    if (BubbleBasic* basic = bubble->AsBasic(); basic && colorIndex >= 0)
        basic->colorIndex = colorIndex;
    board.SetBubble(bubble);
}

} // namespace vorpex::GeneratorPhases
