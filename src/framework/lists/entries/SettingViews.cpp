/*
 * Fills the rows that have a name and passes the player's input on to their models. The shared
 * base handles the name, the description and presses; each kind of row calls the base's Show first
 * and then fills its own control. Switches and choices compare a control's new value with the
 * model's before they write it, and then confirm with a sound and a save.
 */
#include "framework/lists/entries/SettingViews.h"

#include "core/app/KESAppManager.h"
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
    // Bound once here and not in Show, where each refresh would add another handler. Both methods
    // are virtual, so a switch can put its own reaction to a press in their place.
    button->onClick += Bind<&DOVListViewEntryViewSettingBase::ListEntryPressed>(*this);
    button->onLongPress += Bind<&DOVListViewEntryViewSettingBase::ListEntryLongPressed>(*this);
}

template <class T> void DOVListViewEntryViewSettingBase<T>::Show(const T& argModel)
{
    nameLabel->SetText(argModel.name);
    // A template may lack this label; that is an error only when the model has a text to show.
    if (descriptionLabel) {
        descriptionLabel->SetText(argModel.description);
        descriptionLabel->Object().SetActive(!argModel.description.empty());
    } else if (!argModel.description.empty()) {
        KESLogger::LogErrorFormat("No description label has been assigned for the {0} prefab",
                                  this->Object().Name());
    }
    // False for statistics and choices, whose models keep the default; links and switches can be
    // pressed as a whole.
    button->SetInteractable(argModel.interactable());
}

template <class T> void DOVListViewEntryViewSettingBase<T>::ListEntryPressed()
{
    // The model is looked up at the press, so a refilled row calls the listeners of its present
    // model.
    if (const T* setting = this->TypedModel())
        setting->onSelected();
}

template <class T> void DOVListViewEntryViewSettingBase<T>::ListEntryLongPressed()
{
    if (const T* setting = this->TypedModel())
        setting->onLongPressed();
}

template <class T>
void DOVListViewEntryViewSettingBase<T>::AddBadgeToButton(const std::shared_ptr<Template>& badgePrefab,
                                                          int count)
{
    // If no badge comes back, the count is dropped.
    if (KESBadge* badge = KESBadge::Attach(badgePrefab, button.Get()))
        badge->SetContent(std::to_string(count));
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

// The bodies of the template are visible only in this source, so a row for another kind of model
// needs its own line here, or its users won't link.
template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelLink>;
template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelStat>;
template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggle>;
template class DOVListViewEntryViewSettingBase<DOVListViewEntryModelToggleGroup>;

// A link.

void DOVListViewEntryViewLink::Show(const DOVListViewEntryModelLink& model)
{
    DOVListViewEntryViewSettingBase::Show(model);
    SetIcon(model.iconImageBank, model.iconImageIndex);
}

void DOVListViewEntryViewLink::SetIcon(const std::shared_ptr<KESHotSwapImageBank>& bank, int index)
{
    if (!icon)
        return;
    // The bank comes before the swap, as the index counts within it. Null leaves the bank of an
    // earlier fill in place.
    if (bank)
        icon->SetBank(bank);
    // An index of 0 is a real image; only negative ones, such as the model's default of -1, hide
    // the icon.
    icon->Object().Parent()->SetActive(index >= 0);
    if (index >= 0)
        icon->SwapTo(index);
}

void DOVListViewEntryViewLink::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_FIELDS(fields, icon);
}

// A statistic.

void DOVListViewEntryViewStat::Show(const DOVListViewEntryModelStat& model)
{
    DOVListViewEntryViewSettingBase::Show(model);
    // Asked for the culture of the moment, so a refresh picks up a new language as well as a new
    // value. The model must have its function set: calling an empty std::function throws.
    statLabel->SetText(model.stat(KESLocalization::currentCulture()));
}

void DOVListViewEntryViewStat::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, statLabel);
}

/// Saves at once: the game may be killed while the list is open.
static void ConfirmSetting()
{
    DOVAudioManager::Sounds().defaultSettingChangedSound.Play();
    // Without an app manager the sound still plays, but no save is requested.
    if (const auto app = KESAppManager::instance)
        app->SaveAfterThisFrame();
}

// A switch.

void DOVListViewEntryViewToggle::OnCreated()
{
    // Without the base's call, a press on the row would do nothing.
    DOVListViewEntryViewSettingBase::OnCreated();
    for (const Ref<Toggle>& toggle : {checkBox, radioCheckBox})
        toggle->onValueChanged += Bind<&DOVListViewEntryViewToggle::OnCheckBoxValueChanged>(*this);
}

void DOVListViewEntryViewToggle::Show(const DOVListViewEntryModelToggle& model)
{
    DOVListViewEntryViewSettingBase::Show(model);
    // Both boxes get the value, whichever is shown. Setting it silently keeps a fill from reaching
    // OnCheckBoxValueChanged as if the player had acted.
    for (const Ref<Toggle>& toggle : {checkBox, radioCheckBox})
        toggle->SetIsOnSilently(model.getCheckBoxValue());
    checkBox->Object().SetActive(!model.displayAsRadioButton);
    radioCheckBox->Object().SetActive(model.displayAsRadioButton);
}

// Flips the visible box aloud, so the press takes the same way as a tap on the box. If the setting
// is off, the box goes on, OnCheckBoxValueChanged sees true against false, and the model is
// written and saved.
void DOVListViewEntryViewToggle::ListEntryPressed()
{
    Toggle& shown = checkBox->Object().IsSwitchedOn() ? *checkBox : *radioCheckBox;
    shown.SetIsOn(!shown.IsOn());
}

void DOVListViewEntryViewToggle::OnCheckBoxValueChanged(bool isOn)
{
    const DOVListViewEntryModelToggle* setting = TypedModel();
    if (!setting)
        return;
    // The box has already gone off by now; the refresh sets it back to the model's value, and
    // nothing is written or saved.
    if (setting->displayAsRadioButton && !isOn) {
        Refresh(); // only another choice switches it off
    } else if (setting->getCheckBoxValue() != isOn) {
        // Reached only when the value differs from the model's, so a repeated one brings neither
        // sound nor save.
        setting->setCheckBoxValue(isOn);
        ConfirmSetting();
    }
}

void DOVListViewEntryViewToggle::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, checkBox, radioCheckBox);
}

// One choice among several.

void DOVListViewEntryViewToggleGroup::Show(const DOVListViewEntryModelToggleGroup& model)
{
    DOVListViewEntryViewSettingBase::Show(model);
    // The toggles are built on the first fill alone; later fills just move the selection.
    if (toggleGroup->IsInitialized()) {
        toggleGroup->SetToggleActive(model.getSelection());
        return;
    }
    toggleGroup->Populate(model.multiSelectionOptions, model.getSelection(), minWidthInToggles);
    // Set after Populate, so the first selection can't arrive here as a choice of the player.
    toggleGroup->onSelectionChanged =
        Bind<&DOVListViewEntryViewToggleGroup::OnMultiSelectionValueChanged>(*this);
}

void DOVListViewEntryViewToggleGroup::OnMultiSelectionValueChanged(int index)
{
    const DOVListViewEntryModelToggleGroup* setting = TypedModel();
    // Should a refresh report the selection it has just set, the index equals the model's and
    // nothing is saved.
    if (!setting || setting->getSelection() == index)
        return;
    // The model must hold the new choice before the save is requested.
    setting->setSelection(index);
    ConfirmSetting();
}

void DOVListViewEntryViewToggleGroup::Describe(FieldVisitor& fields)
{
    DOVListViewEntryViewSettingBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, toggleGroup);
    VORPEX_FIELDS(fields, minWidthInToggles);
}

} // namespace vorpex
