#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// The banner over a won game: two lines of large letters, with light and stars around them.
/// DOVVictoryAnimationSequence plays it; a subclass with more to show has steps of its own.
class DOVVictoryAnimation : public Component, public virtual KESIMultiLayoutUI
{
public:
    enum class VictoryColor { Golden, Blue };

    const std::shared_ptr<Clip>& victoryAnimationClip() const { return _victoryAnimationClip; }
    const Ref<ClipPlayer>& victoryAnimation() const { return _victoryAnimation; }
    /// For subclasses; null when the template has none.
    const Ref<ClipPlayer>& iconAnimation() const { return _iconAnimation; }

    virtual void SetHeaderText(const std::string& text, VictoryColor color, int maxFontSize, int minFontSize);
    virtual void SetSubheaderText(const std::string& text, VictoryColor color, int maxFontSize,
                                  int minFontSize);
    void ShowForFullAnimations();
    /// A still banner without its effects.
    void ShowForReducedAnimations();

    // Its template fits every screen; a subclass lays itself out in these.
    void Init(const KESLayout&, const KESLayout&) override {}
    void HandleLayoutChanged(const KESLayout&) override {}
    bool ShouldDoSafeAreaDim() const { return false; }
    void Describe(FieldVisitor& fields) override;

protected:
    /// Without a material the label keeps its own.
    virtual void SetTextFontIfNeeded(TextLabel& label, int maxFontSize, int minFontSize,
                                     const std::shared_ptr<Material>& material);

private:
    /// One line, from the front to the back. Each label is optional.
    struct StackedLabels {
        Ref<TextLabel> main;
        Ref<TextLabel> back;
        Ref<TextLabel> shadow;
    };
    void SetLine(const StackedLabels& line, const std::string& text, VictoryColor color, int maxFontSize,
                 int minFontSize);
    void SetEffectsActive(bool isActive);

    std::shared_ptr<Clip> _victoryAnimationClip;
    Ref<ClipPlayer> _victoryAnimation;
    Ref<ClipPlayer> _iconAnimation;
    bool shouldOverrideFontMaterialAndSize = true;
    std::shared_ptr<Material> goldenMaterial;
    std::shared_ptr<Material> goldenBackMaterial;
    std::shared_ptr<Material> blueMaterial;
    std::shared_ptr<Material> blueBackMaterial;
    StackedLabels header;
    StackedLabels subheader;
    Ref<SceneObject> particleParent;
    Ref<SceneObject> shineCircle;
    Ref<SceneObject> vignette;
    std::vector<Ref<RectTransform>> quadStars;
};

} // namespace vorpex
