// Tweens that fade and tint.
#pragma once

#include "core/tween/TweenerKind.h"
#include "platform/draw/Material.h"
#include "platform/ui/Graphic.h"

#include <string>
#include <vector>

namespace vorpex
{

class Mesh;
class SpriteRenderer;

/// Interpolates between two colours; the subclasses below write the result into a target.
class KESColorTweener : public TweenerKind<KESColorTweener, KESTweenerBase, Color, Color>,
                        public KESIValueTweener<Color>
{
public:
    void Init(Color argFrom, Color argTo, const TweenSettings& settings = {});

protected:
    using KESTweenerBase::Init;
    void PerformTween(float tweenFactor, bool isFinished) override;
};

template <class Kind, class T, class... Own>
using TargetColorTweener = TargetValueTweener<Kind, KESColorTweener, Color, T, Own...>;

/// Images and texts of the interface.
class KESUIGraphicColorTweener : public TargetColorTweener<KESUIGraphicColorTweener, Graphic>
{
public:
    void CleanupTweenForReuse() override;

protected:
    void Apply(Graphic& target) override { target.color = value; }
};
using KESTextColorTweener = KESUIGraphicColorTweener;

class KESSpriteRendererColorTweener : public TargetColorTweener<KESSpriteRendererColorTweener, SpriteRenderer>
{
public:
    void CleanupTweenForReuse() override;

protected:
    void Apply(SpriteRenderer& target) override;
};

/// Gives all corners of a mesh the same colour.
class KESVertexColorTweener : public TargetColorTweener<KESVertexColorTweener, Mesh>
{
public:
    void CleanupTweenForReuse() override;

protected:
    void Apply(Mesh& target) override;
};

/// A material's main colour, for everything that is drawn with it.
class KESMaterialColorTweener : public TargetColorTweener<KESMaterialColorTweener, Material>
{
protected:
    void Apply(Material& target) override { target.Set("_Color", value); }
};

/// A named colour of a material: "_ColorAdd" flashes.
class KESMaterialColorNamedTweener
    : public TargetColorTweener<KESMaterialColorNamedTweener, Material, std::string>
{
public:
    void Init(Color from, Color to, Ref<Material> target, std::string argColorName,
              const TweenSettings& settings = {});

protected:
    void Apply(Material& target) override { target.Set(colorName, value); }

private:
    std::string colorName;
};

} // namespace vorpex
