#include "samples/game/SampleRows.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/LocString.h"

namespace vorpex::SampleRows
{

template <class Model> static std::shared_ptr<Model> Named(LocKey name)
{
    const auto row = std::make_shared<Model>();
    row->name = LocStringExtentions::Get(name);
    return row;
}

Row Link(LocKey argName, Listener<> argOnSelected)
{
    const auto row = Named<DOVListViewEntryModelLink>(argName);
    row->onSelected = std::move(argOnSelected);
    return row;
}

Row Toggle(LocKey argName, std::function<bool()> argGet, Listener<bool> argSet)
{
    const auto row = Named<DOVListViewEntryModelToggle>(argName);
    row->getCheckBoxValue = std::move(argGet);
    row->setCheckBoxValue = std::move(argSet);
    return row;
}

Row Text(LocKey argName, std::function<std::string(const Culture&)> argGet)
{
    const auto row = Named<DOVListViewEntryModelStat>(argName);
    row->stat = std::move(argGet);
    return row;
}

Row Number(LocKey argName, std::function<long long()> argGet)
{
    return Text(argName, [get = std::move(argGet)](const Culture&) { return GroupedNumber(get()); });
}

} // namespace vorpex::SampleRows
