// The hub's footer: the next opponents, a status line and the play button.
#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVLeaguesHubAvatarView;
class KESImageFlasher;
class KESTMPButton;

class DOVLeaguesHubNextGameView : public Component, public KESIMultiLayoutElement
{
public:
    /// Closes the hub, before the game is dealt or resumed.
    Listener<> dismissRootViewAction;

    void Populate();
    virtual void UpdateAvatars();
    void SetIsWaiting(bool isWaiting);
    void SetNextGameLabel(const std::string& text);
    void SetAllButtonsInteractable(bool isInteractable);
    // The play button flashes between these two.
    void OnViewShown();
    void OnViewDismissed();

    /// Hides the opponents until the content-in animation reveals them.
    void PlayOutHoldAnimation();
    /// Prepares the content-in animation. Call it before the next three.
    void SetupContentInAnimation(float delay, Listener<> onCompleted);
    void AddContentInAnimationOnBegan(const Listener<>& action);
    /// Replays one that has ended.
    void StartContentInAnimation();
    /// Jumps to its end, without the callbacks.
    void CancelContentInAnimation();

    const KESLayout& layoutType() const override { return _layoutType; }
    void Describe(FieldVisitor& fields) override;

private:
    void Play(bool resumes);

    KESLayout _layoutType;
    Ref<SceneObject> leagueGameStatusContainer;
    Ref<TextLabel> leagueGameStatusLabel;
    Ref<KESTMPButton> buttonPlay;
    Ref<KESImageFlasher> nextDealFlasher;
    std::vector<Ref<DOVLeaguesHubAvatarView>> leagueOpponents;
    Ref<ClipPlayer> contentAnimationComponent;
    std::shared_ptr<Clip> contentInAnimation;
    std::shared_ptr<Clip> contentOutHoldAnimation;
    std::shared_ptr<KESTweenerBase> contentInAnimationTweener;
};

/// Also shows the player's side.
class DOVLeaguesHub1v1NextGameView : public DOVLeaguesHubNextGameView
{
public:
    void UpdateAvatars() override;
    void Describe(FieldVisitor& fields) override;

private:
    std::vector<Ref<DOVLeaguesHubAvatarView>> playerTeamAvatars;
};

} // namespace vorpex
