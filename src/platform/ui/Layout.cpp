/*
 * Collects rectangles whose layout is out of date and arranges them later in one go.
 * MarkForRebuild queues the topmost rectangle concerned, and Update, hooked into Transform, works
 * through the queue in rounds. Each rebuild walks the tree once for widths and once for heights,
 * calling the controllers it meets. Size changes return through NoticeNewSize, which queues them
 * unless they belong to the root in work. The queue and the other variables are shared by all of
 * these functions without a lock, so calls belong on one thread.
 */
#include "platform/ui/Layout.h"

#include "platform/base/Log.h"
#include "platform/base/Ranges.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace vorpex
{
namespace
{

// Holds each root at most once. A Ref may be empty by the time it is read, so readers test it.
std::vector<Ref<RectTransform>> pending;
const RectTransform* rootInWork = nullptr; // its rectangles are being arranged right now
int round = 0;                             // of RebuildPending; 0 outside it
// Counts calls of Arrange, so a lone group adds two per rebuild, one for each axis.
long numArrangements = 0;

Vector2 WithAlong(Vector2 v, Axis axis, float value)
{
    return axis == Axis::Horizontal ? Vector2{value, v.y} : Vector2{v.x, value};
}

template <class Visit> void ForEachController(const SceneObject& object, Visit visit)
{
    // By index, since callbacks about new sizes may add components.
    for (std::size_t i = 0; i < object.Components().size(); ++i) {
        Component& component = *object.Components()[i];
        if (component.IsEnabled())
            if (auto* controller = dynamic_cast<LayoutController*>(&component))
                visit(*controller);
    }
}

// Disabled controllers don't count.
bool HasController(const SceneObject& object, LayoutController::Target target)
{
    bool found = false;
    ForEachController(object,
                      [&](LayoutController& controller) { found |= controller.LayoutTarget() == target; });
    return found;
}

/// The highest rectangle whose groups decide about this one without a gap; null when nothing decides.
RectTransform* FindLayoutRoot(RectTransform& rectangle)
{
    SceneObject* root = &rectangle.Object();
    // For a text in a row in a column on a plain panel, the climb ends at the column, because the
    // panel has no group. A parent without a group ends it even if a group stands further up.
    while (root->Parent() && root->Parent()->GetRectTransform() &&
           HasController(*root->Parent(), LayoutController::Target::Children))
        root = root->Parent();
    if (root != &rectangle.Object() || HasController(*root, LayoutController::Target::Children) ||
        HasController(*root, LayoutController::Target::Self))
        return root->GetRectTransform();
    return nullptr;
}

/// Sizes that the layout itself has just given out don't count.
void NoticeNewSize(RectTransform& rectangle)
{
    // Without this test a rebuild would queue itself again with every size it sets. Changes that
    // belong to another root are still queued.
    if (!rootInWork || FindLayoutRoot(rectangle) != rootInWork)
        Layout::MarkForRebuild(rectangle);
}

// Exists for its side effect: initialising it installs the hooks, and the value is always true.
const bool areHooksSet = (Transform::SetLayoutHooks({&Layout::Update, &NoticeNewSize}), true);

int DepthInTree(const SceneObject& object)
{
    int depth = 0;
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        ++depth;
    return depth;
}

// WhileControlled stops below an object that has no enabled controller; Everything goes on to the
// leaves.
enum class Reach { WhileControlled, Everything };

void ArrangeSubtree(SceneObject& object, Axis axis, Reach reach)
{
    if (!object.IsSwitchedOn() || !object.GetRectTransform())
        return;
    // An object finds its own size before it shares that among its children.
    bool isControlling = false;
    for (const auto target : {LayoutController::Target::Self, LayoutController::Target::Children})
        ForEachController(object, [&](LayoutController& controller) {
            // Set before the target is compared, so either kind of controller keeps the walk going
            // down.
            isControlling = true;
            if (controller.LayoutTarget() != target)
                return;
            controller.Arrange(axis);
            ++numArrangements;
        });
    if (!isControlling && reach == Reach::WhileControlled)
        return;
    // Children follow their parent, since their own arranging starts from the size it has just
    // given them.
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        ArrangeSubtree(object.Child(i), axis, reach);
}

void Rebuild(RectTransform& root, Reach reach)
{
    // Rebuilds can nest when a callback calls RebuildNow, so the outer root is put back
    // afterwards, also after an exception. If it stayed set, Update would return early from then
    // on.
    const RectTransform* const outer = rootInWork;
    rootInWork = &root;
    try {
        ArrangeSubtree(root.Object(), Axis::Horizontal, reach);
        ArrangeSubtree(root.Object(), Axis::Vertical, reach);
    } catch (...) {
        rootInWork = outer;
        throw;
    }
    rootInWork = outer;
}

/// Rebuilds the pending roots, outer ones first. Callbacks may mark more on the way; rectangles that keep
/// changing each other's size are stopped after some rounds.
void RebuildPending()
{
    constexpr int MAXIMUM_ROUNDS = 20;
    for (round = 0; round < MAXIMUM_ROUNDS && !pending.empty(); ++round) {
        std::vector<std::pair<int, Ref<RectTransform>>> roots; // with their depth
        for (const Ref<RectTransform>& root : pending)
            if (root)
                roots.emplace_back(DepthInTree(root->Object()), root);
        // Emptied before the work starts, so that marks made by callbacks wait for the next round.
        pending.clear();
        // An outer root may resize inner ones, which would waste work done on them earlier. Equal
        // depths keep the order in which they were marked.
        std::stable_sort(roots.begin(), roots.end(), [](auto& a, auto& b) { return a.first < b.first; });
        for (const auto& [depth, root] : roots)
            if (root && root->Object().IsActiveInScene())
                Rebuild(*root, Reach::WhileControlled);
    }
    round = 0;
    // Only roots left over after the last round get here. They are reported and dropped, so the
    // next update doesn't take up the same loop.
    for (const Ref<RectTransform>& root : pending)
        if (root)
            LogWarning("Layout doesn't settle: rectangles keep changing each other's size around " +
                       root->Object().FullPath());
    pending.clear();
}

} // namespace

void Layout::MarkForRebuild(RectTransform& rectangle)
{
    RectTransform* root = FindLayoutRoot(rectangle);
    // A null root means that no controller is concerned. A root already queued needs no second
    // request.
    if (!root || Contains(pending, root))
        return;
    pending.emplace_back(root);
    Transform::RequestLayout();
}

void Layout::FitSize(RectTransform& rectangle, Axis axis, float size, Vector2& lastFit)
{
    // Compares with the fitter's previous result, not with the current size, which a group may
    // have changed since.
    const bool isNews = Along(lastFit, axis) != size;
    lastFit = WithAlong(lastFit, axis, size);
    if (Along(rectangle.Size(), axis) == size)
        return;
    rectangle.SetSizeAlong(axis, size);
    // Fitters in fitters need some rounds; a group that insists on a size of its own gets no more than one.
    constexpr int MAXIMUM_ROUNDS = 4;
    const SceneObject* parent = rectangle.Object().Parent();
    // The mark is made here because NoticeNewSize ignores sizes set under the root in work. A
    // fitter that finds 80 again while its group insists on 100 marks in round 0 only; a newly
    // found size may do so in rounds 0 to 3.
    if (round < (isNews ? MAXIMUM_ROUNDS : 1) && parent &&
        HasController(*parent, LayoutController::Target::Children))
        MarkForRebuild(rectangle);
}

void Layout::RebuildNow(RectTransform& rectangle)
{
    // Removes only this rectangle's own entry; a queued root above it still gets its turn.
    std::erase_if(pending, [&](const auto& root) { return root == &rectangle; });
    Rebuild(rectangle, Reach::Everything);
    if (!pending.empty())
        Transform::RequestLayout(); // reading rectangles on the way has used up the last request
}

void Layout::Update()
{
    // Reading a rectangle during a rebuild can lead back here, and must not start another pass in
    // the middle of it.
    if (rootInWork)
        return;
    // Comes first, so that roots marked while canvases are fitted are handled in the same update.
    Canvas::FitAll();
    RebuildPending();
}

SizeWish Layout::WishOf(const RectTransform& rectangle, Axis axis)
{
    SizeWish wish;
    // Each of the three values keeps its own priority, so they may come from different components.
    // All start at -1, so sources with a lower priority are passed over.
    SizeWish priorities;
    const auto take = [](float& value, float& priority, float offered, float offeredPriority) {
        if (offered < 0 || offeredPriority < priority)
            return;
        // An offer of 50 at priority 0 gives way to 30 at priority 1, and a further 40 at priority
        // 1 then raises that to 40.
        value = offeredPriority > priority ? offered : std::max(value, offered);
        priority = offeredPriority;
    };
    for (const auto& component : rectangle.Object().Components()) {
        const auto* source =
            component->IsEnabled() ? dynamic_cast<const LayoutSource*>(component.get()) : nullptr;
        if (!source)
            continue;
        const SizeWish offered = source->GetSizeWish(axis);
        const auto priority = static_cast<float>(source->LayoutPriority());
        take(wish.minimum, priorities.minimum, offered.minimum, priority);
        take(wish.preferred, priorities.preferred, offered.preferred, priority);
        take(wish.flexible, priorities.flexible, offered.flexible, priority);
    }
    // A minimum of 60 lifts a preferred 40 to 60. A value that no source specifies can stay at -1.
    if (wish.minimum >= 0)
        wish.preferred = std::max(wish.preferred, wish.minimum);
    return wish;
}

void Layout::Place(RectTransform& child, Axis axis, float start, float size)
{
    const bool isHorizontal = axis == Axis::Horizontal;
    const float edge = isHorizontal ? 0.0f : 1.0f;
    // Each setter is called only for a real change, so a settled layout causes no new notices.
    if (Along(child.AnchorMin(), axis) != edge || Along(child.AnchorMax(), axis) != edge)
        child.SetAnchors(WithAlong(child.AnchorMin(), axis, edge), WithAlong(child.AnchorMax(), axis, edge));
    if (Along(child.SizeDelta(), axis) != size)
        child.SetSizeDelta(WithAlong(child.SizeDelta(), axis, size));
    const float pivot = Along(child.Pivot(), axis);
    // The position is that of the pivot, and y grows upwards. With start 10, size 40 and pivot 0.5
    // it is 30 horizontally and -30 vertically.
    const float place = isHorizontal ? start + size * pivot : -start - size * (1 - pivot);
    if (Along(child.AnchoredPosition(), axis) != place)
        child.SetAnchoredPosition(WithAlong(child.AnchoredPosition(), axis, place));
}

long Layout::ArrangeCount()
{
    return numArrangements;
}

} // namespace vorpex
