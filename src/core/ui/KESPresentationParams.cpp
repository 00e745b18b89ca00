#include "core/ui/KESPresentationParams.h"

namespace vorpex
{
namespace
{
const RegisterDataAsset<KESPresentationParams> registration("KESPresentationParams");
}

float KESPresentationParameter::GetDuration() const
{
    return animationType == AnimationType::AnimationClip && animClip ? animClip->Length() : tweenDuration;
}

void KESPresentationParameter::Describe(FieldVisitor& fields)
{
    fields("easingStyle", easingStyle);
    fields("tweenCurve", tweenCurve);
    fields("tweenEasing", tweenEasing);
    fields("animationType", animationType);
    fields("tweenDuration", tweenDuration);
    fields("fromDirection", fromDirection);
    fields("toDirection", toDirection);
    fields("animClip", animClip);
}

void KESPresentationParams::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    fields("presentParameters", presentParameters);
    fields("dismissParameters", dismissParameters);
}

} // namespace vorpex
