#include "framework/lists/entries/SettingViews.h"

#include "core/containers/KESLogger.h"
#include "core/localization/KESLocalization.h"
#include "core/ui/badges/KESBadge.h"
#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/HotSwapping.h"
#include "core/ui/widgets/Toggles.h"
#include "framework/audio/DOVAudioManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVListViewEntryViewLink);
VORPEX_COMPONENT(DOVListViewEntryViewStat);
VORPEX_COMPONENT(DOVListViewEntryViewToggle);
VORPEX_COMPONENT(DOVListViewEntryViewToggleGroup);

// What all rows have.

template <class T> void DOVListViewEntryViewSettingBase<T>::OnCreated()
{
    button->onClick += Bind<&DOVListViewEntryViewSettingBase::ListEntryPressed>(*this);
    button->onLongPress += Bind<&DOVListViewEntryViewSettingBase::ListEntryLongPressed>(*this);
}

template <class T> void DOVListViewEntryViewSettingBase<T>::Show(const T& argModel)
{
    nameLabel->SetText(argModel.name);
    if (descriptionLabel) {
        descriptionLabel->SetText(argModel.description);
        descriptionLabel->Object().SetActive(!argModel.description.empty());
    } else if (!argModel.description.empty()) {
        KESLogger::LogErrorFormat("No description label has been assigned for the {0} prefab",
                                  this->Object().Name());
    }
    button->SetInteractable(argModel.interactable());
}

template <class T> void DOVListViewEntryViewSettingBase<T>::ListEntryPressed()
{
    if (const T* setting = this->TypedModel())
        setting->onSelected();
}

template <class T> void DOVListViewEntryViewSettingBase<T>::ListEntryLongPressed()
{
    if (const T* setting = this->TypedModel())
        setting->onLongPressed();
}

template <class T>
void DOVListViewEntryViewSettingBase<T>::AddBadgeToButton(const std::shared_ptr<Template>& argBadgePrefab,
                                                          int argCount)
{
    if (KESBadge* badge = KESBadge::Attach(argBadgePrefab, button.Get()))
        badge->SetContent(std::to_string(argCount));
}

template <class T> void DOVListViewEntryViewSettingBase<T>::RemoveBadgeFromButton()
{
    KESBadge::Remove(button.Get());
}

template <class T> void DOVListViewEntryViewSettingBase<T>::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, nameLabel, button);
    VORPEX_FIELDS(fields, descriptionLabel);
}

template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelLink>;
template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelStat>;
template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggle>;
template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggleGroup>;

// A link.

void DOVListViewEntryViewLink::Show(const DOVListViewEntryModelLink& argModel)
{
    DOVListViewEntryViewSettingBase::Show(argModel);
    SetIcon(argModel.iconImageBank, argModel.iconImageIndex);
}

void DOVListViewEntryViewLink::SetIcon(const std::shared_ptr<KESHotSwapImageBank>& argBank, int argIndex)
{
    if (!icon)
        return;
    if (argBank)
        icon->SetBank(argBank);
    icon->Object().Parent()->SetActive(argIndex >= 0);
    if (argIndex >= 0)
        icon->SwapTo(argIndex);
}

void DOVListViewEntryViewLink::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_FIELDS(fields, icon);
}

// A statistic.

void DOVListViewEntryViewStat::Show(const DOVListViewEntryModelStat& argModel)
{
    DOVListViewEntryViewSettingBase::Show(argModel);
    statLabel->SetText(argModel.stat(KESLocalization::currentCulture()));
}

void DOVListViewEntryViewStat::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, statLabel);
}

// A switch.

void DOVListViewEntryViewToggle::OnCreated()
{
    DOVListViewEntryViewSettingBase::OnCreated();
    for (const Ref<Toggle>& toggle : {checkBox, radioCheckBox})
        toggle->onValueChanged += Bind<&DOVListViewEntryViewToggle::OnCheckBoxValueChanged>(*this);
}

void DOVListViewEntryViewToggle::Show(const DOVListViewEntryModelToggle& argModel)
{
    DOVListViewEntryViewSettingBase::Show(argModel);
    for (const Ref<Toggle>& toggle : {checkBox, radioCheckBox})
        toggle->SetIsOnSilently(argModel.getCheckBoxValue());
    checkBox->Object().SetActive(!argModel.displayAsRadioButton);
    radioCheckBox->Object().SetActive(argModel.displayAsRadioButton);
}

void DOVListViewEntryViewToggle::ListEntryPressed()
{
    Toggle& shown = checkBox->Object().IsSwitchedOn() ? *checkBox : *radioCheckBox;
    shown.SetIsOn(!shown.IsOn());
}

void DOVListViewEntryViewToggle::OnCheckBoxValueChanged(bool argIsOn)
{
    const DOVListViewEntryModelToggle* setting = TypedModel();
    if (!setting)
        return;
    if (setting->displayAsRadioButton && !argIsOn) {
        Refresh(); // only another choice switches it off
    } else if (setting->getCheckBoxValue() != argIsOn) {
        setting->setCheckBoxValue(argIsOn);
        DOVAudioManager::Sounds().defaultSettingChangedSound.Play();
    }
}

void DOVListViewEntryViewToggle::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, checkBox, radioCheckBox);
}

// One choice among several.

void DOVListViewEntryViewToggleGroup::Show(const DOVListViewEntryModelToggleGroup& argModel)
{
    DOVListViewEntryViewSettingBase::Show(argModel);
    if (toggleGroup->IsInitialized()) {
        toggleGroup->SetToggleActive(argModel.getSelection());
        return;
    }
    toggleGroup->Populate(argModel.multiSelectionOptions, argModel.getSelection(), minWidthInToggles);
    toggleGroup->onSelectionChanged =
        Bind<&DOVListViewEntryViewToggleGroup::OnMultiSelectionValueChanged>(*this);
}

void DOVListViewEntryViewToggleGroup::OnMultiSelectionValueChanged(int argIndex)
{
    const DOVListViewEntryModelToggleGroup* setting = TypedModel();
    if (!setting || setting->getSelection() == argIndex)
        return;
    setting->setSelection(argIndex);
    DOVAudioManager::Sounds().defaultSettingChangedSound.Play();
}

void DOVListViewEntryViewToggleGroup::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, toggleGroup);
    VORPEX_FIELDS(fields, minWidthInToggles);
}

} // namespace vorpex
