/*
 * Checks what each kind of tween writes to its target for a given progress. Most tests call
 * SampleTween directly, with a factor and a flag for the final call, so no clock or start is
 * involved and the expected value can be worked out from the two ends. Only the tests about
 * destroyed targets and clips start their tweens and let Update move them. The fixture supplies a
 * scene object below a parent, to tell local from world space, and an interface panel for the
 * layout and colour kinds.
 */
#include "core/tween/ColorTweeners.h"
#include "core/tween/KESBezierCurvePositionTweener.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "platform/base/Log.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/layout/LayoutElement.h"
#include "support/AssetFolder.h"
#include "support/Tweens.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct TweenerKinds : testing::Test, TweenWorld {
    SceneObject& parent = SceneObject::Create("Parent");
    SceneObject& object = SceneObject::Create("Object", &parent);
    // The members are initialised in the order in which they are declared, so the parent has to
    // stand before the object and the object before its transform.
    Transform& place = object.GetTransform();
    SceneObject& panel = SceneObject::Create("Panel", nullptr, SceneObject::Space::Interface);
};

// Compares by distance rather than by component, since the interpolated values carry rounding
// errors.
void ExpectNear(Vector3 actual, Vector3 expected)
{
    EXPECT_LT((actual - expected).Length(), 1e-4f)
        << actual.x << ", " << actual.y << ", " << actual.z << " in place of " << expected.x << ", "
        << expected.y << ", " << expected.z;
}

TEST_F(TweenerKinds, MoveTurnAndScaleTheirTarget)
{
    // Moves the parent away from the origin; otherwise local and world positions would be equal
    // and a mix-up would go unnoticed.
    parent.GetTransform().SetPosition({5, 0, 0});
    const Ref<Transform> target(place);

    // Factors beyond 1 go past the end, as overshooting easings need it: 1.1 * 10 = 11 and 1.1 * 4
    // = 4.4.
    KESPositionTweener::Create({0, 0, 1}, {10, 4, 1}, target, TweenIn::LocalSpace)->SampleTween(1.1f, false);
    ExpectNear(place.LocalPosition(), {11, 4.4f, 1});
    KESPositionTweener::Create({0, 0, 1}, {10, 4, 1}, target, TweenIn::WorldSpace)->SampleTween(0.5f, false);
    ExpectNear(place.Position(), {5, 2, 1});
    KESRotationTweener::Create({0, 0, 180}, {0, 0, 0}, target, TweenIn::LocalSpace)->SampleTween(0.5f, false);
    EXPECT_FLOAT_EQ(place.LocalRotation(), 90);
    KESScaleTweener::Create({1, 1, 1}, {2, 3, 1}, target)->SampleTween(0.5f, false);
    ExpectNear(place.LocalScale(), {1.5f, 2, 1});

    // Half way along, the curve stands 0.5 to the left of the direction of travel. Going along x
    // that is +0.5 in y, going along y it is -0.5 in x, so the offset turns with the path.
    const auto alongCurve = [&](Vector3 to) {
        KESPositionAlongCurveTweener::Create({}, to, target, {}, TweenIn::LocalSpace)
            ->SampleTween(0.5f, false);
        return place.LocalPosition();
    };
    ExpectNear(alongCurve({10, 0, 0}), {5, 0.5f, 0});
    ExpectNear(alongCurve({0, 10, 0}), {-0.5f, 5, 0});

    // Three points make a quadratic curve. At 0.5 they weigh 1/4, 1/2 and 1/4, so x is 2.5 + 2.5 =
    // 5 and y is 10 / 2 = 5: the middle point pulls the path but isn't reached.
    KESBezierCurvePositionTweener::Create({{0, 0}, {5, 10}, {10, 0}}, target, TweenIn::LocalSpace)
        ->SampleTween(0.5f, false);
    ExpectNear(place.LocalPosition(), {5, 5, 0});

    RectTransform& rect = *panel.GetRectTransform();
    KESAnchoredPositionTweener::Create({0, 0}, {10, 20}, rect)->SampleTween(0.5f, false);
    EXPECT_EQ(rect.AnchoredPosition(), (Vector2{5, 10}));
    KESRectTransformSizeTweener::Create({100, 50}, {200, 50}, rect)->SampleTween(0.5f, false);
    EXPECT_EQ(rect.Size(), (Vector2{150, 50}));
}

TEST_F(TweenerKinds, KeepClampedValuesBetweenTheirEnds)
{
    CanvasGroup& group = panel.AddComponent<CanvasGroup>();
    // BackOut rises above 1 before it settles, and at 0.6 it is already past it. Alpha has to stop
    // at exactly 1, unlike a position, which may overshoot.
    const auto alpha = KESCanvasGroupAlphaTweener::Create(0, 1, group, {.easing = TweenEasing::BackOut});
    alpha->SampleTween(0.6f, false);
    EXPECT_EQ(group.alpha, 1);

    LayoutElement& element = panel.AddComponent<LayoutElement>();
    KESLayoutElementTweener::Create(0, 200, element, LayoutElementProperty::PreferredHeight)
        ->SampleTween(0.25f, false);
    EXPECT_EQ(element.PreferredHeight(), 50);

    Material material;
    // The property is addressed by its name. Both ends have an alpha of 0, so it stays 0 while the
    // other channels reach the middle.
    KESMaterialColorNamedTweener::Create({0, 0, 0, 0}, {1, 1, 1, 0}, material, "_ColorAdd")
        ->SampleTween(0.5f, false);
    EXPECT_EQ(material.GetColor("_ColorAdd"), (Color{0.5f, 0.5f, 0.5f, 0}));
}

// Samples more often than there are numbers: nine factors for four values. A number is reported
// only when it changes, in both directions and with both ends included.
TEST_F(TweenerKinds, ReportWholeNumbersOnce)
{
    std::string reported;
    const auto report = [&reported](int number) { reported += std::to_string(number) + " "; };
    for (const auto& [from, to] : {std::pair{0, 3}, std::pair{3, 0}}) {
        const auto tweener = KESStepTweener::Create(from, to, report);
        // Steps of 1/8 are exact in binary, so the loop does arrive at 1 and the last number is
        // reported.
        for (float factor = 0; factor <= 1; factor += 0.125f)
            tweener->SampleTween(factor, false);
    }
    EXPECT_EQ(reported, "0 1 2 3 3 2 1 0 ");
}

TEST_F(TweenerKinds, ShakeAboutTheirPlace)
{
    place.SetLocalPosition({1, 0, 0});
    const auto shake = KESShakeTween::Create(3, {10, 0, 0}, place);
    // Three swings about x = 1 with a reach of 10, so one swing takes a third of the tween: it
    // begins at 1 - 10 = -9, is at 11 after half a swing (1/6), passes the middle at 1/4 and is
    // back at -9 at 1/3.
    const std::pair<float, float> examples[] = {{0, -9}, {1 / 6.0f, 11}, {1 / 3.0f, -9}, {0.25f, 1}, {1, -9}};
    for (const auto& [factor, x] : examples) {
        shake->SampleTween(factor, false);
        ExpectNear(place.LocalPosition(), {x, 0, 0});
    }
    // Factor 1 alone leaves the target at the edge of a swing. Only the final call, with the flag
    // set, puts it back where it stood.
    shake->SampleTween(1, true);
    ExpectNear(place.LocalPosition(), {1, 0, 0});
}

TEST_F(TweenerKinds, SpinWholeTurns)
{
    const auto spin = KESSpinTween::Create(2, place, TweenIn::LocalSpace);
    // Two turns are 720 degrees. A factor of 0.625 gives 450, which reads as 90, and the halves
    // and wholes read as 0.
    for (const auto& [factor, degrees] :
         {std::pair{0.25f, 180.0f}, {0.5f, 0.0f}, {0.625f, 90.0f}, {1.0f, 0.0f}}) {
        spin->SampleTween(factor, false);
        EXPECT_NEAR(place.LocalRotation(), degrees, 1e-3);
    }
}

TEST_F(TweenerKinds, BounceBackToTheirScale)
{
    place.SetLocalScale({2, 2, 1});
    // The keys multiply the scale that the target already has, so it is set anew each time;
    // otherwise a sample would build on the result of the one before.
    const auto scaleAt = [&](std::vector<BounceKey> keys, float factor) {
        place.SetLocalScale({2, 2, 1});
        KESBounceTweener::Create(std::move(keys), place)->SampleTween(factor, false);
        return place.LocalScale();
    };
    const auto& standard = KESBounceTweener::DEFAULT_KEYS_AND_VALUES;
    // On a scale of 2 the first standard key gives 2 * 1.2 = 2.4 and 2 * 0.9 = 1.8; at 0.35 the
    // two have changed places.
    ExpectNear(scaleAt(standard, 0), {2.4f, 1.8f, 1});
    ExpectNear(scaleAt(standard, 0.35f), {1.8f, 2.4f, 1});
    ExpectNear(scaleAt(standard, 1), {2, 2, 1});
    ExpectNear(scaleAt(standard, 1.2f), {2, 2, 1}); // an easing that overshoots
    // Two keys at the same time leave no span to interpolate over. The first of them counts, 2 * 3
    // = 6, and nothing is divided by zero.
    ExpectNear(scaleAt({{0.5f, {3, 3, 1}}, {0.5f, {4, 4, 1}}}, 0.5f), {6, 6, 1});
}

TEST_F(TweenerKinds, OutliveTheirTargets)
{
    CanvasGroup& group = panel.AddComponent<CanvasGroup>();
    const std::shared_ptr<KESTweenerBase> tweeners[] = {
        KESPositionTweener::GetPooledTween({}, {1, 0, 0}, place, TweenIn::LocalSpace, {.duration = 0.1f}),
        KESBounceTweener::GetPooledTween(KESBounceTweener::DEFAULT_KEYS_AND_VALUES, place,
                                         {.duration = 0.1f}),
        KESShakeTween::GetPooledTween(2, {1, 0, 0}, place, {.duration = 0.1f}),
        KESCanvasGroupAlphaTweener::GetPooledTween(0, 1, group, {.duration = 0.1f}),
    };
    for (const auto& tweener : tweeners)
        tweener->Start();
    // Position, bounce and shake all work on the transform and are found by it; the alpha tween is
    // found by its group.
    EXPECT_EQ(manager.GetTweenersForTarget<Transform>(place).size(), 3u);
    EXPECT_TRUE(manager.HasTweenersForTarget(group));
    object.Destroy();
    panel.Destroy();
    // Three updates are what a tween of 0.1 s needs to end: 0, 0.1 and 0.2 s. With their targets
    // gone the tweens must still complete, without writing to them.
    Update(0.1f, 3);
    for (const auto& tweener : tweeners)
        EXPECT_TRUE(tweener->TweenCompleted());
}

TEST_F(TweenerKinds, DriveClips)
{
    AssetFolder assets;
    const LogCapture log;
    // The last key lies at 0.5 s, which is the length the tween takes over below.
    assets.Write("clips/Rise.json", R"({ "tracks": [
        { "property": "position", "curve": "Linear", "keys": [[0, [0, 0]], [0.5, [0, 10]]] } ] })");
    const auto rise = AssetLibrary::Shared().Load<Clip>("Rise");
    ClipPlayer& player = object.AddComponent<ClipPlayer>();
    // Neither a clip nor a default one: the result is null and a line in the log, so callers have
    // to expect a null tween.
    EXPECT_EQ(KESEngineAnimationTweener::GetPooledTween(player, nullptr), nullptr);
    EXPECT_TRUE(log.Contains("No clip and no default clip"));

    player.SetDefaultClip(rise);
    player.SetPlaysAutomatically(true);
    // Switched off before the tween is made and on again after its start, because that is the
    // moment at which a player that plays automatically would begin by itself and compete with the
    // tween.
    object.SetActive(false);
    const auto tweener = KESEngineAnimationTweener::GetPooledTween(player, nullptr);
    EXPECT_EQ(tweener->duration, 0.5f);
    tweener->Start();
    object.SetActive(true);
    EXPECT_FALSE(player.IsPlaying()) << "the tween alone moves it";
    // The second update is at 0.25 of 0.5 s, half way up to 10.
    Update(0.25f, 2);
    EXPECT_FLOAT_EQ(place.LocalPosition().y, 5);

    // A duration in the settings takes precedence over the clip's own 0.5 s.
    EXPECT_EQ(KESEngineAnimationTweener::Create(player, rise, {.duration = 2})->duration, 2);
}

} // namespace
} // namespace vorpex
