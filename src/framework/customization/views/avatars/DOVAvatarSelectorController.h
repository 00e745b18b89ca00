#pragma once

#include "core/ui/KESPopup.h"
#include "framework/customization/views/avatars/DOVAvatarSelectorElements.h"

#include <optional>

namespace vorpex
{

/// A popup in which the player picks a picture from a carousel. Only reports: whoever opens it keeps the
/// choice, edits the name and dismisses it.
class DOVAvatarSelectorController : public KESPopup<DOVAvatarSelectorElements>
{
public:
    // Call both before the popup is shown.
    void LoadWithAvatarDefinitions(const std::vector<DOVAvatarDefinition>& avatars);
    void SetData(int argStartingDataIndex) { startingDataIndex = argStartingDataIndex; }

    void SetTitleText(const std::string& text) { ForEachLayout(&Elements::SetTitleText, text); }
    void SetHeaderText(const std::string& text) { ForEachLayout(&Elements::SetHeaderText, text); }
    void SetEditNameText(const std::string& name) { ForEachLayout(&Elements::SetEditNameText, name); }
    void SetEditNameVisible(bool isVisible) { ForEachLayout(&Elements::SetEditNameVisible, isVisible); }
    /// Shows the name without its edit button.
    void DisablePlayerNameEditBox() { ForEachLayout(&Elements::DisablePlayerNameEditBox); }

    /// The callback gets the id of the chosen avatar.
    void SetOnDoneButtonPressed(const Listener<int>& callback);
    void SetOnEditNameButtonPressed(const Listener<>& callback);
    /// For the back key and the close button.
    void SetOnBackButtonPressed(Listener<> callback) { onBackButtonPressed = std::move(callback); }
    void OnBackButtonPressed() { onBackButtonPressed(); }
    bool ShouldBlockFrameRateLimiter() const { return DisplayedLayout().ShouldBlockFrameRateLimiter(); }

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    void DoUpdate(const KESTimeVals&) override { ForEachLayout(&Elements::FollowCarousel); }
    void Describe(FieldVisitor& fields) override;

private:
    void HandleIndexChanged(int index);

    std::vector<Ref<Button>> backButtons;
    Listener<> onBackButtonPressed;
    std::optional<int> startingDataIndex;
};

} // namespace vorpex
