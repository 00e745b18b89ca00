// Shows chosen options together, and applies them when the player agrees.
#pragma once

#include "framework/customization/views/DOVCustomizePreviewElements.h"
#include "framework/ui/FullScreenView.h"

namespace vorpex
{

/// It leaves by itself, whichever way the player decides.
class DOVCustomizePreviewController : public FullScreenView<DOVCustomizePreviewElements>
{
public:
    void Configure(const CustomizationChoices& argChoices);
    /// Comes once the options are applied and saved, as the preview begins to leave.
    void SetOptionsAppliedCB(Listener<> argCallback) { onOptionsAppliedCB = std::move(argCallback); }

    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    void Dismiss();
    void BeginToApply();

    Listener<> onOptionsAppliedCB;
    CustomizationChoices displayedOptions;
};

} // namespace vorpex
