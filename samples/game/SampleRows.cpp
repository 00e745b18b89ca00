/*
 * Builds the rows of the menus' lists. Named creates the framework's model and looks up its label;
 * the public functions then move in the caller's callbacks and return the row as its base type.
 */
#include "samples/game/SampleRows.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/LocString.h"

namespace vorpex::SampleRows
{

// Returns the concrete model, because the callers still have to set fields that the base type Row
// needn't have.
template <class Model> static std::shared_ptr<Model> Named(LocKey name)
{
    const auto row = std::make_shared<Model>();
    row->name = LocStringExtentions::Get(name);
    return row;
}

Row Link(LocKey name, Listener<> onSelected)
{
    const auto row = Named<DOVListViewEntryModelLink>(name);
    row->onSelected = std::move(onSelected);
    return row;
}

Row Toggle(LocKey name, std::function<bool()> get, Listener<bool> set)
{
    const auto row = Named<DOVListViewEntryModelToggle>(name);
    row->getCheckBoxValue = std::move(get);
    row->setCheckBoxValue = std::move(set);
    return row;
}

Row Text(LocKey name, std::function<std::string(const Culture&)> get)
{
    const auto row = Named<DOVListViewEntryModelStat>(name);
    row->stat = std::move(get);
    return row;
}

Row Number(LocKey name, std::function<long long()> get)
{
    // A Text row around the caller's getter. The culture goes unused here, as GroupedNumber is
    // given the number alone.
    return Text(name, [get = std::move(get)](const Culture&) { return GroupedNumber(get()); });
}

} // namespace vorpex::SampleRows
