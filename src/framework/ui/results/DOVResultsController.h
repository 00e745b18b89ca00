#pragma once

#include "core/ui/KESPopup.h"
#include "framework/ui/results/DOVResultsElements.h"

namespace vorpex
{

class DOVCrossPromoResultScreenTray;

/// The screen at the end of a game: a table of numbers that count up, and two buttons. The standard UI
/// manager keeps one; fill it before each showing. It never leaves by itself. Where there is room, it moves
/// up for the tray of promoted apps.
class DOVResultsController : public KESPopup<DOVResultsElements>
{
public:
    /// Long side over short side; a shorter phone has no room for the tray.
    static constexpr float GAME_RESULTS_TRAY_SMALL_PHONE_CUTOFF = 1.75f;

    /// An empty text hides the header.
    void SetHeaderText(const std::string& text) { ForEachLayout(&Elements::SetHeaderText, text); }
    void SetSubHeaderText(const std::string& text, bool isNewHighScore);
    void SetInfoText(const std::string& text) { ForEachLayout(&Elements::SetInfoText, text); }
    /// Shows as many rows as the template has.
    void InsertTableEntries(const DOVResultsData& data);
    /// The back key runs the same action.
    void SetupButtonOne(const std::string& text, Listener<> action);
    /// This button flashes.
    void SetupButtonTwo(const std::string& text, Listener<> action);
    /// An index without an icon hides them all.
    void SetResultIcon(int index) { ForEachLayout(&Elements::SetResultIcon, index); }
    void SetNextDealButtonFlashing(bool isFlashing);
    static DOVCrossPromoResultScreenTray* resultsScreenCrossPromoTray();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    void Describe(FieldVisitor& fields) override;

private:
    /// Null unless it has something to show.
    static DOVCrossPromoResultScreenTray* ReadyTray();
    static bool ShouldUseAlternatePrefabs(const KESLayout& layout);
    void SwapInAlternatePrefabs();
    bool DoesLayoutSupportTray() const;
    void MakeRoomForTray();
    bool HoldsTopFrameRate() const { return true; }

    Listener<> delOnButtonOnePressed;
    Listener<> delOnButtonTwoPressed;
    /// Further inactive children, which stand in for the layouts of their device and orientation.
    std::vector<Element> alternatePrefabsForCrossPromoTraySupport;
    bool usingAlternatePrefabs = false;
};

} // namespace vorpex
