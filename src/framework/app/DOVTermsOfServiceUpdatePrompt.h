#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/Referable.h"

#include <string>

namespace vorpex
{

/// Has the player accept new terms of service, whenever the ad params name another version than the accepted
/// one. A new player has accepted the version in force with the consent.
class DOVTermsOfServiceUpdatePrompt : public Referable, public KESISaveable
{
public:
    void OnFreshInstall();
    void OnAdParamsReady();

    bool ShouldShow();
    bool AttemptToShow();
    void Show();
    static std::string GetMainText();

    void ListSaved(Saved& save) override;

private:
    void Accept() { currentUpdatePromptVersion = latestUpdatePromptVersion; }

    std::string currentUpdatePromptVersion; // accepted
    std::string latestUpdatePromptVersion;  // offered
};

} // namespace vorpex
