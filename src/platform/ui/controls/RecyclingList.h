// A long list that has views for its visible part only.
#pragma once

#include "platform/ui/controls/ScrollView.h"

#include <string>
#include <vector>

namespace vorpex
{

/// One view of a recycling list, on the root object of its template.
class RecyclingCell : public Component
{
public:
    std::string kind;                           // cells are reused for entries of the same kind
    int DataIndex() const { return dataIndex; } // -1 while it waits to be reused
    int CellIndex() const { return cellIndex; } // a looping list counts on beyond its entries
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

    float placeInWindow = 0; // target position in the window: 0 its start, 1 its end
    float cellOffset = 0;    // the point of the entry that goes there: 0 its start, 1 its end
    bool countsSpacing = true;
    Easing easing = Easing::Immediate;
    float seconds = 0;
    Listener<> onCompleted;
    Listener<float> onStep; // with the elapsed seconds

    void Describe(FieldVisitor& fields);
};
VORPEX_ENUM_NAMES(ListJump::Easing, Immediate, Linear, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseOutCubic,
                  EaseOutBack);

/// Goes on a scroll view's object. Positions are canvas units along its axis, from the start of the list.
class RecyclingList : public Component
{
public:
    /// Supplies the number of entries, their sizes and their cells.
    class Source
    {
    public:
        virtual ~Source() = default;
        virtual int CellCount(const RecyclingList& list) = 0;
        virtual float CellSize(const RecyclingList& list, int dataIndex) = 0;
        /// Takes a cell from `list.GetCell(template)` and fills it.
        virtual RecyclingCell& CellFor(RecyclingList& list, int dataIndex, int cellIndex) = 0;
    };

    ListenerList<float> onScrolled; // the position

    /// Nothing shows before the first ReloadData.
    void SetSource(Ref<Source> argSource) { source = std::move(argSource); }
    /// Reads the source again and scrolls to a fraction (0..1) of the scrollable length.
    void ReloadData(float positionFactor = 0);
    void RefreshActiveCells();
    /// A recycled cell of the template's kind, or a new one.
    RecyclingCell& GetCell(const SceneObject& cellTemplate);

    float ScrollPosition() const;
    void SetScrollPosition(float position);
    float ScrollSize() const;  // the length that can be scrolled over
    float VisibleSize() const; // of the window
    bool IsScrolling() const;
    bool IsTweening() const { return isTweening; }

    std::vector<RecyclingCell*> ActiveCells() const; // in order
    int CellIndexAt(float position) const;           // the nearest one; -1 in an empty list
    void JumpToDataIndex(int dataIndex, const ListJump& jump);
    void StopTween();

    bool snapping = false; // the nearest entry moves to its place once the list has slowed down
    ListJump snapJump{0.5f, 0.5f, true, ListJump::Easing::EaseOutQuad, 0.3f, {}, {}};
    float snapSpeed = 200; // canvas units a second
    void Snap();

    ScrollView& GetScrollView() const;
    bool IsLooping() const { return loop; }

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnFrame(float seconds) override;
    void OnEnabled() override { FollowWindow(); }
    void OnRectChanged() override { FollowWindow(); }
    /// For subclasses: after each move and reload.
    virtual void DecorateActiveCells() {}
    virtual void OnSnapped() {}

private:
    struct Span {
        float start = 0;
        float size = 0;
    };
    Span SpanOf(int cellIndex) const;
    int CellCount() const { return static_cast<int>(spans.size()) * copies; }
    void ShowVisibleCells();
    /// Updates the visible cells after the window was resized, or scrolled while the list was hidden.
    void FollowWindow();
    void Recycle(RecyclingCell& cell);
    void RecycleActiveCells();
    void StartTween(int dataIndex, const ListJump& jump, bool isSnap);
    void ContinueTween();
    void FinishTween();
    void KeepNearMiddle();

    Ref<Source> source;
    Axis direction = Axis::Vertical;
    bool loop = false; // the entries repeat endlessly
    float spacing = 0;
    float paddingStart = 0;
    float paddingEnd = 0;

    std::vector<Span> spans; // of each entry
    float length = 0;        // of all entries
    int copies = 1;          // of the whole list, when looping
    Vector2 filledWindow;    // its size at the last ReloadData
    std::vector<Ref<RecyclingCell>> activeCells;
    std::vector<Ref<RecyclingCell>> recycledCells;

    bool isTweening = false;
    bool isSnapping = false;
    bool hasMovedSinceSnap = false;
    ListJump tween;
    float tweenFrom = 0;
    float tweenTo = 0;
    float tweenElapsed = 0;
};

} // namespace vorpex
