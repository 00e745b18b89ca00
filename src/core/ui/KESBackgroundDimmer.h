// Darkens what lies behind a popup and catches the touches there.
#pragma once

#include "core/containers/CallbackList.h"
#include "core/tween/TweenEasing.h"
#include "core/ui/Animate.h"
#include "core/ui/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// Fades one full-screen graphic between clear and its end colour.
class KESBackgroundDimmer : public Component
{
public:
    static constexpr float OVER_SIZE_DIM_SCALE = 2; // it overhangs the screen
    static constexpr Color DEFAULT_GLOBAL_END_COLOR{0, 0, 0, 0.75f};

    Listener<KESBackgroundDimmer&> onClicked;
    /// Called when a fade starts; the argument tells whether it is instant.
    CallbackList<bool> onDimTweenStarted;
    CallbackList<bool> onClearTweenStarted;

    /// The callback runs when the fade has ended, unless a later fade has replaced it.
    void Dim(Animate animate = Animate::Yes, const Listener<>& onComplete = {});
    void Clear(Animate animate = Animate::Yes, const Listener<>& onComplete = {});
    /// Adds a callback to the running fade.
    void SetOnTweenCompleteCallback(const Listener<>& onComplete);
    bool isVisible() const;

    /// Takes effect with the next Dim.
    void SetCustomEndColor(Color color);
    void ResetCustomEndColor();
    /// Opaque black, slower: for what lies outside the safe area.
    void SetupSafeAreaDim();
    void ResetToDefaultDarkening();

    virtual void OnEventTriggerClicked() { onClicked(*this); }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    Color GetEndColor() const { return useCustomEndColor ? customEndColor : DEFAULT_GLOBAL_END_COLOR; }
    void Tween(Color from, Color to, TweenEasing easing, const Listener<>& onComplete);
    void StopTween();
    void HandleTweenCompleted();
    void SwitchOffWhenClear();

    Ref<Graphic> target;
    float tweenDuration = 0.2f; // seconds
    float tweenDelay = 0.1f;
    TweenEasing tweenEasingTypeIn = TweenEasing::IOSEaseOut;
    TweenEasing tweenEasingTypeOut = TweenEasing::IOSEaseOut;
    bool useCustomEndColor = false;
    Color customEndColor = DEFAULT_GLOBAL_END_COLOR;
    std::shared_ptr<KESUIGraphicColorTweener> tweener;
    std::vector<Listener<>> onTweenComplete;
};

/// One dimmer for all views on the stack, placed just behind the newest view that uses it.
class KESBackgroundDimmerShared : public KESBackgroundDimmer
{
public:
    /// Without an action a tap beside the view does nothing.
    void AddUser(KESIDimmableView& user, Listener<KESBackgroundDimmer&> onTouch = {});
    void RemoveUser(KESIDimmableView& user);
    /// Drops users that were destroyed without removing themselves.
    void RemoveMissingUsers();
    bool HasUser(const KESIDimmableView& user) const;
    bool HasUsers() const { return !users.empty(); }

    /// Calls the newest user's callback only.
    void OnEventTriggerClicked() override;

private:
    void StandBelow(const KESIDimmableView& user);
    void FollowNewestUser(bool mayMove);

    struct DimUser {
        Ref<KESIDimmableView> user;
        Listener<KESBackgroundDimmer&> onTouch;
    };
    std::vector<DimUser> users; // the newest last
};

} // namespace vorpex
