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
void SampleTime(ClipPlayer& argAnimationComponent, float argTime, AfterSample after = AfterSample::Stay);
void SampleTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip, float argTime,
                AfterSample after = AfterSample::Stay);
/// 0 is the clip's start, 1 its end.
void SampleNormalizedTime(ClipPlayer& argAnimationComponent, float argNormalizedTime,
                          AfterSample after = AfterSample::Stay);
void SampleNormalizedTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip,
                          float argNormalizedTime, AfterSample after = AfterSample::Stay);

} // namespace EngineAnimationExtensions

} // namespace vorpex
