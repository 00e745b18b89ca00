// The effect of a new piece, played with the pieces of its sketch.
#include "game/popups/intros/InstructionIllustration.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Clip.h"
#include "platform/ui/CanvasGroup.h"

#include <algorithm>

namespace vorpex
{

// The object must carry a ClipPlayer, as the result is not checked.
static void PlayClip(SceneObject& object, std::string_view name)
{
    object.GetComponent<ClipPlayer>()->Play(name);
}

void InstructionIllustration::At(float second, std::function<void()> action)
{
    effect->AddTweener(KESGenericTweener::CreateDelay(second, {*this, std::move(action)}));
}

void InstructionIllustration::Fly(RectTransform& who, Vector2 from, Vector2 to, float second, float duration)
{
    effect->AddTweener(
        KESAnchoredPositionTweener::Create(from, to, who, {.duration = duration, .delay = second}));
}

/// Pops the bubbles that pass the filter, the nearest first.
float InstructionIllustration::PopAround(Vector2 place, float second,
                                         const std::function<bool(const Bubble&)>& filter)
{
    // The delay grows with the distance, so the pops spread like a wave. With bubbles of 200, one
    // that is 400 away starts 0.14 seconds after `second`.
    constexpr float SECONDS_PER_BUBBLE = 0.07f;
    float last = second;
    for (const Bubble& bubble : affected) {
        if (!filter(bubble))
            continue;
        const float when = second + SECONDS_PER_BUBBLE * Distance(bubble.place, place) / bubbleSize;
        // Holds the object itself and not the list entry, because the list can change before the
        // action runs.
        At(when, [object = bubble.object] { PlayClip(*object, "Pops"); });
        last = std::max(last, when);
    }
    // This is when the last pop starts, not when it is over. If no bubble passes the filter, it is
    // `second`.
    return last;
}

void InstructionIllustration::PlayEffect()
{
    constexpr float FIRST_SECOND = 0.9f; // time for the popup to arrive and for a first look
    constexpr float FLIGHT_SECONDS = 0.3f;
    constexpr float REST_SECONDS = 1.3f;
    constexpr float FADE_SECONDS = 0.25f;
    // Must exist before the helpers are called, since they all add to it. Nothing runs until the
    // sequence is started at the end.
    effect = std::make_shared<KESTweenSequencer>();

    float hit = FIRST_SECOND;
    const Vector2 piece = newPiece->AnchoredPosition();
    // The lowest piece is the shot. The last affected bubble is the lowest of them, so the new
    // piece is the shot if it lies below that one or if no bubble is affected.
    const bool isPieceTheShot = affected.empty() || piece.y < affected.back().place.y;
    const Bubble* shot = isPieceTheShot ? nullptr : &affected.back();
    // Without a landing place nothing flies, and the hit comes at 0.9 seconds instead of 1.2.
    if (landing) {
        Fly(shot ? *shot->object->GetRectTransform() : *newPiece, shot ? shot->place : piece, *landing, hit,
            FLIGHT_SECONDS);
        hit += FLIGHT_SECONDS;
    }
    const float end = PlayHit(hit, shot) + REST_SECONDS;

    // Fades the picture out and in again. If the last pop starts at 1.27 seconds, the fade begins
    // at 2.57, the picture is gone at 2.82 and back at 3.07.
    for (const auto& [from, to, second] : {std::tuple{1.0f, 0.0f, end}, {0.0f, 1.0f, end + FADE_SECONDS}})
        effect->AddTweener(
            KESCanvasGroupAlphaTweener::Create(from, to, scene, {.duration = FADE_SECONDS, .delay = second}));
    // The layout is reset at the moment between the two fades, when the picture is invisible, so
    // the jump back is not seen.
    At(end + FADE_SECONDS, [this] {
        LayOut();
        PlayClip(newPiece->Object(), "");
    });
    effect->StartSequence();
}

float InstructionIllustration::PlayHit(float second, const Bubble* shot)
{
    const Vector2 piece = newPiece->AnchoredPosition();
    const auto playPiece = [&](const char* clip, float when) {
        At(when, [this, clip] { PlayClip(newPiece->Object(), clip); });
    };
    const auto all = [](const Bubble&) { return true; };
    const auto hasShotsColor = [&](const Bubble& bubble) { return shot && bubble.sign == shot->sign; };
    const auto isOther = [&](const Bubble& bubble) { return !hasShotsColor(bubble); };
    switch (sketch->effect) {
    case SketchedEffect::None:
        break;
    case SketchedEffect::Pops:
        playPiece("Pops", second);
        // The wave starts where the hit happens: at the piece if another bubble was shot at it,
        // otherwise where the piece has landed.
        return PopAround(shot ? piece : landing.value_or(piece), second, all);
    case SketchedEffect::Falls: {
        const float last = PopAround(piece, second, all);
        playPiece("Falls", last);
        // The piece falls only after the last pop has begun, and the 0.4 seconds leave time for
        // the fall.
        return last + 0.4f;
    }
    case SketchedEffect::Turns: {
        const float last = PopAround(piece, second, all);
        playPiece("Pops", last);
        // The new piece appears in the same place at the moment the old one starts to pop. Only
        // the first character of `into` counts.
        At(last, [this, piece] { Place(sketch->into[0], piece); });
        return last;
    }
    case SketchedEffect::Paints:
        playPiece("Pops", second);
        // The shot is used up, so its place gets no painted bubble. The places are copied, because
        // painting with a capital sign makes the list grow.
        for (const Bubble& bubble : affected)
            if (&bubble != shot)
                At(second + 0.15f, [this, place = bubble.place] { Place(sketch->into[0], place); });
        return PopAround(piece, second + 0.1f, all);
    case SketchedEffect::Frees: {
        constexpr float FLIGHT_SECONDS = 0.8f;
        PopAround(piece, second, hasShotsColor);
        playPiece("Pops", second);
        // The target is the first affected bubble, from the top, that has another sign than the
        // shot. Without one nothing flies out, and the effect ends with the hit.
        const auto target = std::ranges::find_if(affected, isOther);
        if (target == affected.end())
            break;
        // The freed piece is made only at the hit, so its flight cannot be scheduled in advance
        // and is started on its own.
        At(second, [=, this, to = target->place] {
            SceneObject* freed = Place(sketch->into[0], piece);
            if (!freed)
                return;
            const auto flight = KESAnchoredPositionTweener::Create(piece, to, *freed->GetRectTransform(),
                                                                   {.duration = FLIGHT_SECONDS});
            flight->onTweenCompleted += Listener<>(*freed, [freed] { PlayClip(*freed, "Pops"); });
            flight->Start();
        });
        // The target is at distance 0 from itself, so it pops just as the flight ends, and the
        // others follow outwards.
        return PopAround(target->place, second + FLIGHT_SECONDS, isOther);
    }
    case SketchedEffect::Pierces: {
        // Flies half as far again beyond the topmost affected bubble, so there must be at least
        // one. If that bubble is 600 away, the flight covers 900 and takes 0.315 seconds at a
        // bubble size of 200. The pace per bubble equals that in PopAround, which ties the pops to
        // the passing piece, so change both together.
        const Vector2 end = piece + (affected.front().place - piece) * 1.5f;
        constexpr float SECONDS_PER_BUBBLE = 0.07f;
        Fly(*newPiece, piece, end, second, SECONDS_PER_BUBBLE * Distance(piece, end) / bubbleSize);
        return PopAround(piece, second, all);
    }
    case SketchedEffect::Swallows:
        if (!shot)
            break;
        Fly(*shot->object->GetRectTransform(), shot->place, piece, second, 0.35f);
        // Shrinking starts during the flight, so that the shot seems to vanish into the piece.
        At(second + 0.15f, [flying = shot->object] { PlayClip(*flying, "Shrinks"); });
        return second + 0.35f;
    }
    // Effects that leave the switch early end at the hit, and the rest before the fade counts from
    // there.
    return second;
}

} // namespace vorpex
