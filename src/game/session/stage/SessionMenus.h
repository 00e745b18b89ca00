// The menus and prompts that the level session and the settings open, close or refresh.
#pragma once

namespace vorpex
{

class SessionMenus
{
public:
    virtual ~SessionMenus() = default;

    virtual void ShowGoals() = 0;
    /// The player switched the colour symbols.
    virtual void UpdateBubbleSpriteTextIcons() = 0;
};

} // namespace vorpex
