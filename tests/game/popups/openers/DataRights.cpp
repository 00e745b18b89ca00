/*
 * Registers the data rights screens with the popup walk. Three of them are built directly from
 * their templates: MakeDataRightsScreen creates the screen, the opening function fills in the
 * texts, and ShowView comes last. The fourth is left to the rights manager, which opens it by
 * itself. They are all declared as ignoring the back key.
 */
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/privacy/DOVUserDataRightsManager.h"
#include "framework/privacy/screens/DOVUserDataRightsConfirmationController.h"
#include "framework/privacy/screens/DOVUserDataRightsRequestStatusController.h"
#include "framework/privacy/screens/DOVUserDataRightsRevokedController.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

// Filled here with their longest texts, since the flows that open them need a server.
template <class Screen> Screen& MakeDataRightsScreen(const std::string& name)
{
    // The name is that of a template under privacy/ and must match the stored asset. The screen is
    // created but not yet shown, which gives the caller time to fill it.
    return *KESUIManager::instance->InstantiateMultiLayoutUI<Screen>(
        AssetLibrary::Shared().Load<Template>("privacy/" + name));
}

void OpenDataRightsConfirmation(WatchableScene&)
{
    using LocStringExtentions::GetEnglish;
    auto& screen = MakeDataRightsScreen<DOVUserDataRightsConfirmationController>("Confirmation");
    screen.SetTitleText(GetEnglish(LocKey::DOV_GDPR_SETTINGS_REVOKE_CONSENT_TITLE));
    screen.SetMainText(GetEnglish(LocKey::DOV_GDPR_CONFIRMATION_RTBF_BODY));
    // The button repeats the title's text, and its empty callback means that no action is attached
    // to it here.
    screen.SetDeleteConfirmButton(GetEnglish(LocKey::DOV_GDPR_SETTINGS_REVOKE_CONSENT_TITLE), {});
    KESUIManager::instance->ShowView(screen);
}

void OpenDataRightsStatus(WatchableScene&)
{
    auto& screen = MakeDataRightsScreen<DOVUserDataRightsRequestStatusController>("RequestStatus");
    screen.SetStatusText(LocStringExtentions::GetEnglish(LocKey::DOV_GDPR_PORTABILITY_STATUS_IN_PROGRESS));
    // The code has the 36-character form of a UUID, and the layout has to hold it.
    screen.SetClaimCode("3f2504e0-4f89-41d3-9a0c-0305e82c3301");
    KESUIManager::instance->ShowView(screen);
}

void OpenDataRightsRevoked(WatchableScene&)
{
    auto& screen = MakeDataRightsScreen<DOVUserDataRightsRevokedController>("Revoked");
    screen.SetTitleText(LocStringExtentions::GetEnglish(LocKey::DOV_GDPR_SETTINGS_REVOKE_CONSENT_TITLE));
    screen.SetMainText(LocStringExtentions::GetEnglish(LocKey::DOV_GDPR_REVOKED_FINAL_BODY));
    KESUIManager::instance->ShowView(screen);
}

// The walk has to be told that the back key does nothing here, as it would otherwise judge the
// screen by the default behaviour.
const PopupOpener dataRightsConfirmation({.name = "DataRightsConfirmation",
                                          .open = OpenDataRightsConfirmation,
                                          .backKey = WalkedPopup::BackKey::IsIgnored});
const PopupOpener dataRightsStatus({.name = "DataRightsStatus",
                                    .open = OpenDataRightsStatus,
                                    .backKey = WalkedPopup::BackKey::IsIgnored});
const PopupOpener dataRightsRevoked({.name = "DataRightsRevoked",
                                     .open = OpenDataRightsRevoked,
                                     .backKey = WalkedPopup::BackKey::IsIgnored});

const PopupOpener californiaRights({
    .name = "DataRightsOptOut",
    .open = [](WatchableScene&) { DOVUserDataRightsManager::dovInstance()->ShowCaliforniaRightsPopup(); },
    .backKey = WalkedPopup::BackKey::IsIgnored,
});

} // namespace
} // namespace vorpex
