/*
 * Describes the fields of a view's show and dismiss animations for loading and works out how long
 * one of them runs.
 */
#include "core/ui/KESPresentationParams.h"

namespace vorpex
{

VORPEX_DATA_ASSET(KESPresentationParams);

float KESPresentationParameter::GetDuration() const
{
    // An AnimationClip parameter without a clip falls back to tweenDuration, 0.2 seconds by
    // default.
    return animationType == AnimationType::AnimationClip && animClip ? animClip->Length() : tweenDuration;
}

void KESPresentationParameter::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, easingStyle, tweenCurve, tweenEasing, animationType, tweenDuration, fromDirection,
                  toDirection, animClip);
}

void KESPresentationParams::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    VORPEX_FIELDS(fields, presentParameters, dismissParameters);
}

} // namespace vorpex
