// What the player switched on and off.
#pragma once

#include "core/managers/KESIStorage.h"
#include "platform/base/ListenerList.h"

namespace vorpex
{

class BubbleUserSettings : public KESISaveable
{
public:
    static BubbleUserSettings& instance();

    // Plain values; the setters below also tell those who depend on them.
    bool areSoundsEnabled = false;
    bool isMusicEnabled = false;
    bool areBubbleSymbolsEnabled = false; // a symbol on each bubble besides its colour
    bool willShowSymbolsPopup = true;

    /// Sounds or music were switched.
    ListenerList<> onAudioSettingsChanged;

    void SetAreSoundsEnabled(bool argValue);
    void SetIsMusicEnabled(bool argValue);
    /// Who has found the symbols needs no popup about them any more.
    void SetAreBubbleSymbolsEnabled(bool argValue);
    /// Once, for players who have come far enough. True when it showed.
    bool AttemptToShowSymbolsInfoPopup();

    void ListSaved(Saved& save) override;
};

} // namespace vorpex
