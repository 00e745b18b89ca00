#pragma once

#include "framework/map/VerticalScroller.h"
#include "game/Forward.h"
#include "game/map/Forward.h"
#include "game/map/scroller/BubbleVerticalScrollerElement.h"

namespace vorpex
{

/// The level map's scroller.
class BubbleProceduralVerticalScroller : public VerticalScroller, public KESIUpdatable
{
public:
    /// Throws std::invalid_argument for templates that make no column.
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

    /// Ends the map after this many levels, unless it is infinite.
    void Setup(int maxNodeCount);
    /// Puts the item at the height that the screen's layout has for the current level.
    void SetScrollerAtNodeIndex(int nodeIndex);
    void SetScrollerAtElementIndex(int elementIndex);
    /// Paints the elements anew where they are.
    void Refresh();
    /// Null while that item's element isn't placed.
    BubbleVerticalScrollerElement* GetScrollerElementForNodeIndex(int nodeIndex) const;

    void Describe(FieldVisitor& fields) override;

private:
    void HookElement(Element& element) override;
    const Margins& DeviceMargins() const override;
    Placement AnchorFor(int elementIndex) const;

    Margins phoneMargins;
    Margins tabletPortraitMargins;
    Margins tabletLandscapeMargins;
};

} // namespace vorpex
