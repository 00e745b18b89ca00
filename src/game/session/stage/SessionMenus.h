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
    /// An advertisement of other games, a survey, or a request to rate this one. True when one showed.
    virtual bool TryToShowEndGamePrompt() = 0;
    /// True when the question showed.
    virtual bool AskForNotifications() = 0;
};

} // namespace vorpex
