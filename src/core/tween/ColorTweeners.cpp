/*
 * Computes a blended colour on each tween step and writes it to a target. PerformTween stores the
 * blend in value, and each subclass's Apply hands that to its own kind of target. The
 * CleanupTweenForReuse overrides clear the target after the shared cleanup, so that a tweener kept
 * for reuse no longer refers to it.
 */
#include "core/tween/ColorTweeners.h"

#include "platform/draw/Mesh.h"
#include "platform/draw/SpriteRenderer.h"

namespace vorpex
{

void KESColorTweener::Init(Color argFrom, Color argTo, const TweenSettings& settings)
{
    KESTweenerBase::Init(settings);
    from = argFrom;
    to = argTo;
}

void KESColorTweener::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    value = Lerp(from, to, tweenFactor);
}

void KESUIGraphicColorTweener::CleanupTweenForReuse()
{
    KESColorTweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESSpriteRendererColorTweener::Apply(SpriteRenderer& target)
{
    target.color = value;
}

void KESSpriteRendererColorTweener::CleanupTweenForReuse()
{
    KESColorTweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESVertexColorTweener::Apply(Mesh& target)
{
    // The list is resized to one entry per vertex, so a mesh without colours works too, and
    // earlier colours of single vertices are lost.
    target.colors.assign(target.vertices.size(), ToColor32(value));
}

void KESVertexColorTweener::CleanupTweenForReuse()
{
    KESColorTweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESMaterialColorNamedTweener::Init(Color from, Color to, Ref<Material> target, std::string argColorName,
                                        const TweenSettings& settings)
{
    TargetValueTweener::Init(from, to, std::move(target), settings);
    // Kept by value because Apply needs the name at each step, after this call has returned.
    colorName = std::move(argColorName);
}

} // namespace vorpex
