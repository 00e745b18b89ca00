// Rows for the settings and the statistics.
#pragma once

#include "core/localization/LocKey.h"
#include "framework/lists/DOVListViewEntryModels.h"

namespace vorpex::SampleRows
{

using Row = std::shared_ptr<DOVListViewEntryModelBase>;

Row Link(LocKey argName, Listener<> argOnSelected);
Row Toggle(LocKey argName, std::function<bool()> argGet, Listener<bool> argSet);
Row Text(LocKey argName, std::function<std::string(const Culture&)> argGet);
Row Number(LocKey argName, std::function<long long()> argGet);

} // namespace vorpex::SampleRows
