// What a list shows. Its builder fills these in; the views of all layouts share them.
#pragma once

#include "platform/base/Listener.h"

#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

namespace vorpex
{

class Culture;
class KESHotSwapImageBank;

class DOVListViewEntryModelBase
{
public:
    std::string ID; // by which the list finds the entry again

    virtual ~DOVListViewEntryModelBase() = default;
    /// The class of the view that shows it.
    virtual std::type_index viewType() const = 0;
};
using DOVListViewEntryModels = std::vector<std::shared_ptr<DOVListViewEntryModelBase>>;

/// Titles the entries up to the next header, and folds them away.
class DOVListViewEntryModelHeader : public DOVListViewEntryModelBase
{
public:
    std::string header;
    bool isCollapsed = false;
    bool isCollapsible = true;
    Listener<bool> collapsibleStatusChanged; // with the new isCollapsed

    std::type_index viewType() const override;
};

class KESListViewEntryModelSpacer : public DOVListViewEntryModelBase
{
public:
    std::type_index viewType() const override;
};

/// A row with a name.
class DOVListViewEntryModelSettingBase : public DOVListViewEntryModelBase
{
public:
    std::string name;
    std::string description;
    Listener<> onSelected;
    Listener<> onLongPressed;

    /// Whether the row as a whole can be pressed.
    virtual bool interactable() const { return false; }
};

class DOVListViewEntryModelLink : public DOVListViewEntryModelSettingBase
{
public:
    std::shared_ptr<KESHotSwapImageBank> iconImageBank; // null: the view's own
    int iconImageIndex = -1;                            // negative: no icon

    bool interactable() const override { return true; }
    std::type_index viewType() const override;
};

class DOVListViewEntryModelStat : public DOVListViewEntryModelSettingBase
{
public:
    std::function<std::string(const Culture&)> stat; // asked at every refresh

    std::type_index viewType() const override;
};

/// A press on the row flips the value, and calls neither onSelected nor onLongPressed.
class DOVListViewEntryModelToggle : public DOVListViewEntryModelSettingBase
{
public:
    std::function<bool()> getCheckBoxValue;
    Listener<bool> setCheckBoxValue;
    bool displayAsRadioButton = false; // the player can only switch it on

    bool interactable() const override { return true; }
    std::type_index viewType() const override;
};

class DOVListViewEntryModelToggleGroup : public DOVListViewEntryModelSettingBase
{
public:
    std::vector<std::string> multiSelectionOptions; // read once
    std::function<int()> getSelection;
    Listener<int> setSelection;

    std::type_index viewType() const override;
};

} // namespace vorpex
