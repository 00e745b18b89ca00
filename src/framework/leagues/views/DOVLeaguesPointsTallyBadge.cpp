/*
 * Moves a badge with points from one image to another in two steps. The first call grows it over
 * the origin, where it stays; a second call sends it to the destination, and the end of the flight
 * hides it. One flag spans both steps and tells whether there is still a transition to finish or
 * cancel. Both steps run through a single tween that sets size and position together, in the space
 * of the badge's parent.
 */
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

std::string SignedPointsText(int points)
{
    // Only the plus has to be added, as to_string writes the minus itself.
    return (points > 0 ? "+" : "") + std::to_string(points);
}

void DOVLeaguesPointsTallyBadge::InitiateBadgeTransitionWithOriginImage(const Image* originImage)
{
    if (!originImage)
        return;
    _isTransitioning = true;
    SetPointsTallyBadgeSprite(originImage->GetSprite());
    const Rect origin = PlaceOf(originImage->GetRectTransform());
    // Grows around the centre: an origin 100 wide at x 40 has its centre at 90, so the width
    // becomes 150 and the corner moves to 15.
    const Vector2 size = origin.Size() * BADGE_INITIAL_SCALE_MODIFIER;
    const Vector2 corner = origin.Center() - size * 0.5f;
    Move(origin, {corner.x, corner.y, size.x, size.y},
         {.duration = BADGE_INIT_ANIM_TIME, .easing = TweenEasing::CubeOut});
}

void DOVLeaguesPointsTallyBadge::SetBadgeToTravelToDestination(const Image* destinationImage)
{
    // The flag may have been cleared since the first step, for example by a change of layout.
    if (!destinationImage || !_isTransitioning)
        return;
    // Starts from where the badge is now, so nothing jumps if it is still growing.
    Move(PlaceOf(GetRectTransform()), PlaceOf(destinationImage->GetRectTransform()),
         {.duration = BADGE_TRANSITION_ANIM_TIME,
          .easing = TweenEasing::CubeOut,
          .onComplete = Bind<&DOVLeaguesPointsTallyBadge::CancelTransitionAnimation>(*this)});
}

void DOVLeaguesPointsTallyBadge::CancelTransitionAnimation()
{
    // Clearing the flag first makes a repeated call return here. A flag that was set also means
    // that movement exists, because the first step goes on to Move.
    if (!std::exchange(_isTransitioning, false))
        return;
    movement->EndTween();
    SetPointsTallyBadgeActive(false);
}

Rect DOVLeaguesPointsTallyBadge::PlaceOf(const RectTransform& rectangle) const
{
    // Goes through world space, since the images may have other parents than the badge. Corners 0
    // and 2 are opposite, which gives the right size only while the rectangle isn't turned against
    // the parent.
    const Transform& parent = *GetTransform().Parent();
    const auto corners = rectangle.WorldCorners();
    const Vector2 low = parent.WorldToLocal(Vector3(corners[0])).XY();
    const Vector2 high = parent.WorldToLocal(Vector3(corners[2])).XY();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void DOVLeaguesPointsTallyBadge::Move(const Rect& from, const Rect& to, const TweenSettings& settings)
{
    // Two tweens at once would both write the badge's size and position.
    if (movement)
        movement->Remove();
    // Copies both rectangles, because the tween outlives the caller's temporaries.
    const Listener<float> place(*this, [this, from, to](float factor) {
        GetRectTransform().SetSizeDelta(Lerp(from.Size(), to.Size(), factor));
        GetRectTransform().SetLocalPosition(Vector3(Lerp(from.Center(), to.Center(), factor)));
    });
    SetPointsTallyBadgeActive(true);
    movement = KESGenericTweener::Create(place, settings);
    movement->Start();
}

void DOVLeaguesPointsTallyBadge::SetPointsTallyBadgeActive(bool isActive)
{
    Object().SetActive(isActive);
    if (isActive)
        ForcePointsTallyBadgeToTop();
}

void DOVLeaguesPointsTallyBadge::ForcePointsTallyBadgeToTop()
{
    Object().MoveInFrontOfSiblings();
}

void DOVLeaguesPointsTallyBadge::SetPointsTallyBadgeSprite(std::shared_ptr<Sprite> sprite)
{
    tallyBadgeImage->SetSprite(std::move(sprite));
}

void DOVLeaguesPointsTallyBadge::SetPointsTallyBadgePoints(int pointsDelta)
{
    tallyBadgePoints->SetText(SignedPointsText(pointsDelta));
}

void DOVLeaguesPointsTallyBadge::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, tallyBadgeImage, tallyBadgePoints);
}

} // namespace vorpex
