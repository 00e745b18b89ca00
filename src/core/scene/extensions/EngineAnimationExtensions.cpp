#include "core/scene/extensions/EngineAnimationExtensions.h"

#include "platform/scene/Clip.h"

namespace vorpex
{

namespace EngineAnimationExtensions
{

void SampleTime(ClipPlayer& argAnimationComponent, float argTime, AfterSample after)
{
    argAnimationComponent.PlayFrom(argTime);
    if (after == AfterSample::Stay)
        argAnimationComponent.Stop();
}

void SampleTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip, float argTime,
                AfterSample after)
{
    argAnimationComponent.SetDefaultClip(std::move(argSampleClip));
    SampleTime(argAnimationComponent, argTime, after);
}

void SampleNormalizedTime(ClipPlayer& argAnimationComponent, float argNormalizedTime, AfterSample after)
{
    SampleTime(argAnimationComponent, argNormalizedTime * argAnimationComponent.Length(), after);
}

void SampleNormalizedTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip,
                          float argNormalizedTime, AfterSample after)
{
    argAnimationComponent.SetDefaultClip(std::move(argSampleClip));
    SampleNormalizedTime(argAnimationComponent, argNormalizedTime, after);
}

} // namespace EngineAnimationExtensions

} // namespace vorpex
