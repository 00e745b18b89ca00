/*
 * Shows a long row of cells with just enough objects to fill the window. ReloadData asks the
 * source for the sizes and lays out spans; scrolling then calls ShowVisibleCells, which recycles
 * the cells that left the window and asks the source for those that came in. An endless list
 * repeats its spans in several copies and is shifted back to the middle one unnoticed. Jumps and
 * snaps share one tween, which OnFrame advances. A data index names an entry, a cell index names
 * its place counted through the copies.
 */
#include "platform/ui/controls/RecyclingList.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(RecyclingCell);
VORPEX_COMPONENT(RecyclingList);

static float Eased(ListJump::Easing easing, float t)
{
    const float rest = 1 - t;
    switch (easing) {
    case ListJump::Easing::Immediate:
        return 1;
    case ListJump::Easing::Linear:
        return t;
    case ListJump::Easing::EaseInQuad:
        return t * t;
    case ListJump::Easing::EaseOutQuad:
        return 1 - rest * rest;
    case ListJump::Easing::EaseInOutQuad:
        return t < 0.5f ? 2 * t * t : 1 - 2 * rest * rest;
    case ListJump::Easing::EaseOutCubic:
        return 1 - rest * rest * rest;
    case ListJump::Easing::EaseOutBack:
        // Goes beyond 1 before it settles: t = 0.5 gives 1 - 0.25 * (1.35 - 1.70), about 1.09.
        return 1 - rest * rest * (2.70158f * rest - 1.70158f);
    }
    return t;
}

void RecyclingCell::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, kind);
}

void ListJump::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, placeInWindow, cellOffset, countsSpacing, easing, seconds);
}

ScrollView& RecyclingList::GetScrollView() const
{
    if (auto* scrollView = Object().GetComponent<ScrollView>())
        return *scrollView;
    throw std::logic_error("The recycling list \"" + Object().FullPath() +
                           "\" needs a scroll view beside it.");
}

void RecyclingList::OnCreated()
{
    RequestFrames();
    ScrollView& scrollView = GetScrollView();
    scrollView.onValueChanged += Listener<Vector2>(*this, [this, &scrollView](Vector2) {
        // Remembers movement by the player or by momentum, the only kind that leads to a snap.
        hasMovedSinceSnap |= scrollView.IsDragging() || scrollView.Velocity() != Vector2{};
        ShowVisibleCells();
        onScrolled(ScrollPosition());
    });
    if (!scrollView.content)
        return;
    // From the upper or left edge, across the whole window.
    const bool isVertical = direction == Axis::Vertical;
    scrollView.content->SetAnchors({0, isVertical ? 1.0f : 0.0f}, {isVertical ? 1.0f : 0.0f, 1});
    scrollView.content->SetPivot({0, 1});
}

void RecyclingList::RecycleActiveCells()
{
    for (const Ref<RecyclingCell>& cell : std::exchange(activeCells, {}))
        if (cell)
            Recycle(*cell);
}

void RecyclingList::ReloadData(float positionFactor)
{
    // A tween's ends and the cells' indices belong to the old spans, so both have to go before the
    // spans are rebuilt.
    StopTween();
    RecycleActiveCells();
    spans.clear();
    // An endless list has no padding, but spacing after its last cell too, so that the copies join
    // evenly. Two cells of 100 with spacing 5 have the length 210 there; otherwise, with paddings
    // of 10 and 20, they start at 10 and 115 and the length is 235.
    length = loop ? 0 : paddingStart;
    const int count = source ? source->CellCount(*this) : 0;
    for (int i = 0; i < count; ++i) {
        spans.push_back({length, source->CellSize(*this, i)});
        length += spans.back().size + (loop || i + 1 < count ? spacing : 0);
    }
    if (!loop)
        length += paddingEnd;
    // FollowWindow compares with this to find out whether the window has been resized.
    filledWindow = GetScrollView().Viewport().Size();
    // Enough copies that the middle one always has neighbours on both sides of the window.
    const bool isEndless = loop && length > 0;
    // A window of 250 over a length of 100 needs 2 * 3 + 1 = 7 copies, with copy 3 in the middle.
    // The count is odd, so there is a middle one.
    copies = isEndless ? 2 * static_cast<int>(std::ceil(VisibleSize() / length)) + 1 : 1;

    RectTransform& content = *GetScrollView().content;
    const float whole = length * static_cast<float>(copies);
    content.SetSizeDelta(direction == Axis::Vertical ? Vector2{0, whole} : Vector2{whole, 0});
    GetScrollView().StopMovement();
    // The factor is a part of one turn in an endless list, and a part of the scrollable distance
    // otherwise.
    SetScrollPosition(isEndless ? length * (static_cast<float>(copies / 2) + positionFactor)
                                : ScrollSize() * positionFactor);
    ShowVisibleCells();
}

void RecyclingList::RefreshActiveCells()
{
    for (RecyclingCell* cell : ActiveCells())
        cell->Refresh();
}

RecyclingCell& RecyclingList::GetCell(const SceneObject& cellTemplate)
{
    const auto* model = cellTemplate.GetComponent<RecyclingCell>();
    if (!model)
        throw std::logic_error("\"" + cellTemplate.FullPath() +
                               "\" has no RecyclingCell and can't be a list's cell.");
    // Cells destroyed elsewhere leave empty references, which the search below would follow.
    std::erase_if(recycledCells, [](const auto& cell) { return !cell; });
    const auto found = std::find_if(recycledCells.begin(), recycledCells.end(),
                                    [model](const auto& cell) { return cell->kind == model->kind; });
    if (found == recycledCells.end())
        return *cellTemplate.Clone(&GetScrollView().content->Object()).GetComponent<RecyclingCell>();
    // A reused cell is still inactive and holds its former content. The source fills it;
    // ShowVisibleCells places and activates it.
    RecyclingCell& cell = **found;
    recycledCells.erase(found);
    return cell;
}

void RecyclingList::Recycle(RecyclingCell& cell)
{
    cell.dataIndex = cell.cellIndex = -1;
    cell.Object().SetActive(false);
    recycledCells.emplace_back(cell);
}

float RecyclingList::ScrollPosition() const
{
    const Vector2 place = GetScrollView().content->AnchoredPosition();
    // Scrolling forward moves the content up or to the left, so the horizontal position is the
    // negated x.
    return direction == Axis::Vertical ? place.y : -place.x;
}

void RecyclingList::SetScrollPosition(float position)
{
    RectTransform& content = *GetScrollView().content;
    const Vector2 place = content.AnchoredPosition();
    content.SetAnchoredPosition(direction == Axis::Vertical ? Vector2{place.x, position}
                                                            : Vector2{-position, place.y});
}

float RecyclingList::VisibleSize() const
{
    return Along(GetScrollView().Viewport().Size(), direction);
}

float RecyclingList::ScrollSize() const
{
    return std::max(length * static_cast<float>(copies) - VisibleSize(), 0.0f);
}

bool RecyclingList::IsScrolling() const
{
    const ScrollView& scrollView = GetScrollView();
    return scrollView.IsDragging() || isTweening || Along(scrollView.Velocity(), direction) != 0;
}

std::vector<RecyclingCell*> RecyclingList::ActiveCells() const
{
    std::vector<RecyclingCell*> cells;
    for (const Ref<RecyclingCell>& cell : activeCells)
        if (cell)
            cells.push_back(cell.Get());
    return cells;
}

RecyclingList::Span RecyclingList::SpanOf(int cellIndex) const
{
    const int count = static_cast<int>(spans.size());
    // With 3 spans, cell index 7 is span 1 in copy 2, so its start moves on by two lengths. The
    // spans must not be empty.
    Span span = spans[static_cast<std::size_t>(cellIndex % count)];
    span.start += static_cast<float>(cellIndex / count) * length;
    return span;
}

int RecyclingList::CellIndexAt(float position) const
{
    if (spans.empty())
        return -1;
    const int count = static_cast<int>(spans.size());
    // Clamped, because a list pulled beyond its ends has positions outside every copy.
    const int copy = length > 0 ? std::clamp(static_cast<int>(position / length), 0, copies - 1) : 0;
    const float inside = position - static_cast<float>(copy) * length;
    // Finds the last span that starts at or before the place, so the spacing after a cell counts
    // as that cell. A place ahead of the first span gives index 0.
    const auto next = std::upper_bound(spans.begin(), spans.end(), inside,
                                       [](float place, const Span& span) { return place < span.start; });
    return copy * count + std::max(static_cast<int>(next - spans.begin()) - 1, 0);
}

void RecyclingList::ShowVisibleCells()
{
    // Comes first, since it may change the scroll position and recycle all cells.
    KeepNearMiddle();
    const float position = ScrollPosition();
    const int first = CellIndexAt(position);
    const int last = CellIndexAt(position + VisibleSize() - 0.01f); // not one that only touches the window
    // Empty references are dropped here as well, because the search below follows the ones that
    // remain.
    std::erase_if(activeCells, [&](const Ref<RecyclingCell>& cell) {
        if (cell && cell->cellIndex >= first && cell->cellIndex <= last)
            return false;
        if (cell)
            Recycle(*cell);
        return true;
    });
    for (int index = first; source && index >= 0 && index <= last; ++index) {
        // The active cells stay sorted by cell index: this is either the cell itself or the spot
        // to insert it at.
        const auto place = std::find_if(activeCells.begin(), activeCells.end(),
                                        [index](const auto& cell) { return cell->cellIndex >= index; });
        if (place != activeCells.end() && (*place)->cellIndex == index)
            continue;
        const int dataIndex = index % static_cast<int>(spans.size());
        // The place found above is used after this call, so the source must not change the active
        // cells in it, for example by reloading.
        RecyclingCell& cell = source->CellFor(*this, dataIndex, index);
        cell.dataIndex = dataIndex;
        cell.cellIndex = index;
        activeCells.insert(place, Ref(cell));

        RectTransform& rectangle = cell.GetRectTransform();
        const Axis across = direction == Axis::Vertical ? Axis::Horizontal : Axis::Vertical;
        Layout::Place(rectangle, across, 0, Along(GetScrollView().content->Size(), across));
        Layout::Place(rectangle, direction, SpanOf(index).start, SpanOf(index).size);
        cell.Object().SetActive(true);
    }
    DecorateActiveCells();
}

void RecyclingList::KeepNearMiddle()
{
    if (copies == 1)
        return;
    const float position = ScrollPosition();
    // With a length of 100 and 7 copies the middle one starts at 300. Position 430 is 130 from
    // there, one whole turn, and becomes 330; position 290 gives floor(-0.1) = -1 and becomes 390.
    const float fromMiddle = position - static_cast<float>(copies / 2) * length;
    const float turns = std::floor(fromMiddle / length);
    if (turns == 0)
        return;
    const float distance = -turns * length;
    GetScrollView().ShiftContent(direction == Axis::Vertical ? Vector2{0, distance} : Vector2{-distance, 0});
    // A running tween has to move along, or its next step would jump back by the distance.
    tweenFrom += distance;
    tweenTo += distance;
    // The cell indices now belong to other places, so the cells are handed out anew.
    RecycleActiveCells();
}

void RecyclingList::JumpToDataIndex(int dataIndex, const ListJump& jump)
{
    StartTween(dataIndex, jump, false);
}

void RecyclingList::StartTween(int dataIndex, const ListJump& jump, bool isSnap)
{
    StopTween();
    if (dataIndex < 0 || dataIndex >= static_cast<int>(spans.size()))
        return;
    const Span span = spans[static_cast<std::size_t>(dataIndex)];
    // Half of the spacing is added on either side of the cell, so its middle stays the same.
    const float size = span.size + (jump.countsSpacing ? spacing : 0);
    const float start = span.start - (jump.countsSpacing ? spacing / 2 : 0);
    // Brings a point of the cell to a point of the window: a cell at 200 of size 100, with both
    // factors 0.5 and a window of 300, gives 200 + 50 - 150 = 100.
    float wanted = start + size * jump.cellOffset - VisibleSize() * jump.placeInWindow;
    // From position 330 with a length of 100, a wanted 40 is 2.9 turns away; three turns make it
    // 340, the shortest way.
    if (copies > 1)
        wanted += std::nearbyint((ScrollPosition() - wanted) / length) * length; // the nearest copy
    else
        wanted = std::clamp(wanted, 0.0f, ScrollSize());

    // Momentum left from a swipe would pull against the tween.
    GetScrollView().StopMovement();
    tween = jump;
    tweenFrom = ScrollPosition();
    tweenTo = wanted;
    tweenElapsed = 0;
    isTweening = true;
    isSnapping = isSnap;
    // Such a jump ends within this call, so its onCompleted runs before the caller goes on.
    if (jump.easing == ListJump::Easing::Immediate || jump.seconds <= 0)
        FinishTween();
}

void RecyclingList::StopTween()
{
    isTweening = false;
    isSnapping = false;
}

void RecyclingList::ContinueTween()
{
    tweenElapsed += World::Current().Time().unscaledSeconds;
    if (tweenElapsed >= tween.seconds)
        return FinishTween();
    // Unclamped, because EaseOutBack goes beyond its target.
    SetScrollPosition(LerpUnclamped(tweenFrom, tweenTo, Eased(tween.easing, tweenElapsed / tween.seconds)));
    ShowVisibleCells();
    tween.onStep(tweenElapsed);
}

void RecyclingList::FinishTween()
{
    SetScrollPosition(tweenTo);
    ShowVisibleCells();
    // Read before StopTween clears it. The tween is stopped before the listener runs, so that a
    // jump started by the listener isn't cancelled.
    const bool wasSnap = isSnapping;
    StopTween();
    // A copy, because a listener that starts another jump overwrites `tween` while it runs.
    const Listener<> completed = tween.onCompleted;
    completed();
    if (wasSnap)
        OnSnapped();
}

void RecyclingList::Snap()
{
    // Takes the cell that lies at the snap's place in the window, such as the one in the middle
    // for 0.5.
    const int index = CellIndexAt(ScrollPosition() + VisibleSize() * snapJump.placeInWindow);
    if (index < 0)
        return;
    // Keeps OnFrame from snapping again until something moves the list.
    hasMovedSinceSnap = false;
    StartTween(index % static_cast<int>(spans.size()), snapJump, true);
}

void RecyclingList::OnFrame(float)
{
    ScrollView& scrollView = GetScrollView();
    // The finger wins over a jump, whose onCompleted is then not called.
    if (isTweening && scrollView.IsDragging())
        StopTween();
    // A snap waits until the finger is lifted and momentum has slowed to snapSpeed.
    if (isTweening)
        ContinueTween();
    else if (snapping && hasMovedSinceSnap && !scrollView.IsDragging() &&
             std::abs(Along(scrollView.Velocity(), direction)) <= snapSpeed)
        Snap();
}

void RecyclingList::FollowWindow()
{
    if (spans.empty())
        return;
    // With the window's size unchanged the spans still hold, and showing the visible cells is
    // enough.
    if (GetScrollView().Viewport().Size() == filledWindow)
        return ShowVisibleCells();
    const float whole = copies > 1 ? length : ScrollSize();
    // The place is kept as a fraction, since a new window size changes the scrollable distance. In
    // an endless list whole turns are dropped: 330 over a length of 100 is 3.3, and 0.3 is passed
    // on.
    const float place = whole > 0 ? ScrollPosition() / whole : 0;
    ReloadData(copies > 1 ? place - std::floor(place) : place);
}

void RecyclingList::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, direction, loop, spacing, paddingStart, paddingEnd, snapping, snapJump, snapSpeed);
}

} // namespace vorpex
