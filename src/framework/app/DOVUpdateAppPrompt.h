#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"

namespace vorpex
{

/// Offers the newer version that the ad params name: on up to three days, or until the player accepts.
/// Versions are the store's version codes.
class DOVUpdateAppPrompt : public Referable, public KESISaveable
{
public:
    static constexpr int MAX_PROMPT_COUNT = 3;

    KESEvent<> onPromptShown;
    KESEvent<> onPromptAccepted;

    /// Starts counting anew when the version on offer is newer than the last.
    bool ShouldShow();
    bool AttemptToShow();
    void Show();
    static int GetCurrentVersion();
    static int GetUpdateVersion();

    void ListSaved(Saved& save) override;

private:
    void Decline();
    void Accept();

    int currentUpdatePromptVersion = 0; // the newest that was offered
    int timesPrompted = 0;
    DateTime scheduledTime; // of the next prompt, at the earliest
};

} // namespace vorpex
