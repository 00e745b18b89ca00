/*
 * Fills the framework's HUD and menus with the sample's content. The set-up overrides call the
 * base first and then adjust the toolbar, header and play menu. Changes of the deal arrive through
 * onChanged and are shown by ShowDeal. The play menu and both lists are put together on each
 * request, from a few fixed entries followed by a call to each feature, which may add its own.
 */
#include "samples/game/SampleUIManager.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/ui/playmenu/DOVPlayMenuController.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "platform/draw/Texture.h"
#include "platform/ui/Canvas.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleTable.h"

namespace vorpex
{
namespace
{

VORPEX_COMPONENT(SampleUIManager);

// The ids under which SetUpHeader adds the fields and ShowDeal later fills them; both must use the
// same ones.
enum HeaderField { ScoreField, MovesField };

} // namespace

// The HUD.

void SampleUIManager::OnStarted()
{
    SampleDeal::instance->onChanged += Bind<&SampleUIManager::ShowDeal>(*this);
}

void SampleUIManager::SetUpToolbar()
{
    DOVStandardUIManager::SetUpToolbar();
    // Hides every slot first; AddToolbarButton shows a slot again when it is taken. A button added
    // before this loop would be hidden by it.
    for (std::size_t slot = 0; slot < TOOLBAR_SLOT_COUNT; ++slot)
        toolbar->ShowToolbarButton(static_cast<DOVToolbarButtonSlot>(slot), false);
    AddToolbarButton(DOVToolbarButtonSlot::FarLeft, LocKey::DOV_MENU,
                     {*this, [this] { ShowSettingsMenu(); }});
    AddToolbarButton(DOVToolbarButtonSlot::Center, LocKey::DOV_PLAY,
                     Bind<&SampleUIManager::ShowPlayMenu>(*this));
}

void SampleUIManager::AddToolbarButton(DOVToolbarButtonSlot slot, LocKey label, const Listener<>& action)
{
    toolbar->ShowToolbarButton(slot, true);
    // The picture depends on the slot alone, so the same label in another slot gets another icon.
    toolbar->SetButton(slot, toolbarIcons->GetIconForSlot(slot), LocStringExtentions::Get(label), action);
}

void SampleUIManager::SetUpHeader()
{
    DOVStandardUIManager::SetUpHeader();
    // Both stay hidden until AddHeaderButton takes one of them.
    header->SetButtonVisible(HeaderButton::Left, false);
    header->SetButtonVisible(HeaderButton::Right, false);
    // The values start empty; the next onChanged fills them through ShowDeal.
    header->AddField(ScoreField, LocStringExtentions::Get(LocKey::DOV_SCORE), "");
    header->AddField(MovesField, LocStringExtentions::Get(LocKey::DOV_MOVES), "");
    header->SetStatsContainerVisiblity(true, Animate::No);
}

void SampleUIManager::SetHUDVisible(bool isVisible)
{
    DOVStandardUIManager::SetHUDVisible(isVisible);
    // Sideways the framework hides the numbers with the header, and leaves it to the game to bring them back.
    if (isVisible && header)
        header->SetStatsContainerVisiblity(true, Animate::No);
}

bool SampleUIManager::OnAndroidBackButtonPressed()
{
    // The base is asked first, and the deal's state counts just when the base returns false.
    return DOVStandardUIManager::OnAndroidBackButtonPressed() || !SampleDeal::instance->IsInProgress();
}

void SampleUIManager::AddHeaderButton(HeaderButton button, const std::shared_ptr<Sprite>& icon,
                                      Listener<> action)
{
    header->SetButtonVisible(button, true);
    header->SetButtonSprite(button, icon);
    header->SetButtonCallback(button, std::move(action));
}

void SampleUIManager::ShowDeal()
{
    const SampleDeal& deal = *SampleDeal::instance;
    // The score follows from the moves: after 3 moves it shows 300, and taking one back makes it
    // 200.
    header->SetFieldValue(ScoreField, GroupedNumber(deal.score()));
    header->SetFieldValue(MovesField, GroupedNumber(deal.moves()));
    // Off during the ending and on again with the next deal, since the deal sets its flag before
    // it triggers onChanged.
    SetHUDButtonsInteractable(deal.IsInProgress());
}

// The play menu.

void SampleUIManager::SetUpPlayMenu()
{
    DOVStandardUIManager::SetUpPlayMenu();
    playMenu->SetCancelButtonCallback(Bind<&SampleUIManager::DismissPlayMenu>(*this));
}

void SampleUIManager::ShowPlayMenu()
{
    // The new deal comes first and names no dealer, so IsDealtByAFeature() is false for it.
    std::vector<DOVPlayButtonConfig> buttons = {
        {.labelLocKey = LocKey::DOV_NEW_DEAL,
         .icon = toolbarIcons->GetIconForSlot(DOVToolbarButtonSlot::Center),
         .clickAction = [] { SampleDeal::instance->Deal(); }}};
    for (SampleFeature* feature : SampleFeature::All())
        feature->AddPlayMenuButtons(buttons);
    // Numbered after the features have added theirs, so the ids have no gaps or duplicates: with
    // two features that append one button each, they are 0, 1 and 2. An id set by a feature is
    // overwritten.
    int number = 0;
    for (DOVPlayButtonConfig& button : buttons) {
        button.id = number++;
        // Wraps the button's own action. The capture copies the old action before the assignment
        // replaces it; calling button.clickAction from inside instead would lead back to the
        // wrapper, through a reference that is gone by then. Dismissing first also means that a
        // view opened by the action comes up after the menu was told to close.
        button.clickAction = {*this, [this, action = button.clickAction] {
                                  DismissPlayMenu();
                                  action();
                              }};
    }
    playMenu->ConfigureWithButtons(buttons);
    ShowView(*playMenu, {.answersTaps = AnswersTaps::Soon});
}

void SampleUIManager::DismissPlayMenu()
{
    // Makes a second call harmless, for example when an action dismisses the menu that its wrapper
    // has already closed.
    if (IsViewDisplayed(*playMenu))
        playMenu->Dismiss();
}

// The lists.

SampleUIManager::ListEntries SampleUIManager::GetSettingsMenuEntries()
{
    SampleAppManager& app = SampleAppManager::Get();
    // The toggle writes through SetRightHandedMode rather than the flag, so the UI hears of the
    // change at once.
    ListEntries entries = {
        SampleRows::Toggle(
            LocKey::DOV_RIGHT_HANDED, [] { return SampleAppManager::Get().IsRightHandedMode(); },
            Bind<&SampleAppManager::SetRightHandedMode>(app)),
        SampleRows::Link(LocKey::DOV_STATISTICS, Bind<&SampleUIManager::ShowStatisticsMenu>(*this)),
    };
    for (SampleFeature* feature : SampleFeature::All())
        feature->AddSettings(entries);
    return entries;
}

SampleUIManager::ListEntries SampleUIManager::GetStatisticsMenuEntries()
{
    // The getters read the deal when they are called instead of holding a copy, so after a reset
    // they return 0.
    ListEntries entries = {
        SampleRows::Number(LocKey::DOV_GAMES_WON, [] { return SampleDeal::instance->gamesWon; }),
        SampleRows::Number(LocKey::DOV_GAMES_LOST, [] { return SampleDeal::instance->gamesLost; }),
    };
    for (SampleFeature* feature : SampleFeature::All())
        feature->AddStatistics(entries);
    return entries;
}

void SampleUIManager::HandleResetStatistics()
{
    // Set without onChanged, as the header shows just the score and moves of the current deal,
    // which a reset leaves alone.
    SampleDeal::instance->gamesWon = 0;
    SampleDeal::instance->gamesLost = 0;
    for (SampleFeature* feature : SampleFeature::All())
        feature->ResetStatistics();
}

void SampleUIManager::Describe(FieldVisitor& fields)
{
    DOVStandardUIManager::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, table, toolbarIcons);
}

} // namespace vorpex
