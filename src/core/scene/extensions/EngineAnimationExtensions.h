// Jumps to a moment of an animation clip.
#pragma once

#include <memory>

namespace vorpex
{

class Clip;
class ClipPlayer;

namespace EngineAnimationExtensions
{

enum class AfterSample { Stay, Play };
/// Poses the object as at that time of the clip; without a clip argument, of the player's default clip.
void SampleTime(ClipPlayer& animationComponent, float time, AfterSample after = AfterSample::Stay);
void SampleTime(ClipPlayer& animationComponent, std::shared_ptr<Clip> sampleClip, float time,
                AfterSample after = AfterSample::Stay);
/// 0 is the clip's start, 1 its end.
void SampleNormalizedTime(ClipPlayer& animationComponent, float normalizedTime,
                          AfterSample after = AfterSample::Stay);
void SampleNormalizedTime(ClipPlayer& animationComponent, std::shared_ptr<Clip> sampleClip,
                          float normalizedTime, AfterSample after = AfterSample::Stay);

} // namespace EngineAnimationExtensions

} // namespace vorpex
