/*
 * Collects tweeners and other trackers, and calls onAllTweensComplete when both lists have run
 * empty. Each tracked item gets a completion callback that takes it off its list and then checks
 * for the end. Listeners are dropped after a report, so a later one reaches only those added
 * since.
 */
#include "core/tween/KESTweenTracker.h"

#include <algorithm>

namespace vorpex
{

template <class Item> static void RemoveOne(std::vector<std::shared_ptr<Item>>& items, const Item* item)
{
    const auto found = std::find_if(items.begin(), items.end(),
                                    [item](const auto& candidate) { return candidate.get() == item; });
    // Erases a single match, so a tweener tracked twice needs both of its callbacks to leave the
    // list.
    if (found != items.end())
        items.erase(found);
}

void KESTweenTracker::TrackTweener(const Tweener& tween)
{
    if (!tween || tween->TweenCompleted())
        return;
    // By plain pointer, since the tweener owns this callback.
    tween->onTweenCompleted += Listener<>(*this, [this, tweener = tween.get()] {
        RemoveOne(activeTweeners, tweener);
        CheckForCompletion();
    });
    activeTweeners.push_back(tween);
}

void KESTweenTracker::TrackOtherTracker(std::shared_ptr<KESTweenTracker> otherTracker)
{
    if (!otherTracker || !otherTracker->HasActiveTweeners())
        return;
    otherTracker->onAllTweensComplete += Listener<>(*this, [this, other = otherTracker.get()] {
        RemoveOne(nestedTweenTrackers, other);
        CheckForCompletion();
    });
    nestedTweenTrackers.push_back(std::move(otherTracker));
}

bool KESTweenTracker::AreAllTweensComplete() const
{
    // Looks at the tweeners' own state, so it also counts those that ended with their callbacks
    // skipped and are still listed. True for an empty list.
    return std::all_of(activeTweeners.begin(), activeTweeners.end(),
                       [](const Tweener& tweener) { return tweener->TweenCompleted(); });
}

void KESTweenTracker::StartAllTweens(bool startNestedTrackers)
{
    for (const Tweener& tweener : std::vector(activeTweeners))
        tweener->Start();
    if (!startNestedTrackers)
        return;
    for (const auto& tracker : std::vector(nestedTweenTrackers))
        tracker->StartAllTweens(true);
}

void KESTweenTracker::StopAllTweens(OnComplete ownCallback, TweenedValue values, OnComplete callbacks)
{
    // Cleared before anything stops, because the completion callbacks of the tweeners could
    // otherwise still report the end.
    if (ownCallback == OnComplete::IsSkipped)
        onAllTweensComplete.Clear();

    const Ref<KESTweenTracker> self(*this); // its owner may be done with it as soon as one has ended
    for (const Tweener& tweener : std::vector(activeTweeners))
        tweener->Remove(values, callbacks);
    if (!self)
        return;
    // Tweeners whose callbacks were skipped are still listed; they must go before the nested
    // trackers report, or CheckForCompletion would find this list occupied.
    activeTweeners.clear();

    for (const auto& tracker : std::vector(nestedTweenTrackers))
        tracker->StopAllTweens(ownCallback, values, callbacks);
    if (!self)
        return;
    nestedTweenTrackers.clear();

    // If a callback above has already reported, the listeners are gone and this reaches nobody
    // twice.
    if (ownCallback == OnComplete::IsCalled)
        ReportCompletion();
}

void KESTweenTracker::CheckForCompletion()
{
    // Also true when nothing was ever tracked, so calling this by hand then reports at once.
    if (activeTweeners.empty() && nestedTweenTrackers.empty())
        ReportCompletion();
}

void KESTweenTracker::ReportCompletion()
{
    const Ref<KESTweenTracker> self(*this);
    onAllTweensComplete();
    if (self) // its owner may have been done with it
        onAllTweensComplete.Clear();
}

} // namespace vorpex
