#pragma once

#include "core/localization/LocString.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// A message box of the daily challenge, by text keys.
struct DailyPrompt {
    static constexpr Color GREY{0.5f, 0.5f, 0.5f, 1};
    static constexpr Color GREEN{0, 1, 0, 1};
    static constexpr Color BLUE{0, 0, 1, 1};

    struct Choice {
        LocKey label{}; // without one there is no such button
        Color color = GREY;
        Listener<> action = {};
    };

    LocKey header;
    std::string body;
    std::string icon = {};
    Choice button1;
    Choice button2 = {};

    void Show() const;
};

} // namespace vorpex
