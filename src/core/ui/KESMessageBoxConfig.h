#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"

#include <memory>
#include <string>

namespace vorpex
{

class Texture;

/// What code fills in to have a message box shown.
struct KESMessageBoxConfig {
    std::string headerText;
    std::string bodyText;
    std::string iconResourceName; // used without an iconTexture
    std::shared_ptr<Texture> iconTexture;
    std::string button1Text; // the first button always shows
    Color button1Color{0, 0, 0, 0};
    Listener<> button1Action;
    std::string button2Text; // empty: no second button
    Color button2Color{0, 0, 0, 0};
    Listener<> button2Action;
    bool canBeCanceled = true; // by the back button
    Listener<> cancelAction;
    Listener<> dismissAction;         // when it starts to leave
    Listener<> dismissCompleteAction; // when it is gone
};

} // namespace vorpex
