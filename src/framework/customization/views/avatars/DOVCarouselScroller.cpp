/*
 * Tells its delegate how far each active cell is from the middle, so that the delegate can style
 * it, and switches snapping with the drag. The start of a drag stops a running tween and turns
 * snapping off; the end turns it on until OnSnapped.
 */
#include "framework/customization/views/avatars/DOVCarouselScroller.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCarouselScroller);

void DOVCarouselScroller::OnCreated()
{
    snapping = false;
    RecyclingList::OnCreated();
}

void DOVCarouselScroller::SetCarouselDelegate(Ref<DOVICarouselScrollerDelegate> delegate)
{
    // Stored before the reload, because DecorateActiveCells does nothing without a delegate.
    _carouselDelegate = std::move(delegate);
    SetSource(_carouselDelegate);
    ReloadData();
}

void DOVCarouselScroller::DecorateActiveCells()
{
    // A window without size is left out, as half of it is the divisor in CalculateElementDistance.
    if (!_carouselDelegate || VisibleSize() <= 0)
        return;
    for (int index = 0; RecyclingCell * cell : ActiveCells())
        _carouselDelegate->DecorateCellView(*this, *cell, CalculateElementDistance(cell->GetTransform()),
                                            cell->DataIndex(), index++);
}

float DOVCarouselScroller::CalculateElementDistance(const Transform& element) const
{
    const Vector3 place = GetTransform().WorldToLocal(element.Position());
    const float offset = GetScrollView().horizontal ? place.x : place.y;
    // In a window of 400 an offset of -100 gives 0.5; from 200 on the result stays 1.
    return std::min(std::abs(offset) / (VisibleSize() / 2), 1.0f);
}

bool DOVCarouselScroller::Handles(PointerEventKind kind) const
{
    using enum PointerEventKind;
    return kind == BeginDrag || kind == EndDrag || kind == Click;
}

void DOVCarouselScroller::OnBeginDrag(const PointerEvent&)
{
    StopTween();
    snapping = false;
}

void DOVCarouselScroller::OnEndDrag(const PointerEvent&)
{
    // Must precede the callback: a snap that finishes within it clears the flag, and setting it
    // later would leave it on.
    snapping = true;
    RefreshActiveCells();
    onDragEndedAction();
}

} // namespace vorpex
