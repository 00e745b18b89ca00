// Celebrates a new tier, over the hub.
#pragma once

#include "core/ui/KESPopup.h"
#include "platform/draw/Forward.h"

namespace vorpex
{

class DOVLeaguesBadge;
class KESTMPButton;

class DOVLeaguesPromotionElement : public KESMultiLayoutElementBase
{
public:
    /// Shows the player's tier.
    void Init();
    void SetHeaderLabel(const std::string& text);
    void SetNewTierLabel(const std::string& text);
    void SetLeagueInfoLabel(const std::string& text);
    void SetNextButtonLabel(const std::string& text);
    void SetNextButtonCallback(const Listener<>& action);
    void EmitCelebrationConfettiParticles();
    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> headerLabel;
    Ref<DOVLeaguesBadge> leaguesBadge;
    Ref<TextLabel> newTierLabel;
    Ref<TextLabel> leagueInfoLabel;
    Ref<ParticleSystem> confettiParticles;
    Ref<KESTMPButton> nextButton;
};

/// Shown once the new tier is built. However it is closed, the hub then turns to that tier.
class DOVLeaguesPromotionController : public KESPopup<DOVLeaguesPromotionElement>
{
public:
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool clickingDimmerDismissesView() override { return true; }

private:
    void HandleNextButtonClicked();
};

} // namespace vorpex
