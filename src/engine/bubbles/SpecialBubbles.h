// Bubbles that blast an area when a shot touches them or another blast reaches them.
#pragma once

#include "engine/bubbles/Bubble.h"

namespace vorpex
{

/// What all special bubbles share: any trigger or damage sets them off and destroys them.
class BubbleSpecial : public Bubble
{
protected:
    BubbleSpecial(BubbleType argType, RowCol argPosition);
};

/// Hits the six cells around it.
class BubbleSpecialRadius final : public BubbleSpecial
{
public:
    explicit BubbleSpecialRadius(RowCol argPosition = {})
        : BubbleSpecial(BubbleType::SpecialRadius, argPosition)
    {
    }
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// Hits its own row, three cells to each side.
class BubbleSpecialSideways final : public BubbleSpecial
{
public:
    static constexpr int NUM_BUBBLES_PER_SIDE = 3;
    explicit BubbleSpecialSideways(RowCol argPosition = {})
        : BubbleSpecial(BubbleType::SpecialSideways, argPosition)
    {
    }
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// Hits a strip above it: two cells, one, two.
class BubbleSpecialUpward final : public BubbleSpecial
{
public:
    static constexpr int ROWS_AFFECTED = 3;
    static constexpr int COLUMNS_AFFECTED = 2;
    explicit BubbleSpecialUpward(RowCol argPosition = {})
        : BubbleSpecial(BubbleType::SpecialUpward, argPosition)
    {
    }
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// The same strip below it.
class BubbleSpecialDownward final : public BubbleSpecial
{
public:
    static constexpr int ROWS_AFFECTED = 3;
    static constexpr int COLUMNS_AFFECTED = 2;
    explicit BubbleSpecialDownward(RowCol argPosition = {})
        : BubbleSpecial(BubbleType::SpecialDownward, argPosition)
    {
    }
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// Paints its neighbours in the colour of the shot that hit it.
class BubbleSpecialPaintBomb final : public BubbleSpecial
{
public:
    explicit BubbleSpecialPaintBomb(RowCol argPosition = {})
        : BubbleSpecial(BubbleType::SpecialPaintBomb, argPosition)
    {
    }
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// Strikes a forking chain of up to nine cells on its way to the roof.
class BubbleSpecialLightning final : public BubbleSpecial
{
public:
    static constexpr int NUM_BUBBLES = 9;
    static constexpr int MAX_NUM_FORKS = 3;
    explicit BubbleSpecialLightning(RowCol argPosition = {})
        : BubbleSpecial(BubbleType::SpecialLightning, argPosition)
    {
    }
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

} // namespace vorpex
