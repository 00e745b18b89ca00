#pragma once

#include "core/ui/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/ui/results/DOVResultsElementsRow.h"

namespace vorpex
{

class KESImageFlasher;
class KESTMPButton;

/// One layout of the results screen; DOVResultsController explains the setters.
class DOVResultsElements : public KESMultiLayoutElementBase
{
public:
    std::vector<Ref<DOVResultsElementsRow>> resultRows;
    Ref<RectTransform> contentsContainer;
    Ref<SceneObject> leaderboardContainer; // optional; hidden until the game shows it

    virtual void Init();
    KESTMPButton& GetButtonOne() const { return *buttonOne; }
    KESTMPButton& GetButtonTwo() const { return *buttonTwo; }
    void SetHeaderText(const std::string& text);
    void SetSubHeaderText(const std::string& text, bool isNewHighScore);
    void SetInfoText(const std::string& text);
    void InsertTableEntries(const DOVResultsData& data);
    void SetResultIcon(int index);
    virtual void SetNextDealButtonFlashing(bool isFlashing);

    /// Takes the button out of its layout group, so that it stays where it is, in front of the contents.
    void PositionLeaderboardButton();
    virtual void AdjustResultsScreenPositionForCrossPromoTray(float y);
    /// Back to where the template has the contents.
    void ResetResultsScreenPosition() { AdjustResultsScreenPositionForCrossPromoTray(restingY); }
    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> headerLabel;
    Ref<TextLabel> leftColumnTitle;
    Ref<TextLabel> rightColumnTitle;
    Ref<KESTMPButton> buttonOne;
    Ref<KESTMPButton> buttonTwo;
    // Optional.
    Ref<TextLabel> leaderboardSubheaderLabel; // the plain sub-header
    Ref<TextLabel> subHeaderLabel;            // the information line
    Ref<SceneObject> subHeaderParentObject;   // the sub-header of a new high score
    std::vector<Ref<TextLabel>> subHeaderLabelsBlue;
    Ref<KESImageFlasher> nextDealFlasher; // the one on the second button unless set
    std::vector<Ref<SceneObject>> resultIcons;

    float restingY = 0;
};

} // namespace vorpex
