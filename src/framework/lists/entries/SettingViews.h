// The rows of a list that have a name: links, statistics, switches, and choices of one among several.
#pragma once

#include "framework/lists/entries/DOVListViewEntryBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{
class KESHotSwapImage;
class KESLongPressButton;
class KESToggleGroup;

template <class T> class DOVListViewEntryViewSettingBase : public DOVListViewEntryViewBase<T>
{
public:
    void AddBadgeToButton(const std::shared_ptr<Template>& argBadgePrefab, int argCount) override;
    void RemoveBadgeFromButton() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void Show(const T& argModel) override;
    virtual void ListEntryPressed();
    virtual void ListEntryLongPressed();

private:
    Ref<TextLabel> nameLabel;
    Ref<TextLabel> descriptionLabel; // optional
    Ref<KESLongPressButton> button;  // the whole row
};

class DOVListViewEntryViewLink : public DOVListViewEntryViewSettingBase<DOVListViewEntryModelLink>
{
public:
    /// Without a bank the icon keeps its own; a negative index hides it.
    void SetIcon(const std::shared_ptr<KESHotSwapImageBank>& argBank, int argIndex);
    void Describe(FieldVisitor& fields) override;

protected:
    void Show(const DOVListViewEntryModelLink& argModel) override;

private:
    Ref<KESHotSwapImage> icon; // optional; it is hidden with its parent
};

class DOVListViewEntryViewStat : public DOVListViewEntryViewSettingBase<DOVListViewEntryModelStat>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void Show(const DOVListViewEntryModelStat& argModel) override;

private:
    Ref<TextLabel> statLabel;
};

class DOVListViewEntryViewToggle : public DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggle>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void Show(const DOVListViewEntryModelToggle& argModel) override;
    void ListEntryPressed() override;
    void ListEntryLongPressed() override {}

private:
    void OnCheckBoxValueChanged(bool argIsOn);

    Ref<Toggle> checkBox;
    Ref<Toggle> radioCheckBox; // shows in its place
};

class DOVListViewEntryViewToggleGroup
    : public DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggleGroup>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void Show(const DOVListViewEntryModelToggleGroup& argModel) override;

private:
    void OnMultiSelectionValueChanged(int argIndex);

    Ref<KESToggleGroup> toggleGroup;
    int minWidthInToggles = 3;
};

} // namespace vorpex
