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
    void AddBadgeToButton(const std::shared_ptr<Template>& badgePrefab, int count) override;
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
    void SetIcon(const std::shared_ptr<KESHotSwapImageBank>& bank, int index);
    void Describe(FieldVisitor& fields) override;

protected:
    void Show(const DOVListViewEntryModelLink& model) override;

private:
    Ref<KESHotSwapImage> icon; // optional; it is hidden with its parent
};

class DOVListViewEntryViewStat : public DOVListViewEntryViewSettingBase<DOVListViewEntryModelStat>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void Show(const DOVListViewEntryModelStat& model) override;

private:
    Ref<TextLabel> statLabel;
};

class DOVListViewEntryViewToggle : public DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggle>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void Show(const DOVListViewEntryModelToggle& model) override;
    void ListEntryPressed() override;
    void ListEntryLongPressed() override {}

private:
    void OnCheckBoxValueChanged(bool isOn);

    Ref<Toggle> checkBox;
    Ref<Toggle> radioCheckBox; // shows in its place
};

class DOVListViewEntryViewToggleGroup
    : public DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggleGroup>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void Show(const DOVListViewEntryModelToggleGroup& model) override;

private:
    void OnMultiSelectionValueChanged(int index);

    Ref<KESToggleGroup> toggleGroup;
    int minWidthInToggles = 3;
};

} // namespace vorpex
