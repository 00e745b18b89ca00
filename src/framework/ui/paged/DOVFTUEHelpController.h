#pragma once

#include "framework/ui/paged/DOVFTUEHelpElements.h"
#include "framework/ui/paged/DOVPaginatedPopupController.h"

namespace vorpex
{

/// Help for a player who meets a feature for the first time: a paged popup on a background that fades in.
class DOVFTUEHelpController : public DOVPaginatedPopupController
{
public:
    static constexpr Color BACKGROUND_START_COLOR{0, 0, 0, 0};
    static constexpr float BACKGROUND_FADE_SECONDS = 0.2f;

    /// See DOVFTUEHelpElements.
    void SetKeepOpenUntilEnd(bool keepOpen);

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    void Describe(FieldVisitor& fields) override;

private:
    void FadeBackground(Color from, Color to);
    void FinishBackgroundFade();

    Ref<Image> backgroundImage;
    Color backgroundEndColor; // as the template has it
    std::shared_ptr<KESTweenerBase> backgroundTweener;
};

} // namespace vorpex
