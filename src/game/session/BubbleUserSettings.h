#pragma once

#include "core/managers/KESIStorage.h"
#include "platform/base/ListenerList.h"

namespace vorpex
{

/// What the player switched on and off.
class BubbleUserSettings : public KESISaveable
{
public:
    static BubbleUserSettings& instance();

    // Plain values; the setters below also tell those who depend on them.
    bool areSoundsEnabled = false;
    bool isMusicEnabled = false;
    bool areBubbleSymbolsEnabled = false; // a symbol on each bubble besides its colour
    bool willShowSymbolsPopup = true;

    ListenerList<> onAudioSettingsChanged;

    void SetAreSoundsEnabled(bool value);
    void SetIsMusicEnabled(bool value);
    /// Switching the symbols on also cancels the popup that recommends them.
    void SetAreBubbleSymbolsEnabled(bool value);
    /// Shows the popup once, when level 10 is unlocked. True when it showed.
    bool AttemptToShowSymbolsInfoPopup();

    void ListSaved(Saved& save) override;
};

} // namespace vorpex
