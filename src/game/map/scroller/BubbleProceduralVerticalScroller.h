// Shows a column of any length with a few live elements, and lets a finger move it.
#pragma once

#include "core/managers/KESIUpdatable.h"
#include "framework/map/ScrollMotion.h"
#include "framework/map/ScrollerColumn.h"
#include "game/Forward.h"
#include "game/map/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/base/ListenerList.h"
#include "platform/scene/Component.h"

#include <deque>
#include <memory>

namespace vorpex
{
class BoxCollider;
class PointerTrigger;

/// An element that leaves the view goes to a pool, and one for the next index appears on the other side. The
/// elements' container stands at the origin of the camera's world, neither turned nor scaled.
class BubbleProceduralVerticalScroller : public Component, public KESIUpdatable
{
public:
    using Element = BubbleVerticalScrollerElement;
    /// Takes the element that is now nearest the middle, and whether a finger brought it there.
    using IndexListener = Listener<Element&, bool>;

    /// Throws std::invalid_argument for templates that make no column.
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

    /// Where a finite map ends.
    void Setup(int argMaxNodeCount);
    void UpdateReferenceCamera(Camera& argCamera);
    /// Measures the screen anew. The offsets, in canvas units, are kept free beyond the map's ends.
    void UpdateScrollRectSize(float argOffsetFromTop, float argOffsetFromBottom);

    /// Puts the item at the height that the screen's layout has for the current level.
    void SetScrollerAtNodeIndex(int argNodeIndex);
    void SetScrollerAtElementIndex(int argElementIndex);
    /// Paints the elements anew where they are.
    void Refresh();

    int CurrentElementIndex() const { return currentElementIndex; }
    int GetElementIndexBasedOnNodeIndex(int argNodeIndex) const { return column->ElementOf(argNodeIndex); }
    /// Null while that item's element isn't placed.
    Element* GetScrollerElementForNodeIndex(int argNodeIndex) const;
    void AddOnCurrentIndexUpdatedListener(const IndexListener& argListener);
    void RemoveOnCurrentIndexUpdatedListener(const IndexListener& argListener);

    bool IsInteractable() const { return isInteractable; }
    void SetInteractable(bool argIsInteractable);
    bool IsMoving() const { return motion.speed != 0; }
    // Positions are pixels.
    void OnPointerDown(Vector2 argPosition);
    void OnPointerUp(Vector2 argPosition);
    void OnDrag(Vector2 argPosition);

    void Describe(FieldVisitor& fields) override;

private:
    using Placement = ScrollerColumn::Placement;
    /// Canvas units between the visible rectangle's edges and the map's ends.
    struct Margins {
        float top = 0;
        float bottom = 0;
        void Describe(FieldVisitor& fields);
    };

    void UpdateScrollSpeed(float seconds);
    void UpdateElementPositions(float offset);
    void RecycleElementOutOfView();
    void SetCurrentElement(int index, bool isManualScroll);
    void RebuildAround(Placement element);
    Placement AnchorFor(int elementIndex) const;

    Element& CreateElement(const Template& source);
    Element& GetPooledElement(int index);
    Element& Place(Placement placement);
    void ReturnToPool(Element& element);

    const Margins& DeviceMargins() const;
    float BottomBound() const;
    float TopBound() const;
    float ConvertScreenSpaceDistanceToScrollerSpaceDistance(float canvasUnits) const;
    bool AcceptsTouchAt(Vector2 position) const;
    void StopScrollerInput() { receivingInput = false; }

    // Set by the scene.
    Ref<Transform> scrollElementsContainer;
    Ref<Camera> referenceCamera;
    Ref<RectTransform> inputRectTransform;      // where touches scroll
    Ref<RectTransform> scrollViewRectTransform; // where the map is seen
    Ref<PointerTrigger> eventTrigger;
    Ref<BoxCollider> eventTriggerCollider;
    std::shared_ptr<Template> startingScrollElement;
    std::vector<std::shared_ptr<Template>> scrollElements; // the cycle; their names must differ
    bool isInteractable = false;
    bool isInfinite = false;
    int numOfElementsToSpawn = 0;
    float scrollMaxSpeed = 1; // world units for each frame
    float scrollSensitivity = 1;
    float scrollDeceleration = 0.1f;          // speed lost in a second
    float minDragDistanceToCancelButtons = 0; // pixels
    Margins phoneMargins;
    Margins tabletPortraitMargins;
    Margins tabletLandscapeMargins;

    std::optional<ScrollerColumn> column;
    std::vector<std::string> templateNames;   // by the column's shape index
    std::deque<Ref<Element>> spawnedElements; // from the lowest up
    std::vector<Ref<Element>> elementPool;
    Ref<SceneObject> pooledElementsContainer;
    int currentElementIndex = 0;
    ListenerList<Element&, bool> onCurrentIndexUpdated;
    Rect scrollRect; // world
    Margins customMargins;

    ScrollMotion motion;
    bool receivingInput = false;
    Vector2 originalInputStartPosition; // of the press
    Vector2 currentInputStartPosition;  // in the last frame
    Vector2 currentInputPosition;
};

} // namespace vorpex
