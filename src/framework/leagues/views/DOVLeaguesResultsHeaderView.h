// The top of a game's results screen: after a league game the tier, else the screen's own header.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/base/Listener.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVLeaguesBadge;
class KESTMPButton;

class DOVLeaguesResultsHeaderContentView : public Component, public KESIMultiLayoutElement
{
public:
    /// Names the tier in which the game was played, even when the player has just left it.
    void Populate();
    /// The line below the tier's name.
    void SetHeaderLabel(const std::string& text);

    const KESLayout& layoutType() const override { return _layoutType; }
    void Describe(FieldVisitor& fields) override;

private:
    KESLayout _layoutType;
    Ref<TextLabel> leaguesHeaderLabel;
    Ref<TextLabel> leaguesSubHeaderLabel;
    Ref<DOVLeaguesBadge> leaguesBadge;
};

/// Two optional arrows turn the screen's pages. Every flag here is true for the left one.
class DOVLeaguesResultsHeaderView : public Component
{
public:
    void Populate(Listener<bool> argOnArrowDownAction);
    void SetHeaderLabel(const std::string& text);
    bool HasArrowButtons() const { return leftArrowButton && rightArrowButton; }
    /// Hides the pressed arrow and shows the other.
    void SetArrowButtonInteraction(bool isLeftButtonPressed);
    void ControllerSwitchPage(bool isLeftButtonPressed) const { onArrowDownAction(isLeftButtonPressed); }

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    Ref<SceneObject> defaultHeaderContent;
    Ref<TextLabel> headerLabel;
    Ref<DOVLeaguesResultsHeaderContentView> leaguesHeaderContent;
    Ref<KESTMPButton> leftArrowButton;
    Ref<KESTMPButton> rightArrowButton;
    Listener<bool> onArrowDownAction;
};

} // namespace vorpex
