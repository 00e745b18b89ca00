// A popup in which the player picks a picture from a carousel.
#pragma once

#include "core/ui/KESPopup.h"
#include "framework/customization/views/avatars/DOVAvatarSelectorElements.h"

#include <optional>

namespace vorpex
{

/// It only reports: whoever opens it keeps the choice, edits the name and dismisses it.
class DOVAvatarSelectorController : public KESPopup<DOVAvatarSelectorElements>
{
public:
    // Call both before the popup is shown.
    void LoadWithAvatarDefinitions(const std::vector<DOVAvatarDefinition>& argAvatars);
    void SetData(int argStartingDataIndex) { startingDataIndex = argStartingDataIndex; }

    void SetTitleText(const std::string& argText) { ForEachLayout(&Elements::SetTitleText, argText); }
    void SetHeaderText(const std::string& argText) { ForEachLayout(&Elements::SetHeaderText, argText); }
    void SetEditNameText(const std::string& argName) { ForEachLayout(&Elements::SetEditNameText, argName); }
    void SetEditNameVisible(bool argIsVisible) { ForEachLayout(&Elements::SetEditNameVisible, argIsVisible); }
    /// Shows the name without its edit button.
    void DisablePlayerNameEditBox() { ForEachLayout(&Elements::DisablePlayerNameEditBox); }

    /// The callback gets the id of the chosen avatar.
    void SetOnDoneButtonPressed(const Listener<int>& argCallback);
    void SetOnEditNameButtonPressed(const Listener<>& argCallback);
    /// For the back key and the close button.
    void SetOnBackButtonPressed(Listener<> argCallback) { onBackButtonPressed = std::move(argCallback); }
    void OnBackButtonPressed() { onBackButtonPressed(); }
    bool ShouldBlockFrameRateLimiter() const { return DisplayedLayout().ShouldBlockFrameRateLimiter(); }

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    void DoUpdate(const KESTimeVals&) override { ForEachLayout(&Elements::FollowCarousel); }
    void Describe(FieldVisitor& fields) override;

private:
    void HandleIndexChanged(int argIndex);

    std::vector<Ref<Button>> backButtons;
    Listener<> onBackButtonPressed;
    std::optional<int> startingDataIndex;
};

} // namespace vorpex
