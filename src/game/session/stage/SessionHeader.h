#pragma once

namespace vorpex
{

/// What the level session asks of the bar above the board (BubbleGameScreenHeaderController).
class SessionHeader
{
public:
    virtual ~SessionHeader() = default;

    /// Shows the score that the session has now.
    virtual void UpdateScoreMeter() = 0;
    virtual void UpdateBubblesRemainingValue() = 0;
};

} // namespace vorpex
