// A node's stars, and their flight from the gameplay header.
#include "game/map/BubbleSagaMapLevelNode.h"

#include "framework/map/NodeStars.h"

#include "core/scene/extensions/RectExtensions.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/SpriteRenderer.h"

namespace vorpex
{
namespace
{

// Caps the award, because each flying star needs a star in the header to start from.
constexpr int MOST_STARS = BubbleGameScreenHeaderController::NUM_STARS;

BubbleGameScreenHeaderController& GameplayHeader()
{
    return *BubbleUIManager::gameInstance()->GameScreenHeader();
}

/// Where a star of the header is seen in the map's world.
Rect HeaderStarOnMap(int starIndex)
{
    return RectTransformExtensions::GetWorldSpaceRectRelativeToCamera(
        *GameplayHeader().GetStarContainerTransformForIndex(starIndex),
        *BubbleUIManager::gameInstance()->GetUiCamera(), BubbleScreenController::instance()->SagaMapCamera());
}

/// A copy of a node's star, which flies above the interface.
struct FlyingStar {
    // Null until TakeOff, which lets MoveTowards and Remove do nothing for a star that never left.
    Ref<SceneObject> copy; // while it flies
    Vector3 start;
    Vector3 startScale;

    void TakeOff(const SpriteRenderer& nodeStar, const Rect& from)
    {
        // The node's star is hidden by now, and so is its clone, which therefore has to be
        // activated below.
        copy = nodeStar.Object().Clone();
        copy->SetLayerRecursively(BubbleScreenController::FOREGROUND_LAYER_INDEX);
        copy->SetActive(true);
        const Transform& home = nodeStar.GetTransform();
        const float widthAtHome = nodeStar.LocalRect().width * home.WorldScale().x;
        // Starts at the header star's centre but at the depth of the node's star.
        start = {from.Center(), home.Depth()};
        // Scales the copy to the size of the header's star. If that star's smaller side is 2 and
        // the node's star is 4 wide in the world, the copy starts at half its home scale.
        startScale = home.LocalScale() * (RectExtensions::SmallerDimension(from) / widthAtHome);
    }
    void MoveTowards(const Transform& home, float factor) const
    {
        // The tween may report a factor before the star has taken off.
        if (!copy)
            return;
        Transform& pose = copy->GetTransform();
        // The target is read at each step, so the copy still lands on the star if the map moves
        // during the flight.
        pose.SetPosition(Lerp(start, home.Position(), factor));
        pose.SetLocalScale(Lerp(startScale, home.LocalScale(), factor));
        pose.SetRotation(Lerp(0.0f, home.Rotation(), factor));
    }
    void Remove() const
    {
        if (copy)
            copy->Destroy();
    }
};

} // namespace

NodeStars BubbleSagaMapLevelNode::Stars() const
{
    return {leftStarSpriteContainer->Object(), centerStarSpriteContainer->Object(),
            rightStarSpriteContainer->Object()};
}

SpriteRenderer* BubbleSagaMapLevelNode::GetStarContainerByIndex(int starIndex, int numStarsAwarded) const
{
    const SceneObject* star = Stars().StarAt(starIndex, numStarsAwarded);
    return star ? star->GetComponent<SpriteRenderer>() : nullptr;
}

void BubbleSagaMapLevelNode::SetNumStarsVisible(int count)
{
    // The count says how many stars show, starsRewarded which layout they stand in: a count of 1
    // with 3 rewarded shows the first star of the layout for three. So starsRewarded has to be set
    // first.
    Stars().Show(count, starsRewarded);
}

void BubbleSagaMapLevelNode::ToggleStarsVisibility(bool isVisible)
{
    starGroupContainer->SetActive(isVisible);
}

// Changes the node at once, before anything is started: the stars take their final layout, and
// GetStarFlightTween hides those that are still to fly in.
TweenerPtr BubbleSagaMapLevelNode::GetAwardStarsSequenceTween(int numStarsAwarded, int numStarsBefore,
                                                              float durationPerStar, bool cleanupSelf,
                                                              float delay)
{
    // Set before the loop, because the flights find their star through this layout.
    starsRewarded = std::min(numStarsAwarded, MOST_STARS);
    SetNumStarsVisible(starsRewarded);
    ToggleStarsVisibility(true);
    const auto sequence = std::make_shared<KESTweenSequencer>();
    // Only new stars fly: with 1 before and 3 awarded, these are indices 1 and 2. If there are no
    // more than before, the sequence stays empty.
    for (int star = std::max(numStarsBefore, 0); star < starsRewarded; ++star)
        sequence->AddTweener(GetStarFlightTween(star, durationPerStar));
    if (cleanupSelf)
        sequence->onSequenceCleanup += {*this, [this, stars = starsRewarded](bool, bool) {
                                            // Take-off hid the header's stars, so they are
                                            // restored before their count is set to 0.
                                            GameplayHeader().ResetScoreMeterStarContainers();
                                            SetNumStarsVisible(stars);
                                            GameplayHeader().SetScoreMeterNumStars(0);
                                        }};
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

TweenerPtr BubbleSagaMapLevelNode::GetStarFlightTween(int starIndex, float seconds)
{
    // Dereferenced unchecked, so starIndex has to be below starsRewarded, as the loop in
    // GetAwardStarsSequenceTween ensures.
    SpriteRenderer& nodeStar = *GetStarContainerByIndex(starIndex, starsRewarded);
    nodeStar.Object().SetActive(false);
    // Shared by the callbacks below, which run after this function has returned.
    const auto star = std::make_shared<FlyingStar>();
    // The delay follows from the star's position, not from how many are new. At 0.5 seconds per
    // star, index 2 waits 1 second even if it is the only one to fly.
    const TweenerPtr flight = KESGenericTweener::Create(
        Listener<float>(nodeStar, [&nodeStar, star](
                                      float factor) { star->MoveTowards(nodeStar.GetTransform(), factor); }),
        {.duration = seconds,
         .delay = static_cast<float>(starIndex) * seconds,
         .easing = TweenEasing::IOSEaseInOut});
    flight->onTweenBegan += Listener<>(nodeStar, [&nodeStar, star, starIndex] {
        // Done when the flight begins rather than when it is built, so that the header's star is
        // measured where it is then, and before it is hidden.
        star->TakeOff(nodeStar, HeaderStarOnMap(starIndex));
        GameplayHeader().GetStarContainerTransformForIndex(starIndex)->Object().SetActive(false);
        BubbleAudioHooks::instance().starFallSounds[starIndex].Play();
    });
    flight->onTweenCompleted +=
        Listener<>(nodeStar, [&nodeStar, star, starIndex, isChallenge = isChallengeLevel] {
            // Also for a cancelled flight, so that the node ends up with its star in either case.
            nodeStar.Object().SetActive(true);
            if (!star->copy) // the sequence was cancelled before its turn
                return;
            star->Remove();
            BubbleAudioHooks& sounds = BubbleAudioHooks::instance();
            (isChallenge ? sounds.challengeStarLandSounds : sounds.starLandSounds)[starIndex].Play();
        });
    // Also removes the copy when the flight ends without completing. It uses nothing but the
    // shared state, so it isn't bound to the node's star like the other callbacks.
    flight->onTweenCleanup += [star](KESTweenerBase&) { star->Remove(); };
    return flight;
}

} // namespace vorpex
