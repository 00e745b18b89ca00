/*
 * Answers two questions of the advertising library, tablet or not and sounds on or off, with the
 * state at the time of asking.
 */
#pragma once

#include "core/device/KESAppScreenManager.h"
#include "framework/app/DOVStandardAdManagerAppDelegate.h"
#include "game/session/BubbleUserSettings.h"

namespace vorpex
{

class BubbleAdManagerAppDelegate : public DOVStandardAdManagerAppDelegate
{
public:
    bool IsRunningOnTablet() const override { return KESAppScreenManager::instance->isTablet(); }
    bool IsAudioEnabled() const override { return BubbleUserSettings::instance().areSoundsEnabled; }
};

} // namespace vorpex
