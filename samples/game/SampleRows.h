// Rows for the settings and the statistics.
#pragma once

#include "core/localization/LocKey.h"
#include "framework/lists/DOVListViewEntryModels.h"

namespace vorpex::SampleRows
{

using Row = std::shared_ptr<DOVListViewEntryModelBase>;

Row Link(LocKey name, Listener<> onSelected);
// The caller keeps the value: get reads it, and set receives the new one.
Row Toggle(LocKey name, std::function<bool()> get, Listener<bool> set);
Row Text(LocKey name, std::function<std::string(const Culture&)> get);
// A getter that returns int fits too, as with the games won.
Row Number(LocKey name, std::function<long long()> get);

} // namespace vorpex::SampleRows
