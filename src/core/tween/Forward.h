/*
 * Forward declarations that let other headers name the tween types in pointers and references
 * without pulling in their full definitions.
 */
#pragma once

#include "platform/scene/Forward.h"

namespace vorpex
{

class KESAnchoredPositionTweener;
class KESAudioSourceVolumeTweener;
class KESBezierCurvePositionTweener;
class KESBounceTweener;
class KESCanvasGroupAlphaTweener;
class KESColorTweener;
class KESEngineAnimationTweener;
class KESFloatValueTweener;
class KESGenericTweener;
class KESMaterialColorNamedTweener;
class KESPositionTweener;
class KESRotationTweener;
class KESScaleTweener;
class KESSequenceTweener;
class KESTweenManager;
class KESTweenSequenceController;
class KESTweenSequencer;
class KESTweenTracker;
class KESTweenerBase;
class KESUIGraphicColorTweener;
struct TweenSettings;
// Declared without an underlying type, so that type is int; the full definition has to agree.
enum class TweenEasing;

} // namespace vorpex
