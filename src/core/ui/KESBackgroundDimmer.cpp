/*
 * Fades a full-screen graphic to its end colour and back, and lets several views share one such
 * dimmer. Dim and Clear either start a tween or set the final colour at once; each new fade first
 * stops the running one and drops its callbacks. A graphic that has become clear is switched off.
 * The shared dimmer keeps a list of users with the newest last: that entry gets the taps and
 * usually sets the dimmer's place, and once the list is empty the dimmer clears.
 */
#include "core/ui/KESBackgroundDimmer.h"

#include "core/tween/ColorTweeners.h"
#include "core/ui/Views.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/PointerEvents.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(KESBackgroundDimmer);
VORPEX_COMPONENT(KESBackgroundDimmerShared);

namespace
{

constexpr float CLEAR_ALPHA = 1e-4f;

} // namespace

void KESBackgroundDimmer::OnCreated()
{
    target->Object().GetOrAddComponent<PointerTrigger>().On(PointerEventKind::Click) +=
        Listener<const PointerEvent&>(*this, [this](const PointerEvent&) { OnEventTriggerClicked(); });
    target->takesTouches = true; // touches end here
    // Describe doesn't list the flag, so it is derived from the colour; |= keeps a flag that
    // SetCustomEndColor has already set.
    useCustomEndColor |= customEndColor != DEFAULT_GLOBAL_END_COLOR;
}

void KESBackgroundDimmer::Dim(Animate animate, const Listener<>& onComplete)
{
    if (GetEndColor().a > 0)
        target->SetEnabled(true);
    target->GetTransform().SetLocalScale(OVER_SIZE_DIM_SCALE);
    if (animate == Animate::Yes) {
        Tween(Color::Clear(), GetEndColor(), tweenEasingTypeIn, onComplete);
    } else {
        StopTween();
        target->color = GetEndColor();
        onComplete();
    }
    onDimTweenStarted(animate == Animate::No);
}

void KESBackgroundDimmer::Clear(Animate animate, const Listener<>& onComplete)
{
    // An already clear graphic is not faded, because the tween starts from the end colour and
    // would make it flash up.
    if (animate == Animate::Yes && target->color.a > CLEAR_ALPHA) {
        Tween(GetEndColor(), Color::Clear(), tweenEasingTypeOut, onComplete);
    } else {
        StopTween();
        target->color = Color::Clear();
        target->SetEnabled(false);
        onComplete();
    }
    useCustomEndColor = customEndColor != DEFAULT_GLOBAL_END_COLOR;
    onClearTweenStarted(animate == Animate::No);
}

void KESBackgroundDimmer::Tween(Color from, Color to, TweenEasing easing, const Listener<>& onComplete)
{
    StopTween();
    // Must follow StopTween, which empties the callback list.
    SetOnTweenCompleteCallback(onComplete);
    tweener = KESUIGraphicColorTweener::Create(
        from, to, target,
        {.duration = tweenDuration,
         .delay = tweenDelay,
         .easing = easing,
         .onComplete = Bind<&KESBackgroundDimmer::HandleTweenCompleted>(*this)});
    tweener->Reset(); // shows the first value before the delay
    tweener->Start();
}

void KESBackgroundDimmer::StopTween()
{
    RemoveAndForget(tweener, TweenedValue::JumpsToItsEnd);
    onTweenComplete.clear();
}

void KESBackgroundDimmer::SetOnTweenCompleteCallback(const Listener<>& onComplete)
{
    onTweenComplete.push_back(onComplete);
}

void KESBackgroundDimmer::HandleTweenCompleted()
{
    // Comes before the callbacks: one of them may start a fade-in from clear, which would be
    // switched off again if this ran afterwards.
    SwitchOffWhenClear();
    for (const Listener<>& callback : std::exchange(onTweenComplete, {})) // they may start the next fade
        callback();
}

void KESBackgroundDimmer::SwitchOffWhenClear()
{
    if (target && target->color.a <= CLEAR_ALPHA)
        target->SetEnabled(false);
}

void KESBackgroundDimmer::OnDisabled()
{
    StopTween();
    SwitchOffWhenClear();
}

bool KESBackgroundDimmer::isVisible() const
{
    // Stricter than CLEAR_ALPHA: at an alpha of 0.005 the graphic can still be enabled but doesn't
    // count as visible.
    return target->IsEnabled() && target->color.a > 0.01f;
}

void KESBackgroundDimmer::SetCustomEndColor(Color color)
{
    customEndColor = color;
    useCustomEndColor = true;
}

void KESBackgroundDimmer::ResetCustomEndColor()
{
    customEndColor = DEFAULT_GLOBAL_END_COLOR;
    useCustomEndColor = false;
}

void KESBackgroundDimmer::SetupSafeAreaDim()
{
    SetCustomEndColor(Color::Black());
    tweenDuration = 0.35f;
    tweenEasingTypeIn = TweenEasing::CubeIn;
    tweenEasingTypeOut = TweenEasing::CubeOut;
}

void KESBackgroundDimmer::ResetToDefaultDarkening()
{
    tweenDuration = 0.2f;
    tweenEasingTypeIn = TweenEasing::IOSEaseOut;
    tweenEasingTypeOut = TweenEasing::IOSEaseOut;
}

void KESBackgroundDimmer::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, target);
    VORPEX_FIELDS(fields, tweenDuration, tweenDelay, tweenEasingTypeIn, tweenEasingTypeOut, customEndColor);
}

void KESBackgroundDimmerShared::AddUser(KESIDimmableView& user, Listener<KESBackgroundDimmer&> onTouch)
{
    Object().SetActive(true);
    const bool isSafeAreaDim = user.ShouldDoSafeAreaDim();
    if (isSafeAreaDim)
        SetupSafeAreaDim();
    else
        ResetToDefaultDarkening();

    std::erase_if(users, [](const DimUser& entry) { return !entry.user; });
    // Must be worked out before the new entry is added, while back() is still the previous newest.
    // When both want the safe-area dim, the dimmer stays where it is.
    const bool bothFillTheScreen = isSafeAreaDim && HasUsers() && users.back().user->ShouldDoSafeAreaDim();
    if (!bothFillTheScreen)
        StandBelow(user);
    users.push_back({user, std::move(onTouch)});
    // A visible dimmer changes at once, since a new fade would start from clear and uncover the
    // background.
    Dim(isVisible() ? Animate::No : Animate::Yes);
}

void KESBackgroundDimmerShared::RemoveUser(KESIDimmableView& user)
{
    const bool wasSafeAreaDim = user.ShouldDoSafeAreaDim();
    std::erase_if(users, [&](const DimUser& entry) { return !entry.user || entry.user == &user; });
    FollowNewestUser(!wasSafeAreaDim);
}

void KESBackgroundDimmerShared::RemoveMissingUsers()
{
    if (std::erase_if(users, [](const DimUser& user) { return !user.user; }) > 0)
        FollowNewestUser(true);
}

void KESBackgroundDimmerShared::FollowNewestUser(bool mayMove)
{
    if (!HasUsers()) {
        ResetToDefaultDarkening();
        Clear();
        return;
    }
    // Both callers have just removed the entries of destroyed views, so this reference can be
    // followed.
    KESIDimmableView& newest = *users.back().user;
    if (!newest.ShouldDoSafeAreaDim())
        ResetToDefaultDarkening();
    if (mayMove)
        StandBelow(newest);
    Dim(Animate::No);
}

bool KESBackgroundDimmerShared::HasUser(const KESIDimmableView& user) const
{
    return std::any_of(users.begin(), users.end(), [&](const DimUser& entry) { return entry.user == &user; });
}

void KESBackgroundDimmerShared::StandBelow(const KESIDimmableView& user)
{
    const int index = dynamic_cast<const Component&>(user).Object().SiblingIndex();
    // Leaving its old place shifts later siblings down by one. With the view at 4, a dimmer at 1
    // moves to 3 and one at 6 moves to 4, just before the view either way.
    Object().SetSiblingIndex(Object().SiblingIndex() < index ? index - 1 : index);
}

void KESBackgroundDimmerShared::OnEventTriggerClicked()
{
    if (HasUsers())
        users.back().onTouch(*this);
}

} // namespace vorpex
