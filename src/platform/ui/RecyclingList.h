// A long list that has views for its visible part only.
#pragma once

#include "platform/ui/ScrollView.h"

#include <functional>
#include <vector>

namespace vorpex
{

/// One view of a recycling list, on the root object of its template.
class RecyclingCell : public Component
{
public:
    /// Cells are reused for entries of the same kind.
    std::string kind;
    int DataIndex() const { return dataIndex; }
    /// Grows beyond the number of entries when the list loops.
    int CellIndex() const { return cellIndex; }
    bool IsShown() const { return dataIndex >= 0; }
    /// Called by RefreshActiveCells.
    virtual void Refresh() {}
    void Describe(FieldVisitor& fields) override;

private:
    friend class RecyclingList;
    int dataIndex = -1;
    int cellIndex = -1;
};

/// How a recycling list moves to an entry.
struct ListJump {
    enum class Easing {
        Immediate,
        Linear,
        EaseInQuad,
        EaseOutQuad,
        EaseInOutQuad,
        EaseOutCubic,
        EaseOutBack
    };

    float scrollerOffset = 0; // where in the window the entry comes to stand: 0 its beginning, 1 its end
    float cellOffset = 0;     // which place of the entry comes to stand there
    bool countsSpacing = true;
    Easing easing = Easing::Immediate;
    float seconds = 0;
    Listener<> onCompleted;
    Listener<float> onStep; // with the elapsed seconds

    void Describe(FieldVisitor& fields);
};
VORPEX_ENUM_NAMES(ListJump::Easing, {{0, "Immediate"},
                                     {1, "Linear"},
                                     {2, "EaseInQuad"},
                                     {3, "EaseOutQuad"},
                                     {4, "EaseInOutQuad"},
                                     {5, "EaseOutCubic"},
                                     {6, "EaseOutBack"}});

/// Stands on the object of a scroll view. Positions run along its axis, in canvas units from the beginning.
class RecyclingList : public Component
{
public:
    /// Knows the entries.
    class Source
    {
    public:
        virtual ~Source() = default;
        virtual int CellCount(const RecyclingList& list) = 0;
        virtual float CellSize(const RecyclingList& list, int dataIndex) = 0;
        /// Takes a cell from list.GetCell(template) and fills it.
        virtual RecyclingCell& CellFor(RecyclingList& list, int dataIndex, int cellIndex) = 0;
    };

    enum class Direction { Vertical, Horizontal };
    Listener<RecyclingList&, RecyclingCell&> onCellVisibilityChanged;
    ListenerList<float> onScrolled; // the position
    ListenerList<bool> onScrollingChanged;

    void SetSource(Source* newSource, Referable& owner);
    /// Asks the source for everything anew; the position is a part (0..1) of the whole length.
    void ReloadData(float positionFactor = 0);
    void RefreshActiveCells();
    /// A recycled cell or a new one.
    RecyclingCell& GetCell(const SceneObject& cellTemplate);

    float ScrollPosition() const;
    void SetScrollPosition(float position);
    float ScrollSize() const;  // the length that can be scrolled over
    float VisibleSize() const; // of the window
    bool IsScrolling() const;
    bool IsTweening() const { return isTweening; }

    std::vector<RecyclingCell*> ActiveCells() const; // in order
    int CellIndexAt(float position) const;
    int DataIndexOf(int cellIndex) const;
    void JumpToDataIndex(int dataIndex, const ListJump& jump = {});
    void StopTween();

    bool snapping = false; // the nearest entry moves to its place when the list has slowed down
    ListJump snapJump{0.5f, 0.5f, true, ListJump::Easing::EaseOutQuad, 0.3f, {}, {}};
    float snapVelocityThreshold = 200;
    float snapWatchOffset = 0.5f; // the place in the window whose entry snaps
    void Snap();

    ScrollView& GetScrollView() const;
    bool IsLooping() const { return loop; }
    void SetLooping(bool isLooping);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnFrame(float seconds) override;
    void OnRectChanged() override;
    /// Subclasses may change the visible cells after each move.
    virtual void DecorateActiveCells() {}
    virtual void OnSnapped() {}

private:
    void ContentMoved(Vector2 normalizedPosition);
    void ShowVisibleCells();
    void HideCell(std::size_t activeIndex);
    float CellStart(int cellIndex) const;
    float CellEnd(int cellIndex) const;

    Source* source = nullptr;
    Ref<Referable> sourceOwner;
    Direction direction = Direction::Vertical;
    bool loop = false;
    float spacing = 0;
    float paddingStart = 0;
    float paddingEnd = 0;

    std::vector<float> cellEnds; // from the content's beginning; three times over when looping
    int dataCount = 0;
    std::vector<Ref<RecyclingCell>> activeCells;
    std::vector<Ref<RecyclingCell>> recycledCells;
    bool isTweening = false;
    bool wasScrolling = false;
    ListJump tween;
    float tweenFrom = 0;
    float tweenTo = 0;
    float tweenElapsed = 0;
};
VORPEX_ENUM_NAMES(RecyclingList::Direction, {{0, "Vertical"}, {1, "Horizontal"}});

} // namespace vorpex
