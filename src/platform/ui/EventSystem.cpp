/*
 * Turns touches, the mouse and a few keys into calls on pointer handlers. Each frame the current
 * system serves typing, the back key and the arrow keys, then moves each touch and presses, drags
 * or releases it, or hovers when there is none. Presses, clicks, drags and scrolls go to the
 * nearest object from the hit one upwards that handles them, while enter and exit go to the whole
 * chain of ancestors. Handlers may destroy objects, cancel touches or disable the system, so much
 * of the code updates its state before a call and checks it again afterwards.
 */
#include "platform/ui/EventSystem.h"

#include "platform/base/Ranges.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/BoxCollider.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/RectMask.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/InputField.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(EventSystem);

namespace
{

constexpr const char* BACK_KEY = "Escape";

// Enabled systems, the latest enabled last. Disabling the last one makes the one before it current
// again.
std::vector<EventSystem*> activeSystems;

struct Hit {
    SceneObject* object = nullptr;
    Camera* camera = nullptr;
    bool isInterface = false;
};

enum class Touched { Nowhere, InMargin, OnFace };

// Tests the enabled graphics of one object. A hit on a face wins at once; a margin counts only if
// no face holds the point.
Touched FindTouchedPart(const SceneObject& object, Vector2 worldPoint)
{
    Touched part = Touched::Nowhere;
    for (const auto& component : object.Components()) {
        const auto* graphic =
            component->IsEnabled() ? dynamic_cast<const Graphic*>(component.get()) : nullptr;
        const Affine2D& toWorld = object.GetTransform().WorldMatrix();
        // A matrix with determinant 0, as from a scale of zero, has no inverse, so such an object
        // can't be touched.
        if (!graphic || !graphic->takesTouches || toWorld.Determinant() == 0)
            continue;
        const Rect face = graphic->GetRectTransform().GetRect();
        const Vector2 margin = graphic->TouchMargin();
        const Vector2 point = toWorld.Inverse().Point(worldPoint);
        if (face.Contains(point))
            return Touched::OnFace;
        // Compared in local units: a face from 0 to 100 with a margin of 10 also takes a point at
        // 105.
        if (Rect::FromMinMax(face.Min() - margin, face.Max() + margin).Contains(point))
            part = Touched::InMargin;
    }
    return part;
}

/// The front-most touchable graphic of an object and its children, which lie in front of it. Objects further
/// in front whose touch margin, but not the graphic itself, holds the point go to `inMargin`, front-most
/// first.
SceneObject* FindTouched(SceneObject& object, Vector2 worldPoint, bool takesTouches,
                         std::vector<SceneObject*>& inMargin)
{
    if (!object.IsSwitchedOn())
        return nullptr;
    // A parent that blocks touches blocks this group too, unless the group ignores its parents.
    // The result is handed down, so a group further below can switch touches on again only by
    // ignoring its parents.
    if (const auto* group = object.GetComponent<CanvasGroup>(); group && group->IsEnabled())
        takesTouches = group->takesTouches && (takesTouches || group->ignoresParentGroups);
    // The mask cuts off the children as well, so a point outside it rules out the whole branch,
    // margins included.
    if (const auto* mask = object.GetComponent<RectMask>();
        mask && mask->IsEnabled() && !mask->WorldBounds().Contains(worldPoint))
        return nullptr;
    // Runs from the last child to the first, because later siblings are drawn over earlier ones.
    for (std::size_t i = object.ChildCount(); i-- > 0;)
        if (SceneObject* found = FindTouched(object.Child(i), worldPoint, takesTouches, inMargin))
            return found;
    const Touched part = takesTouches ? FindTouchedPart(object, worldPoint) : Touched::Nowhere;
    if (part == Touched::InMargin)
        inMargin.push_back(&object);
    return part == Touched::OnFace ? &object : nullptr;
}

/// Sibling indices from the root down: compares as the hierarchy is drawn.
std::vector<int> PlaceInHierarchy(const SceneObject& object)
{
    std::vector<int> place;
    for (const SceneObject* above = &object; above; above = above->Parent())
        place.push_back(above->SiblingIndex());
    // Collected from the object upwards, but the comparison has to start at the root.
    std::reverse(place.begin(), place.end());
    return place;
}

bool IsInFront(const BoxCollider& a, const BoxCollider& b)
{
    const float depthA = a.GetTransform().Depth();
    const float depthB = b.GetTransform().Depth();
    // The smaller depth is in front. At equal depth the later place wins: {0, 2} lies in front of
    // {0, 1, 5}, and a child at {0, 2, 0} in front of its parent at {0, 2}.
    return depthA != depthB ? depthA < depthB : PlaceInHierarchy(a.Object()) > PlaceInHierarchy(b.Object());
}

// Collects the active handlers in a list of its own, so that a handler can change the object's
// components while Send goes through the list.
std::vector<Ref<Component>> HandlersOn(const SceneObject& object, PointerEventKind kind)
{
    std::vector<Ref<Component>> handlers;
    for (const auto& component : object.Components()) {
        const auto* handler =
            component->IsActive() ? dynamic_cast<PointerHandler*>(component.get()) : nullptr;
        if (handler && handler->Handles(kind))
            handlers.emplace_back(*component);
    }
    return handlers;
}

// Starts with the object itself. Null if the object is null or nothing up to the root handles the
// kind.
SceneObject* FindHandlingObject(SceneObject* object, PointerEventKind kind)
{
    while (object && HandlersOn(*object, kind).empty())
        object = object->Parent();
    return object;
}

/// The control that a tap on this object presses; null for a panel, or an area that is only dragged.
SceneObject* FindControl(const Hit& hit)
{
    SceneObject* object = hit.object;
    // A Selectable ends the search whether or not it handles clicks.
    while (object && !object->GetComponent<Selectable>() &&
           HandlersOn(*object, PointerEventKind::Click).empty())
        object = object->Parent();
    return object;
}

/// In pixels.
Rect FaceOf(const SceneObject& control, const Camera& camera)
{
    if (const RectTransform* rectangle = control.GetRectTransform())
        return ScreenRectOf(*rectangle, camera);
    const auto* collider = control.GetComponent<BoxCollider>();
    const Rect world = collider ? collider->WorldBounds() : Rect();
    return Rect::FromMinMax(camera.WorldToScreen(world.Min()), camera.WorldToScreen(world.Max()));
}

/// Whether a touch in one control's margin goes to that control, although it hit another one's graphic. It
/// does when the other lies beneath as a background, such as a row or a card, and not when it is a neighbour.
bool MayTakeFrom(const Hit& face, const Hit& inMargin)
{
    const SceneObject* const touched = FindControl(face);
    const SceneObject* const control = FindControl(inMargin);
    // The centre of the margin's control decides: a small button in the middle of a row may take
    // the touch from the row, a button beside the row may not. An empty face has no camera, but
    // then `touched` is null and the condition ends before the camera is used.
    return !touched || !control || touched == control ||
           FaceOf(*touched, *face.camera).Contains(FaceOf(*control, *inMargin.camera).Center());
}

// Margin hits gather on the way from front to back and are weighed against the first face found,
// even if that belongs to another canvas or camera. The order of the loops keeps the list
// front-most first, and `choose` relies on that.
Hit FindHit(Vector2 screenPoint, const std::vector<BoxCollider*>& colliders)
{
    std::vector<Hit> inMargin; // front-most first
    const auto choose = [&inMargin](const Hit& face) {
        const auto found =
            std::ranges::find_if(inMargin, [&face](const Hit& hit) { return MayTakeFrom(face, hit); });
        return found == inMargin.end() ? face : *found;
    };
    const std::vector<Camera*> cameras = Camera::All();
    const std::vector<Canvas*> canvases = Canvas::All();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        if ((*camera)->target)
            continue;
        const Vector2 worldPoint = (*camera)->ScreenToWorld(screenPoint).XY();
        for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
            if ((*canvas)->SeenBy() != *camera)
                continue;
            std::vector<SceneObject*> reached;
            SceneObject* const found = FindTouched((*canvas)->Object(), worldPoint, true, reached);
            for (SceneObject* object : reached)
                inMargin.push_back({object, *camera, true});
            if (found)
                return choose({found, *camera, true});
        }
        const BoxCollider* front = nullptr;
        // Bit n of the mask stands for layer n: a mask of 5, binary 101, lets through layers 0 and
        // 2. The colliders may come in any order, since the loop keeps the front-most so far.
        for (const BoxCollider* collider : colliders)
            if ((((*camera)->layerMask >> collider->Object().Layer()) & 1) &&
                collider->Contains(worldPoint) && (!front || IsInFront(*collider, *front)))
                front = collider;
        if (front)
            return choose({&front->Object(), *camera, false});
    }
    // Without a face the front-most margin hit wins, because there is no touched control to
    // compete with it. If there is none either, the hit stays empty.
    return choose({});
}

using PointerCall = void (PointerHandler::*)(const PointerEvent&);

// Pairs each kind with its method, so that Send needs one set of checks for all. A new kind needs
// a case here, because Send calls the result without testing it for null.
PointerCall CallFor(PointerEventKind kind)
{
    switch (kind) {
    case PointerEventKind::Down:
        return &PointerHandler::OnPointerDown;
    case PointerEventKind::Up:
        return &PointerHandler::OnPointerUp;
    case PointerEventKind::Click:
        return &PointerHandler::OnPointerClick;
    case PointerEventKind::Enter:
        return &PointerHandler::OnPointerEnter;
    case PointerEventKind::Exit:
        return &PointerHandler::OnPointerExit;
    case PointerEventKind::BeginDrag:
        return &PointerHandler::OnBeginDrag;
    case PointerEventKind::Drag:
        return &PointerHandler::OnDrag;
    case PointerEventKind::EndDrag:
        return &PointerHandler::OnEndDrag;
    case PointerEventKind::Scroll:
        return &PointerHandler::OnScroll;
    }
    return nullptr;
}

bool IsBeyondThreshold(const PointerEvent& event, int threshold)
{
    // Measured from the place of the press, so slow movements add up. With a threshold of 15, a
    // way of 9 across and 12 up is just enough.
    return Distance(event.position, event.pressPosition) >= static_cast<float>(threshold);
}

/// Whether an event needs a later one that ends what it began.
bool Begins(PointerEventKind kind)
{
    // Kinds not listed, such as Up, Exit and EndDrag, still reach a handler that an earlier one in
    // the same Send has disabled, so that it can finish what it began.
    return kind == PointerEventKind::Down || kind == PointerEventKind::Enter ||
           kind == PointerEventKind::BeginDrag || kind == PointerEventKind::Drag;
}

} // namespace

Ref<EventSystem> EventSystem::Current()
{
    return activeSystems.empty() ? nullptr : activeSystems.back();
}

SceneObject* EventSystem::ObjectAt(Vector2 screenPoint)
{
    return FindHit(screenPoint, BoxCollider::Active()).object;
}

bool EventSystem::IsInterfaceAt(Vector2 screenPoint)
{
    return FindHit(screenPoint, BoxCollider::Active()).isInterface;
}

void EventSystem::OnCreated()
{
    // Hooked up at creation and not at enabling, so ProcessFrame has to check for itself whether
    // this system is current.
    World::Current().BeforeFrames(Bind<&EventSystem::ProcessFrame>(*this));
    // Keeps the first frame from taking the pointer's resting place for a movement.
    hovering.event.position = Input::PointerPosition();
}

void EventSystem::OnEnabled()
{
    activeSystems.push_back(this);
}

void EventSystem::OnDisabled()
{
    // Leaves the list first, so handlers called by the cancelling no longer see this system as
    // current.
    std::erase(activeSystems, this);
    CancelPointers();
}

void EventSystem::ProcessFrame()
{
    if (Current() != this)
        return;
    if (auto* field = dynamic_cast<InputField*>(selected.Get()))
        field->TakeTyping();
    // The key is taken only when a control has used it; otherwise the press stays for others to
    // read.
    if (Input::WentDown(BACK_KEY) && HandleBackKey())
        Input::Take(BACK_KEY);
    FollowArrowKeys();
    const std::vector<Touch> touches = Input::Touches();
    for (const Touch& touch : touches) {
        if (Current() != this)
            return; // a handler has switched the events off
        const auto known = pointers.find(touch.id);
        // This shared pointer keeps the state alive through the calls below, even if a handler
        // cancels all touches and so empties the map.
        std::shared_ptr<Pointer> pointer = known == pointers.end() ? nullptr : known->second;
        if (!pointer) {
            // A touch is taken up only at its beginning. One that was cancelled here while the
            // finger stayed down, or refused as a second finger, stays ignored until it begins
            // anew.
            if (touch.phase != TouchPhase::Began || (!allowsMultiTouch && !pointers.empty()))
                continue;
            pointer = pointers[touch.id] = std::make_shared<Pointer>();
            pointer->event.pointerId = touch.id;
            // Set before MoveTo, so that the first delta is zero.
            pointer->event.position = touch.position;
            // Touch 0 takes over what hovering had entered, so objects already under the pointer
            // get no second enter event.
            if (touch.id == 0)
                pointer->entered = std::exchange(hovering.entered, {});
            MoveTo(*pointer, touch.position);
            Press(*pointer);
            continue;
        }
        MoveTo(*pointer, touch.position);
        Drag(*pointer);
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) {
            // Erased before its last events, so a handler that calls CancelPointers doesn't
            // release it again.
            pointers.erase(touch.id);
            Release(*pointer, touch.phase == TouchPhase::Cancelled);
        }
    }
    if (touches.empty())
        Hover();
    else
        hovering.event.position = Input::PointerPosition(); // a lifted finger doesn't hover
}

bool EventSystem::HandleBackKey()
{
    // Each opener is removed before it is asked and so gets one chance. One that is gone or
    // declines passes the key to the next; once the key is handled, older openers wait for another
    // press.
    while (!openers.empty()) {
        const Ref<Selectable> opener = openers.back();
        openers.pop_back();
        if (opener && opener->HandleBackKey())
            return true;
    }
    return selected && selected->HandleBackKey();
}

void EventSystem::GiveBackKeyFirst(Selectable& opener)
{
    // A repeated call moves the control to the end and doesn't list it twice.
    std::erase(openers, &opener);
    openers.emplace_back(opener);
}

void EventSystem::FollowArrowKeys()
{
    const struct {
        const char* key;
        Ref<Selectable> Selectable::* next;
    } ways[] = {{"Up", &Selectable::up},
                {"Down", &Selectable::down},
                {"Left", &Selectable::left},
                {"Right", &Selectable::right}};
    // The selection is read anew for each key, so Down and Right in the same frame can make two
    // steps. An inactive neighbour is not skipped: the selection then stays where it is.
    for (const auto& [key, next] : ways)
        if (selected && !selected->UsesArrowKeys() && Input::WentDownOrRepeats(key))
            if (const Ref<Selectable> control = (*selected).*next; control && control->IsActive())
                Select(control.Get());
}

void EventSystem::Hover()
{
    const Vector2 position = Input::PointerPosition();
    const float wheel = Input::WheelDelta();
    // A resting mouse costs no hit test. An object that slides under it therefore gets its enter
    // event only at the next movement or turn of the wheel.
    if (position != hovering.event.position || wheel != 0)
        MoveTo(hovering, position);
    if (wheel == 0)
        return;
    hovering.event.wheel = wheel;
    Send(Ref(FindHandlingObject(hovering.event.hit.Get(), PointerEventKind::Scroll)),
         PointerEventKind::Scroll, hovering);
    // Cleared again, so that later hover events don't carry an old wheel value.
    hovering.event.wheel = 0;
}

void EventSystem::Send(const Ref<SceneObject>& target, PointerEventKind kind, const Pointer& pointer)
{
    if (!target)
        return;
    // If the count differs later, a handler has moved or ended the pointer, and the remaining ones
    // get no event that begins something.
    const int changes = pointer.changes;
    for (const Ref<Component>& component : HandlersOn(*target, kind)) {
        // An earlier handler may have destroyed or disabled this one, or ended the touch.
        if (!component || (Begins(kind) && (!component->IsActive() || pointer.changes != changes)))
            continue;
        auto& handler = dynamic_cast<PointerHandler&>(*component);
        const auto call = CallFor(kind);
        try {
            (handler.*call)(pointer.event);
        } catch (...) {
            // The bare throw raises the caught exception again inside Guarded, together with a
            // text that names the event and the object. Building the text here spares that work
            // for calls that succeed.
            World::Guarded("Pointer event " + std::string(NameOf(kind)) + " of \"" +
                               component->Object().FullPath() + "\"",
                           [] { throw; });
        }
    }
}

void EventSystem::MoveTo(Pointer& pointer, Vector2 position)
{
    pointer.event.delta = position - pointer.event.position;
    pointer.event.position = position;
    const Hit hit = FindHit(position, BoxCollider::Active());
    pointer.event.hit = hit.object;
    // While pressed, the event keeps the camera of the press, even when the finger passes over
    // something that another camera shows.
    if (!pointer.isDown)
        pointer.event.camera = hit.camera;
    ChangeEntered(pointer, hit.object);
}

void EventSystem::ChangeEntered(Pointer& pointer, SceneObject* hit)
{
    std::vector<Ref<SceneObject>> now;
    // The chain holds the hit object and all its ancestors. Moving from button A to button B in
    // one panel sends an exit to A and an enter to B, and nothing to the panel.
    for (SceneObject* object = hit; object; object = object->Parent())
        now.emplace_back(*object);
    const auto isIn = [](const auto& list, const auto& object) { return Contains(list, object); };
    // A handler may move or end the pointer. That calls this function again, and this call then stops.
    const int change = ++pointer.changes;
    // Loops over a copy, because the body erases from the list. All exits come before the first
    // enter.
    for (const auto& object : std::vector(pointer.entered)) {
        if (isIn(now, object))
            continue;
        // Updated before the call, so a nested ChangeEntered starts from the true state and
        // doesn't send this exit twice.
        std::erase(pointer.entered, object);
        Send(object, PointerEventKind::Exit, pointer);
        if (pointer.changes != change)
            return;
    }
    for (const auto& object : now) {
        if (isIn(pointer.entered, object))
            continue;
        pointer.entered.push_back(object);
        Send(object, PointerEventKind::Enter, pointer);
        if (pointer.changes != change)
            return;
    }
}

void EventSystem::Press(Pointer& pointer)
{
    PointerEvent& event = pointer.event;
    event.pressPosition = event.position;
    // A press outside the selected control deselects it. A press on one of its children doesn't,
    // as long as no other Selectable lies between them.
    if (selected && (!event.hit || event.hit->GetComponentInParents<Selectable>() != selected.Get()))
        Select(nullptr);
    if (pointer.isOver) // a handler above has ended the touch
        return;
    pointer.isDown = true;
    SceneObject* const hit = event.hit.Get();
    // The targets are fixed here, so later events of this touch go to them wherever the finger
    // moves. For a button in a scrolling list, `pressed` can be the button and `dragged` the list.
    event.pressed = FindHandlingObject(hit, PointerEventKind::Down);
    event.dragged = FindHandlingObject(hit, PointerEventKind::Drag);
    pointer.clickTarget = FindHandlingObject(hit, PointerEventKind::Click);
    // An object that handles only clicks still counts as the pressed one.
    if (!event.pressed)
        event.pressed = pointer.clickTarget;

    // Comes before Down and without waiting for the threshold, so the object also hears of touches
    // that never become drags.
    if (event.dragged)
        for (const Ref<Component>& component : HandlersOn(*event.dragged, PointerEventKind::Drag))
            dynamic_cast<PointerHandler&>(*component).OnPressBeforeDrag(event);
    Send(event.pressed, PointerEventKind::Down, pointer);
}

void EventSystem::Drag(Pointer& pointer)
{
    PointerEvent& event = pointer.event;
    // A handler called by MoveTo may have cancelled the touch, and then `isDown` is already false.
    if (!pointer.isDown || !event.dragged || event.delta == Vector2{})
        return;
    if (!event.isDragging) {
        if (!IsBeyondThreshold(event, dragThreshold))
            return;
        // Dragging a list by one of its buttons cancels the button's press.
        if (event.pressed != event.dragged) {
            // Without a target Release sends no click, even if the finger returns to the button.
            // Emptying `pressed` likewise prevents a second Up. An object that is both pressed and
            // dragged keeps its press and may still be clicked.
            pointer.clickTarget = nullptr;
            Send(std::exchange(event.pressed, nullptr), PointerEventKind::Up, pointer);
        }
        // The Up handler may have cancelled the touch. Its Release is then over, and a BeginDrag
        // now would get no EndDrag.
        if (!pointer.isDown)
            return;
        // Set before the call, so that a cancel from within BeginDrag still sends EndDrag.
        event.isDragging = true;
        Send(event.dragged, PointerEventKind::BeginDrag, pointer);
    }
    // The first Drag follows in the same frame. Its delta covers only this frame; the whole way is
    // `position` minus `pressPosition`.
    if (pointer.isDown)
        Send(event.dragged, PointerEventKind::Drag, pointer);
}

void EventSystem::Release(Pointer& pointer, bool isCancelled)
{
    pointer.isOver = true;
    PointerEvent& event = pointer.event;
    // A touch can come here twice, when a handler cancels it in the frame in which it is lifted.
    // Only the first call finds `isDown` set, so Up, Click and EndDrag aren't repeated.
    if (std::exchange(pointer.isDown, false)) {
        Send(event.pressed, PointerEventKind::Up, pointer);
        // The finger must be lifted over the object it pressed. The search goes upwards again, so
        // another child of the same button counts too.
        if (!isCancelled && pointer.clickTarget &&
            FindHandlingObject(event.hit.Get(), PointerEventKind::Click) == pointer.clickTarget.Get())
            Send(pointer.clickTarget, PointerEventKind::Click, pointer);
        if (event.isDragging)
            Send(event.dragged, PointerEventKind::EndDrag, pointer);
    }
    ChangeEntered(pointer, nullptr);
}

void EventSystem::CancelPointers()
{
    // The map is emptied before the first event, so handlers may call this again without
    // disturbing the loop.
    for (const auto& [id, pointer] : std::exchange(pointers, {}))
        Release(*pointer, true);
    ChangeEntered(hovering, nullptr);
}

void EventSystem::Select(Selectable* selectable)
{
    if (selected.Get() == selectable)
        return;
    // Changed before anyone is told, so both controls already see the new selection.
    const Ref<Selectable> before = std::exchange(selected, Ref<Selectable>(selectable));
    if (before)
        before->ChangeSelection(false);
    // The old control may have selected something else or destroyed the new one in its call; then
    // the new one isn't told.
    if (selectable && selected.Get() == selectable)
        selectable->ChangeSelection(true);
}

void EventSystem::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, dragThreshold, allowsMultiTouch);
}

} // namespace vorpex
