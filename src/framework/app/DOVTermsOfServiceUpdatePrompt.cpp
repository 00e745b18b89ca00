/*
 * Decides whether the player has to accept changed terms, by comparing two version strings: the
 * one accepted last, which is saved, and the one the ad params name now. ShouldShow fetches the
 * latter and keeps it in latestUpdatePromptVersion, from where Accept copies it once the button is
 * pressed. ShouldShow therefore has to run before Show, as it does in AttemptToShow. New players
 * get the version in force without being asked.
 */
#include "framework/app/DOVTermsOfServiceUpdatePrompt.h"

#include "core/app/KESAppManager.h"
#include "core/app/KESAppSessionInfo.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/Saved.h"
#include "core/remote/KESAdParams.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "platform/base/Text.h"
#include "services/privacy/KESUserDataRightsManager.h"

namespace vorpex
{
namespace
{

// As the fallback for missing ad params it also means "nothing to offer": ShouldShow refuses it
// even when the player has accepted another version.
constexpr const char* DEFAULT_UPDATE_PROMPT_VERSION = "CCPA_2020";          // never prompted for
constexpr const char* FRESH_INSTALL_UPDATE_PROMPT_VERSION = "FreshInstall"; // stands for the version in force

constexpr const char* DEFAULT_UPDATE_PROMPT_MAIN_TEXT =
    "We've updated our {1} and {2} for {0}! Please review and \"Accept\" to continue";
// The link ids "TOS" and "PP" are the keys under which Show registers its touch handlers, so both
// places have to change together.
constexpr const char* TEXT_LINK_TOS_STRING =
    "<link=\"TOS\"><color=blue><u>Terms of Service</u></color></link>";
constexpr const char* TEXT_LINK_PP_STRING = "<link=\"PP\"><color=blue><u>Privacy Policy</u></color></link>";

std::string TermsVersionInForce(const char* fallback = DEFAULT_UPDATE_PROMPT_VERSION)
{
    return KESAdParams::GetString("TermsOfServiceUpdatePromptVersion", fallback);
}

} // namespace

void DOVTermsOfServiceUpdatePrompt::OnFreshInstall()
{
    // If the ad params name no version yet, the marker is kept instead. Say it is saved and a
    // later session names "V2": ShouldShow then swaps the marker for "V2" and asks nothing.
    currentUpdatePromptVersion = TermsVersionInForce(FRESH_INSTALL_UPDATE_PROMPT_VERSION);
}

void DOVTermsOfServiceUpdatePrompt::OnAdParamsReady()
{
    if (KESAppSessionInfo::isFreshInstall)
        currentUpdatePromptVersion = TermsVersionInForce();
}

bool DOVTermsOfServiceUpdatePrompt::ShouldShow()
{
    if (!KESAdParams::AreReady())
        return false;
    latestUpdatePromptVersion = TermsVersionInForce();
    // This needs the latest version set just above. Afterwards both strings are equal, so the
    // comparison below yields false.
    if (currentUpdatePromptVersion == FRESH_INSTALL_UPDATE_PROMPT_VERSION)
        Accept();
    return latestUpdatePromptVersion != currentUpdatePromptVersion &&
           latestUpdatePromptVersion != DEFAULT_UPDATE_PROMPT_VERSION;
}

bool DOVTermsOfServiceUpdatePrompt::AttemptToShow()
{
    if (!ShouldShow())
        return false;
    Show();
    return true;
}

void DOVTermsOfServiceUpdatePrompt::Show()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    DOVMessageBoxController* box = ui.CreateMessageBox();
    if (!box)
        return;
    // The box can't be cancelled and has a single active button, so accepting is the way out of
    // it.
    box->SetTitle(KESAppManager::instance->GetAppTitle())
        .SetMainText(GetMainText())
        .SetImage("img_messagebox_welcome")
        .SetCancelable(false)
        .SetButton1(LocStringExtentions::Get(LocKey::DOV_ACCEPT),
                    Bind<&DOVTermsOfServiceUpdatePrompt::Accept>(*this), MessageBoxButtonColor::Blue);
    box->SetButton2Active(false);
    box->EnableTouchOnTextLinks({{"TOS", &KESUserDataRightsManager::ShowTermsOfService},
                                 {"PP", &KESUserDataRightsManager::ShowPrivacyPolicy}});
    ui.ShowView(*box);
}

std::string DOVTermsOfServiceUpdatePrompt::GetMainText()
{
    // The title fills {0}, the terms link {1} and the policy link {2}; a text from the ad params
    // has to use the same numbers.
    const std::string text =
        Format(KESAdParams::GetString("TermsOfServiceUpdatePromptMainText", DEFAULT_UPDATE_PROMPT_MAIN_TEXT),
               KESAppManager::instance->GetAppTitle(), TEXT_LINK_TOS_STRING, TEXT_LINK_PP_STRING);
    return ReplaceAll(text, "!!", "!"); // the game's title may end with one
}

void DOVTermsOfServiceUpdatePrompt::ListSaved(Saved& save)
{
    save("CurrentUpdatePromptVersion", currentUpdatePromptVersion, DEFAULT_UPDATE_PROMPT_VERSION);
}

} // namespace vorpex
