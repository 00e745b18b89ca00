/*
 * Ties each concrete model to the exact class of view that shows it. These bodies stand apart from
 * the models' header because typeid needs the complete view classes, and the views' headers
 * include the models' header themselves, so including them there would be circular.
 */
#include "framework/lists/DOVListViewEntryModels.h"

#include "framework/lists/entries/DOVListViewEntryViewHeader.h"
#include "framework/lists/entries/SettingViews.h"

namespace vorpex
{

std::type_index DOVListViewEntryModelHeader::viewType() const
{
    return typeid(DOVListViewEntryViewHeader);
}

std::type_index KESListViewEntryModelSpacer::viewType() const
{
    return typeid(DOVListViewEntryViewSpacer);
}

std::type_index DOVListViewEntryModelLink::viewType() const
{
    return typeid(DOVListViewEntryViewLink);
}

std::type_index DOVListViewEntryModelStat::viewType() const
{
    return typeid(DOVListViewEntryViewStat);
}

std::type_index DOVListViewEntryModelToggle::viewType() const
{
    return typeid(DOVListViewEntryViewToggle);
}

std::type_index DOVListViewEntryModelToggleGroup::viewType() const
{
    return typeid(DOVListViewEntryViewToggleGroup);
}

} // namespace vorpex
