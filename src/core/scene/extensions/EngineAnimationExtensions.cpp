/*
 * Moves a clip player to a moment, given in seconds or as a share of the length. The variants with
 * a clip first make it the player's default, then hand over to those without; all end in the first
 * SampleTime.
 */
#include "core/scene/extensions/EngineAnimationExtensions.h"

#include "platform/scene/Clip.h"

namespace vorpex::EngineAnimationExtensions
{

void SampleTime(ClipPlayer& animationComponent, float time, AfterSample after)
{
    animationComponent.PlayFrom(time);
    if (after == AfterSample::Stay)
        animationComponent.Stop();
}

void SampleTime(ClipPlayer& animationComponent, std::shared_ptr<Clip> sampleClip, float time,
                AfterSample after)
{
    // The clip stays the player's default after the call.
    animationComponent.SetDefaultClip(std::move(sampleClip));
    SampleTime(animationComponent, time, after);
}

void SampleNormalizedTime(ClipPlayer& animationComponent, float normalizedTime, AfterSample after)
{
    // A share of 0.25 in a clip of length 4 gives time 1.
    SampleTime(animationComponent, normalizedTime * animationComponent.Length(), after);
}

void SampleNormalizedTime(ClipPlayer& animationComponent, std::shared_ptr<Clip> sampleClip,
                          float normalizedTime, AfterSample after)
{
    // Has to come first, because the length is read from the player afterwards.
    animationComponent.SetDefaultClip(std::move(sampleClip));
    SampleNormalizedTime(animationComponent, normalizedTime, after);
}

} // namespace vorpex::EngineAnimationExtensions
