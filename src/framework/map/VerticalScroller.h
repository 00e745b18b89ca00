#pragma once

#include "framework/map/ScrollMotion.h"
#include "framework/map/ScrollerColumn.h"
#include "platform/base/Geometry.h"
#include "platform/base/ListenerList.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

#include <deque>
#include <memory>

namespace vorpex
{

class BoxCollider;
class PointerTrigger;
class VerticalScrollerElement;

/// Shows a column of any length with a few live elements, and lets a finger move it. An element that leaves
/// the view goes to a pool, and one for the next index appears on the other side. The elements' container
/// stands at the origin of the camera's world, neither turned nor scaled. Subclasses decide where the column
/// is put, and drive its frames.
class VerticalScroller : public Component
{
public:
    using Element = VerticalScrollerElement;
    /// Takes the element that is now nearest the middle, and whether motion brought it there.
    using IndexListener = Listener<Element&, bool>;

    void UpdateReferenceCamera(Camera& camera);
    /// Measures the screen anew. The offsets, in canvas units, are kept free beyond the map's ends.
    void UpdateScrollRectSize(float offsetFromTop, float offsetFromBottom);
    /// Puts all elements into the pool.
    void Cleanup();

    int CurrentElementIndex() const { return currentElementIndex; }
    int GetElementIndexBasedOnNodeIndex(int nodeIndex) const { return column->ElementOf(nodeIndex); }
    void AddOnCurrentIndexUpdatedListener(const IndexListener& listener);
    void RemoveOnCurrentIndexUpdatedListener(const IndexListener& listener);

    bool IsInteractable() const { return isInteractable; }
    void SetInteractable(bool argIsInteractable);
    bool IsMoving() const { return motion.speed != 0; }
    // Positions are pixels.
    virtual void OnPointerDown(Vector2 position);
    void OnPointerUp(Vector2 position);
    void OnDrag(Vector2 position);
    void StopScrollerInput() { receivingInput = false; }

    void Describe(FieldVisitor& fields) override;

protected:
    using Placement = ScrollerColumn::Placement;
    /// Canvas units between the visible rectangle's edges and the map's ends.
    struct Margins {
        float top = 0;
        float bottom = 0;
        void Describe(FieldVisitor& fields);
    };

    /// Called once for each new element.
    virtual void HookElement(Element& element) = 0;
    /// Called after a jump, and after an element was recycled.
    virtual void OnElementsPlaced() {}
    virtual const Margins& DeviceMargins() const = 0;
    // Where the map's ends come to rest, in the world.
    virtual float TopBound() const;
    float BottomBound() const;
    float ConvertScreenSpaceDistanceToScrollerSpaceDistance(float canvasUnits) const;

    /// Measures the templates and begins to listen to touches. Throws std::invalid_argument for templates
    /// that make no column.
    void CreateColumn();
    void UpdateScrollSpeed(float seconds);
    void MoveElements(float offset);
    void RebuildAround(Placement element);
    /// The place of element 0 or 1 when the column rests on its lower end.
    Placement AnchorAtBottom(int elementIndex) const;
    static Placement PlacementOf(const Element& element);
    /// Null while that item's element isn't placed.
    Element* FindElementOf(int nodeIndex) const;

    // Set by the scene.
    Ref<Camera> referenceCamera;
    bool isInfinite = false;

    std::optional<ScrollerColumn> column;
    std::deque<Ref<Element>> spawnedElements; // from the lowest up
    std::vector<Ref<Element>> elementPool;
    int currentElementIndex = 0;
    ScrollMotion motion;
    bool receivingInput = false;

private:
    void RecycleElementOutOfView();
    void SetCurrentElement(int index, bool isManualScroll);
    Element& CreateElement(const Template& source);
    Element& GetPooledElement(int index);
    Element& Place(Placement placement);
    void ReturnToPool(Element& element);
    bool AcceptsTouchAt(Vector2 position) const;

    // Set by the scene.
    Ref<Transform> scrollElementsContainer;
    Ref<RectTransform> inputRectTransform;      // where touches scroll
    Ref<RectTransform> scrollViewRectTransform; // where the map is seen
    Ref<PointerTrigger> eventTrigger;
    Ref<BoxCollider> eventTriggerCollider;
    std::shared_ptr<Template> startingScrollElement;
    std::vector<std::shared_ptr<Template>> scrollElements; // the cycle; their names must differ
    bool isInteractable = false;
    int numOfElementsToSpawn = 0;
    float scrollMaxSpeed = 1; // world units for each frame
    float scrollSensitivity = 1;
    float scrollDeceleration = 0.1f;          // speed lost in a second
    float minDragDistanceToCancelButtons = 0; // pixels

    bool wasDragged = false;                // since the last jump
    std::vector<std::string> templateNames; // by the column's shape index
    Ref<SceneObject> pooledElementsContainer;
    ListenerList<Element&, bool> onCurrentIndexUpdated;
    Rect scrollRect; // world
    Margins customMargins;

    Vector2 originalInputStartPosition; // of the press
    Vector2 currentInputStartPosition;  // in the last frame
    Vector2 currentInputPosition;
};

} // namespace vorpex
