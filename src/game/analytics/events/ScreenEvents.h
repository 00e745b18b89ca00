// Popups, the settings menu and the level map.
#pragma once

#include "services/analytics/FixedEvents.h"

namespace vorpex::BubbleAnalyticEvents
{

struct PopupShown : FixedFlurryTdEvent {
    explicit PopupShown(std::string_view popupName)
        : FixedFlurryTdEvent("PopupShown", {{"parameter_popup_name", popupName}})
    {
    }
};

struct PopupClicked : FixedFlurryTdEvent {
    PopupClicked(std::string_view popupName, std::string_view popupOption)
        : FixedFlurryTdEvent("PopupClicked",
                             {{"parameter_popup_name", popupName}, {"parameter_popup_option", popupOption}})
    {
    }
};

/// The entry point is "Game" or "Saga Map".
struct SettingsEnter : FixedFlurryTdEvent {
    explicit SettingsEnter(std::string_view entryPoint)
        : FixedFlurryTdEvent("SettingsEnter", {{"parameter_settings_entry_point", entryPoint}})
    {
    }
};

/// The value is a switch's new state, "True" or "False"; a button has none.
struct SettingSelected : FixedFlurryTdEvent {
    explicit SettingSelected(std::string_view selection, std::string_view value = {})
        : FixedFlurryTdEvent("SettingSelected", {{"parameter_settingselection", selection}})
    {
        if (!value.empty())
            Add("parameter_settingselectionvalue", value);
    }
};

struct MoreGames : FixedFlurryTdEvent {
    explicit MoreGames(std::string_view source)
        : FixedFlurryTdEvent("MoreGames", {{"parameter_source", source}}, {})
    {
    }
};

struct MapScrolledAhead : KESFlurryTdEventBase {
    MapScrolledAhead() : KESFlurryTdEventBase("map_scrolled_ahead") {}
};

struct MapScrolledBack : KESFlurryTdEventBase {
    MapScrolledBack() : KESFlurryTdEventBase("map_scrolled_back") {}
};

} // namespace vorpex::BubbleAnalyticEvents
