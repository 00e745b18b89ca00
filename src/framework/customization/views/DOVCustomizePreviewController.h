#pragma once

#include "framework/customization/views/DOVCustomizePreviewElements.h"
#include "framework/ui/FullScreenView.h"

namespace vorpex
{

/// Shows chosen options together, and applies them when the player agrees. The preview leaves by itself,
/// whichever way the player decides.
class DOVCustomizePreviewController : public FullScreenView<DOVCustomizePreviewElements>
{
public:
    void Configure(const CustomizationChoices& choices);
    /// Comes once the options are applied and saved, as the preview begins to leave.
    void SetOptionsAppliedCB(Listener<> callback) { onOptionsAppliedCB = std::move(callback); }

    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    void Dismiss();
    void BeginToApply();

    Listener<> onOptionsAppliedCB;
    CustomizationChoices displayedOptions;
};

} // namespace vorpex
