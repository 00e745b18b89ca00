#include "framework/leagues/views/DOVLeaguesPointsTallyBadge.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVLeaguesPointsTallyBadge);

std::string SignedPointsText(int argPoints)
{
    return (argPoints > 0 ? "+" : "") + std::to_string(argPoints);
}

void DOVLeaguesPointsTallyBadge::InitiateBadgeTransitionWithOriginImage(const Image* argOriginImage)
{
    if (!argOriginImage)
        return;
    _isTransitioning = true;
    SetPointsTallyBadgeSprite(argOriginImage->GetSprite());
    const Rect origin = PlaceOf(argOriginImage->GetRectTransform());
    const Vector2 size = origin.Size() * BADGE_INITIAL_SCALE_MODIFIER;
    const Vector2 corner = origin.Center() - size * 0.5f;
    Move(origin, {corner.x, corner.y, size.x, size.y},
         {.duration = BADGE_INIT_ANIM_TIME, .easing = TweenEasing::CubeOut});
}

void DOVLeaguesPointsTallyBadge::SetBadgeToTravelToDestination(const Image* argDestinationImage)
{
    if (!argDestinationImage || !_isTransitioning)
        return;
    Move(PlaceOf(GetRectTransform()), PlaceOf(argDestinationImage->GetRectTransform()),
         {.duration = BADGE_TRANSITION_ANIM_TIME,
          .easing = TweenEasing::CubeOut,
          .onComplete = Bind<&DOVLeaguesPointsTallyBadge::CancelTransitionAnimation>(*this)});
}

void DOVLeaguesPointsTallyBadge::CancelTransitionAnimation()
{
    if (!std::exchange(_isTransitioning, false))
        return;
    movement->EndTween(false, false);
    SetPointsTallyBadgeActive(false);
}

Rect DOVLeaguesPointsTallyBadge::PlaceOf(const RectTransform& argRectangle) const
{
    const Transform& parent = *GetTransform().Parent();
    const auto corners = argRectangle.WorldCorners();
    const Vector2 low = parent.WorldToLocal(Vector3(corners[0])).XY();
    const Vector2 high = parent.WorldToLocal(Vector3(corners[2])).XY();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void DOVLeaguesPointsTallyBadge::Move(const Rect& argFrom, const Rect& argTo,
                                      const TweenSettings& argSettings)
{
    if (movement)
        movement->Remove(false, false);
    const Listener<float> place(*this, [this, argFrom, argTo](float factor) {
        GetRectTransform().SetSizeDelta(Lerp(argFrom.Size(), argTo.Size(), factor));
        GetRectTransform().SetLocalPosition(Vector3(Lerp(argFrom.Center(), argTo.Center(), factor)));
    });
    SetPointsTallyBadgeActive(true);
    movement = KESGenericTweener::Create(place, argSettings);
    movement->Start();
}

void DOVLeaguesPointsTallyBadge::SetPointsTallyBadgeActive(bool argIsActive)
{
    Object().SetActive(argIsActive);
    if (argIsActive)
        ForcePointsTallyBadgeToTop();
}

void DOVLeaguesPointsTallyBadge::ForcePointsTallyBadgeToTop()
{
    Object().MoveInFrontOfSiblings();
}

void DOVLeaguesPointsTallyBadge::SetPointsTallyBadgeSprite(std::shared_ptr<Sprite> argSprite)
{
    tallyBadgeImage->SetSprite(std::move(argSprite));
}

void DOVLeaguesPointsTallyBadge::SetPointsTallyBadgePoints(int argPointsDelta)
{
    tallyBadgePoints->SetText(SignedPointsText(argPointsDelta));
}

void DOVLeaguesPointsTallyBadge::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, tallyBadgeImage, tallyBadgePoints);
}

} // namespace vorpex
