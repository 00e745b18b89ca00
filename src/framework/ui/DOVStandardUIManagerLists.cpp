// The list menus of the standard view stack. On a phone they stack; a tablet shows one at a time.
#include "framework/ui/DOVStandardUIManager.h"

#include "core/device/KESAppScreenManager.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/lists/DOVListViewController.h"
#include "framework/privacy/DOVUserDataRightsManager.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{
namespace
{

// Builds, shows and closes the settings, statistics, legal and user data lists, which lead from
// one to another. On a phone a child list opens over its parent. On a tablet the parent is
// dismissed first, and closing the child shows the parent again, so the way back runs from user
// data to legal to settings. The settings and statistics lists are kept and reused, while the
// legal and user data lists are marked for destruction on dismissal and built again each time.
bool ShowsOneListAtATime()
{
    return KESAppScreenManager::instance->isTablet();
}

// The name is taken in English, as are the titles of the legal and user data lists that use these
// links.
std::shared_ptr<DOVListViewEntryModelLink> EnglishLink(std::string id, LocKey name, Listener<> onSelected)
{
    const auto link = std::make_shared<DOVListViewEntryModelLink>();
    link->ID = std::move(id);
    link->name = LocStringExtentions::GetEnglish(name);
    link->onSelected = std::move(onSelected);
    return link;
}

} // namespace

DOVListViewController* DOVStandardUIManager::CreateListViewController()
{
    return InstantiateMultiLayoutUI<DOVListViewController>(PrefabDefs().listViewPath);
}

// Returns a filled but inactive list, or null if none could be made. Showing it is up to the
// caller, as CreateAndShowListView does.
DOVListViewController* DOVStandardUIManager::CreateASettingsMenu(const ListMenu& menu)
{
    DOVListViewController* list = CreateListViewController();
    if (!list)
        return nullptr;
    list->Object().SetActive(false);
    // An empty button text falls back to the localized DOV_DONE, which is what the legal and user
    // data lists get.
    list->SetLabelStrings(menu.title, menu.buttonText.empty() ? LocStringExtentions::Get(LocKey::DOV_DONE)
                                                              : menu.buttonText);
    list->AddEntries(menu.entries);
    list->delOnDoneButtonPressed = menu.onClose;
    list->destroyOnDismiss = menu.destroyOnDismiss;
    return list;
}

DOVListViewController* DOVStandardUIManager::CreateAndShowListView(const ListMenu& menu)
{
    DOVListViewController* list = CreateASettingsMenu(menu);
    if (list)
        ShowView(*list, {.answersTaps = AnswersTaps::Soon});
    return list;
}

void DOVStandardUIManager::ShowList(DOVListViewController& list, Listener<> onTweenInComplete)
{
    if (!IsViewDisplayed(list))
        DismissViewImmediately(list); // while it is leaving, the stack wouldn't show it again
    ShowView(list, {.onViewTweenComplete = std::move(onTweenInComplete), .answersTaps = AnswersTaps::Soon});
}

// True only if there was a list and the stack dismissed it. The callers reopen the parent list on
// true alone, so a dismissal that did nothing doesn't bring the parent up.
bool DOVStandardUIManager::DismissList(const Ref<DOVListViewController>& list)
{
    return list && DismissView(*list);
}

// Settings.

void DOVStandardUIManager::CreateSettingsMenu()
{
    // Does nothing if the menu exists or the game has set no list prefab. The other settings
    // methods therefore check settingsMenu for null.
    if (!settingsMenu && PrefabDefs().listViewPath.IsSet())
        settingsMenu = CreateListViewController();
}

void DOVStandardUIManager::SetUpSettingsMenu()
{
    if (!settingsMenu)
        return;
    settingsMenu->Object().SetActive(false);
    settingsMenu->Object().SetName("SETTINGS_MENU");
    // Cleared before filling, so that setting up the same menu again doesn't double its entries.
    settingsMenu->ClearEntries();
    settingsMenu->SetLabelStrings(LocStringExtentions::Get(LocKey::DOV_SETTINGS),
                                  LocStringExtentions::Get(LocKey::DOV_DONE));
    settingsMenu->AddEntries(GetSettingsMenuEntries());
    settingsMenu->delOnDoneButtonPressed = Bind<&DOVStandardUIManager::DismissSettingsMenu>(*this);
}

void DOVStandardUIManager::ShowSettingsMenu(Listener<> onTweenInComplete)
{
    if (settingsMenu)
        ShowList(*settingsMenu, std::move(onTweenInComplete));
}

void DOVStandardUIManager::DismissSettingsMenu()
{
    DismissList(settingsMenu);
}

void DOVStandardUIManager::RefreshSettingsMenu()
{
    if (settingsMenu)
        settingsMenu->Refresh();
}

// Statistics.

void DOVStandardUIManager::InitializeStatisticsMenu()
{
    using LocStringExtentions::Get;
    // The menu stays null if it can't be created, and ShowStatisticsMenu checks for that
    // afterwards.
    statisticsMenu = CreateStatisticsMenu();
    if (!statisticsMenu)
        return;
    statisticsMenu->SetLabelStrings(Get(LocKey::DOV_STATISTICS), Get(LocKey::DOV_DONE));
    statisticsMenu->delOnDoneButtonPressed = Bind<&DOVStandardUIManager::DismissStatisticsMenu>(*this);
    statisticsMenu->ConfigureResetButton(Get(LocKey::DOV_RESET),
                                         Bind<&DOVStandardUIManager::ShowResetStatisticsPrompt>(*this));
    statisticsMenu->AddEntries(GetStatisticsMenuEntries());
}

void DOVStandardUIManager::ShowStatisticsMenu()
{
    // The list is built on its first showing and reused after that.
    if (!statisticsMenu)
        InitializeStatisticsMenu();
    // Checked before the settings are dismissed, so that a tablet keeps its settings list when
    // there are no statistics to show.
    if (!statisticsMenu)
        return;
    if (ShowsOneListAtATime())
        DismissSettingsMenu();
    // Shown only after the settings have been dismissed on a tablet, which keeps to one list at a
    // time.
    ShowList(*statisticsMenu);
}

void DOVStandardUIManager::DismissStatisticsMenu()
{
    if (DismissList(statisticsMenu) && ShowsOneListAtATime())
        ShowSettingsMenu();
}

void DOVStandardUIManager::ShowResetStatisticsPrompt()
{
    using LocStringExtentions::Get;
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box)
        return;
    // Runs later, when the player answers. That is why statisticsMenu is checked again, and the
    // refresh comes after the reset so that the list shows the new values.
    const Listener<> reset(*this, [this] {
        HandleResetStatistics();
        if (statisticsMenu)
            statisticsMenu->Refresh();
    });
    // Only the yes button carries an action; no has an empty one and changes nothing.
    box->SetTitle(Get(LocKey::DOV_RESET))
        .SetMainText(Get(LocKey::DOV_RESET_WARNING))
        .SetImage("img_messagebox_warning")
        .SetButton1(Get(LocKey::DOV_YES), reset, MessageBoxButtonColor::Red)
        .SetButton2(Get(LocKey::DOV_NO), {}, MessageBoxButtonColor::Blue);
    ShowView(*box);
}

// Legal texts, and the player's rights to their data.

void DOVStandardUIManager::ShowLegalSettings()
{
    if (legalSettings && IsViewDisplayed(*legalSettings))
        return; // a second tap; another list would replace the reference by which the first one is closed
    ListEntries entries = {
        EnglishLink("PrivacyPolicy", LocKey::DOV_PRIVACY_POLICY,
                    Bind<&KESUserDataRightsManager::ShowPrivacyPolicy>()),
        EnglishLink("TermsOfService", LocKey::DOV_TERMS_OF_SERVICE,
                    Bind<&KESUserDataRightsManager::ShowTermsOfService>()),
    };
    const auto& law = KESUserDataRightsFlagHandler::instance();
    // The entry appears only under one of the two laws and with a rights manager present.
    // ShowUserDataRightsSettings relies on the latter, as it uses the manager without a check of
    // its own.
    if ((law.IsGDPR() || law.IsCCPA()) && DOVUserDataRightsManager::dovInstance())
        entries.push_back(EnglishLink("UserData", LocKey::DOV_GDPR_SETTINGS_DATA,
                                      Bind<&DOVStandardUIManager::ShowUserDataRightsSettings>(*this)));
    if (ShowsOneListAtATime())
        DismissSettingsMenu();
    legalSettings =
        CreateAndShowListView({.title = LocStringExtentions::GetEnglish(LocKey::DOV_GDPR_SETTINGS_LEGAL),
                               .entries = entries,
                               .onClose = Bind<&DOVStandardUIManager::DismissLegalSettings>(*this),
                               .destroyOnDismiss = true});
}

void DOVStandardUIManager::DismissLegalSettings()
{
    // On a tablet this brings back the settings that ShowLegalSettings dismissed. On a phone they
    // are still underneath.
    if (DismissList(legalSettings) && ShowsOneListAtATime())
        ShowSettingsMenu();
}

void DOVStandardUIManager::ShowUserDataRightsSettings()
{
    // As with the legal list, a second tap must not replace the reference through which the open
    // list is closed.
    if (userDataRightsSettings && IsViewDisplayed(*userDataRightsSettings))
        return;
    using Rights = DOVUserDataRightsManager;
    Rights& rights = *Rights::dovInstance();
    ListEntries entries = {
        EnglishLink("userDataPortability", LocKey::DOV_GDPR_SETTINGS_PORTABILITY,
                    Bind<&Rights::BeginPortabilityRequestFlow>(rights)),
        EnglishLink("userDataDeleteMyData", LocKey::DOV_GDPR_SETTINGS_RTBF,
                    Bind<&Rights::BeginDeleteMyDataFlow>(rights)),
    };
    const auto& law = KESUserDataRightsFlagHandler::instance();
    // GDPR goes before CCPA. If both flags are set, the list has three entries and the third is
    // the revocation; with neither it has just the first two.
    if (law.IsGDPR())
        entries.push_back(EnglishLink("userDataRevocation", LocKey::DOV_GDPR_SETTINGS_REVOKE_CONSENT_TITLE,
                                      Bind<&Rights::BeginRevocationRequestFlow>(rights)));
    else if (law.IsCCPA())
        entries.push_back(EnglishLink("californiaRights", LocKey::DOV_CCPA_CALIFORNIA_RIGHTS_TITLE,
                                      Bind<&Rights::ShowCaliforniaRightsPopup>(rights)));
    // Calls DismissList and not DismissLegalSettings, because the latter would reopen the settings
    // on a tablet just as the user data list is about to show.
    if (ShowsOneListAtATime())
        DismissList(legalSettings);
    userDataRightsSettings =
        CreateAndShowListView({.title = LocStringExtentions::GetEnglish(LocKey::DOV_GDPR_SETTINGS_DATA),
                               .entries = entries,
                               .onClose = Bind<&DOVStandardUIManager::DismissUserDataRightsSettings>(*this),
                               .destroyOnDismiss = true});
}

void DOVStandardUIManager::DismissUserDataRightsSettings()
{
    // ShowLegalSettings builds a new list here, with its entries chosen again by the law flags.
    if (DismissList(userDataRightsSettings) && ShowsOneListAtATime())
        ShowLegalSettings();
}

} // namespace vorpex
