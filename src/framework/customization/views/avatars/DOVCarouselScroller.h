// A recycling list whose cells look different by their distance from its middle.
#pragma once

#include "platform/ui/controls/RecyclingList.h"

namespace vorpex
{

class DOVICarouselScrollerDelegate : public RecyclingList::Source
{
public:
    /// After every move. The distance goes from 0 in the middle to 1 at the window's edge and beyond.
    virtual void DecorateCellView(RecyclingList& list, RecyclingCell& cell, float distance, int dataIndex,
                                  int cellIndex) = 0;
};

using DOVCarouselScrollerCellView = RecyclingCell;

/// Snaps only after a drag. The pivot is the middle.
class DOVCarouselScroller : public RecyclingList, public PointerHandler
{
public:
    Listener<> onDragEndedAction;
    Listener<const PointerEvent&> onPointerClickAction; // also at the end of a drag

    DOVICarouselScrollerDelegate* carouselDelegate() const { return _carouselDelegate.Get(); }
    /// Shows its cells, from the first.
    void SetCarouselDelegate(Ref<DOVICarouselScrollerDelegate> delegate);
    void DecorateActiveCells() override;
    virtual float CalculateElementDistance(const Transform& element) const;

    bool Handles(PointerEventKind kind) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override { onPointerClickAction(event); }

protected:
    void OnCreated() override;
    void OnSnapped() override { snapping = false; }

private:
    Ref<DOVICarouselScrollerDelegate> _carouselDelegate;
};

} // namespace vorpex
