#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace vorpex
{

class BoardActionBubbleLand;
class BoardActionBulletBubblePath;
class GuideDotView;
class Material;
class SpriteRenderer;
class Template;

/// The dotted line that shows where the shot will fly and land. Lengths are bubble diameters. Dots are made
/// once; drawing moves, shows and hides them.
class GuideLineView : public Component
{
public:
    static constexpr Color DEFAULT_GUIDE_COLOR{0.5f, 0.5f, 0.5f, 1};
    static constexpr int GUIDE_DOT_POOL_SIZE = 150;
    static constexpr float GUIDE_DOT_WIDTH = 0.15f;
    static constexpr float GUIDE_BUBBLE_ALPHA = 0.5f;
    static constexpr float GUIDE_DOT_Z_DEPTH = 1;
    static constexpr float DIST_BETWEEN_GUIDE_DOTS = 0.65f;

    bool guideBubbleEnabled = false; // a bubble stands for the shot in its landing cell

    void DoFirstUpdate();

    /// For the loaded shot. Without a landing the line ends where the path does; the angle (degrees on the
    /// screen) only counts for lasers, which fly straight on.
    void UpdateGuideLine(const BoardActionBubbleLand* landAction,
                         const BoardActionBulletBubblePath& pathAction, float angle);
    /// Straight to a place in the world, ending this far before it.
    void UpdateGuideLine(Vector3 worldPosition, float offsetDistance);
    void TurnOffGuideLine();

    /// Null stands for a shot that isn't known.
    static Color GetGuideColorBasedOnBulletType(const BulletBubble* bullet);
    /// The line and the bubble at its end.
    void SyncGuideColorWithBubble(const BulletBubble* bullet);

    void Describe(FieldVisitor& fields) override;

private:
    /// Lets the dots' wave travel on while the line is redrawn, unless the line jumps.
    class Wave;

    void DrawPath(const BoardActionBubbleLand* land, const BoardActionBulletBubblePath& path,
                  float endOffset);
    void DrawLaser(float angle);
    GuideDotView& ShowDot(int index, Vector2 place, float depth);
    void HideDotsFrom(int index);

    std::shared_ptr<Template> guideDotPrefab;    // a GuideDotView
    std::shared_ptr<Template> guideBubblePrefab; // a SpriteRenderer
    Ref<Transform> guideLineParent;
    std::shared_ptr<Material> guideLineMaterial; // "_HighlightColor" takes the shot's colour

    std::vector<Ref<GuideDotView>> guideDotPool;
    Ref<SpriteRenderer> guideBubble;
    std::shared_ptr<Material> guideDotSharedMaterial;
    float prevTotalPathDistance = 0; // 0: the line is off
    double waveStart = 0;            // when the dots' pulses were brought into line
};

} // namespace vorpex
