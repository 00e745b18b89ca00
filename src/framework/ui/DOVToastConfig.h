#pragma once

#include "platform/base/Listener.h"
#include "platform/draw/Texture.h"

#include <memory>
#include <string>

namespace vorpex
{

/// What a toast shows and does. Its exact class decides which view shows it.
class DOVToastBaseConfig
{
public:
    std::string text;
    std::shared_ptr<Sprite> icon;
    float showDuration = 3; // seconds, once fully shown
    Listener<> tappedCB;
    Listener<> dismissedCB; // when it is gone, also when it was dropped before its turn
    Listener<> showingCB;   // when it starts to slide in
    bool shouldUnderlineTextIfTappable = false;
    bool canBeDismissedEarly = true;
    float portraitYPosition = 0; // 0: where the view wants it
    float landscapeYPosition = 0;

    virtual ~DOVToastBaseConfig() = default;
    /// Asked when the toast's turn comes.
    virtual bool IsStillValid() const { return true; }
    virtual void UnloadResources() { icon = nullptr; }
};

/// Asked by the toast system; the UI manager knows.
class DOVIGameToastBehavior
{
public:
    virtual ~DOVIGameToastBehavior() = default;
    /// Despite its name, true refuses the toast.
    virtual bool CanEnqueueToast(const DOVToastBaseConfig& config) = 0;
    virtual bool CanDisplayToast() = 0;
    /// While false, a shown toast's time stands still.
    virtual bool PerUpdateCanDismissToast() = 0;
};

} // namespace vorpex
