#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

/// What the level session asks of the interface around the board (BubbleUIManager): where touches aim, and
/// the warning that few shots are left.
class SessionPlayfield
{
public:
    virtual ~SessionPlayfield() = default;

    virtual bool IsScreenPointWithinPlayfieldInputArea(Vector2 point) const = 0;
    virtual bool IsScreenPointBlockedByHeader(Vector2 point) const = 0;
    virtual bool IsScreenPointBlockedByButtons(Vector2 point) const = 0;
    virtual bool ShouldShowMovesLeftWarning(int currentBullets) const = 0;
    virtual void StartMovesLeftWarningSequence() = 0;
    virtual void StopMovesLeftWarningSequence() = 0;
};

} // namespace vorpex
