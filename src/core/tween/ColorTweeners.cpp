#include "core/tween/ColorTweeners.h"

#include "platform/draw/Mesh.h"
#include "platform/draw/SpriteRenderer.h"

namespace vorpex
{

void KESColorTweener::Init(Color argFrom, Color argTo, const TweenSettings& argSettings)
{
    KESTweenerBase::Init(argSettings);
    from = argFrom;
    to = argTo;
}

void KESColorTweener::PerformTween(float argTweenFactor, bool /*isFinished*/)
{
    value = Lerp(from, to, argTweenFactor);
}

void KESUIGraphicColorTweener::CleanupTweenForReuse()
{
    KESColorTweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESSpriteRendererColorTweener::Apply(SpriteRenderer& argTarget)
{
    argTarget.color = value;
}

void KESSpriteRendererColorTweener::CleanupTweenForReuse()
{
    KESColorTweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESVertexColorTweener::Apply(Mesh& argTarget)
{
    argTarget.colors.assign(argTarget.vertices.size(), ToColor32(value));
}

void KESVertexColorTweener::CleanupTweenForReuse()
{
    KESColorTweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESMaterialColorNamedTweener::Init(Color argFrom, Color argTo, Ref<Material> argTarget,
                                        std::string argColorName, const TweenSettings& argSettings)
{
    TargetValueTweener::Init(argFrom, argTo, std::move(argTarget), argSettings);
    colorName = std::move(argColorName);
}

} // namespace vorpex
