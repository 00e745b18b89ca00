/*
 * Draws lightning bolts from a popped bubble along the cells of its chain paths. Initialize clones
 * the template line once for each path that has cells and works out the bolt's points and their
 * distances. GetEffectTweener, which must come later, gives each bolt one tween that draws it and
 * one that fades it, all in a common sequence. While a bolt is drawn, its tip moves along the
 * points and the width curve is adjusted to the length reached.
 */
#include "game/board/playback/LightningPathEffect.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BubbleChainPath.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleView.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(LightningPathEffect);

/// One bolt. Its tweens belong to its line, with which the whole effect goes.
struct LightningPathEffect::LightningRendererPath {
    LineRenderer& lineRenderer;
    const std::shared_ptr<BubbleChainPath> chainPath;
    std::vector<Vector2> linePath; // world
    std::vector<float> distances;  // of each point from the first
    // Also the index of the point the tip is heading for. It only grows, so a bolt can be drawn
    // forwards once and not be rewound.
    std::size_t reachedPoints = 1; // which the tip has passed

    LightningRendererPath(LineRenderer& argLineRenderer,
                          const std::shared_ptr<BubbleChainPath>& argChainPath);

    TweenerPtr GetLightningPathTween(float speed, float taperLength, float taperWidthFactor);
    TweenerPtr GetLightningFadeOutTween(float duration, float delay);

private:
    Vector2 MoveTipTo(float distance);
    void ShowAt(float factor, float taperLength);
};

// Keys of the line's width curve.
constexpr std::size_t TAPER_KEY = 1;
constexpr std::size_t TIP_KEY = 2;

LightningPathEffect::LightningRendererPath::LightningRendererPath(
    LineRenderer& argLineRenderer, const std::shared_ptr<BubbleChainPath>& argChainPath)
    : lineRenderer(argLineRenderer), chainPath(argChainPath)
{
    for (const RowCol cell : *chainPath)
        linePath.push_back(BubbleBoardView::GetWorldPositionForGridCoordinates(cell).XY());
    // The direction of the last step needs two points. A bolt from (0, 0) to (1, 0) is drawn on to
    // (1.4, 0).
    if (linePath.size() > 1) {
        constexpr float BEYOND_THE_LAST_BUBBLE = 0.4f;
        const Vector2 last = linePath.back() - linePath[linePath.size() - 2];
        linePath.back() += last.Normalized() * BEYOND_THE_LAST_BUBBLE;
    }
    // Summed up after the last point has moved, so the total length includes the extra piece.
    distances.push_back(0);
    for (std::size_t i = 1; i < linePath.size(); ++i)
        distances.push_back(distances.back() + Distance(linePath[i - 1], linePath[i]));
}

// The speed is in seconds per cell, so a larger one is slower. At 0.05, a path of 4 cells with
// start index 3 begins after 0.15 s and takes 0.2 s.
TweenerPtr LightningPathEffect::LightningRendererPath::GetLightningPathTween(float speed, float taperLength,
                                                                             float taperWidthFactor)
{
    std::vector<Curve::Key>& widths = lineRenderer.widthCurve.keys;
    // ShowAt writes to the taper key without a check, so the curve needs at least three keys. The
    // first key stays as the template has it.
    widths.resize(std::max(widths.size(), TIP_KEY + 1), {0, 1});
    widths[TIP_KEY].time = 1;
    widths[TIP_KEY].value = taperWidthFactor;
    // Needs at least one point, which holds because Initialize skips paths without cells.
    lineRenderer.positions = {linePath.front(), linePath.front()};

    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(lineRenderer, [this, taperLength](float factor) { ShowAt(factor, taperLength); }),
        {.duration = static_cast<float>(chainPath->Count()) * speed,
         .delay = static_cast<float>(chainPath->GetStartChainIndex()) * speed});
    // A bolt with a later start index stays hidden until its delay is over.
    tweener->onTweenBegan += Listener<>(lineRenderer, [this] { lineRenderer.Object().SetActive(true); });
    return tweener;
}

void LightningPathEffect::LightningRendererPath::ShowAt(float factor, float taperLength)
{
    const float length = distances.back() * Clamp01(factor);
    // Has to run before the points are copied, because it updates reachedPoints.
    const Vector2 tip = MoveTipTo(length);
    lineRenderer.positions.assign(linePath.begin(), linePath.begin() + reachedPoints);
    lineRenderer.positions.push_back(tip);
    if (lineRenderer.Object().ChildCount() > 0)
        lineRenderer.Object().Child(0).GetTransform().SetPosition(tip);
    // Full width except for a taper of fixed length behind the tip.
    lineRenderer.widthCurve.keys[TAPER_KEY].time = taperLength >= length ? 0.01f : 1 - taperLength / length;
    // The key's time is a share of the current length: a taper of 0.5 on a length of 2 puts it at
    // 0.75. While the bolt is no longer than the taper, the key stays at 0.01, which also avoids a
    // division by zero at the start.
    lineRenderer.widthCurve.keys[TAPER_KEY].value = 1;
}

/// Notes how many points lie behind the tip.
Vector2 LightningPathEffect::LightningRendererPath::MoveTipTo(float distance)
{
    // Stops at the last point, so that reachedPoints stays a valid index. With distances 0, 1 and
    // 2.4, a tip at 1.5 has passed two points and lies 0.5 / 1.4, about 36 %, along the second
    // segment.
    while (reachedPoints + 1 < linePath.size() && distances[reachedPoints] <= distance)
        ++reachedPoints;
    // A single cell has no segment to move along, and distances holds no second entry to read.
    if (linePath.size() < 2)
        return linePath.front();
    const float before = distances[reachedPoints - 1];
    const float segment = distances[reachedPoints] - before;
    // Two points at the same place would otherwise lead to a division by zero.
    return segment <= 0
               ? linePath[reachedPoints]
               : Lerp(linePath[reachedPoints - 1], linePath[reachedPoints], (distance - before) / segment);
}

TweenerPtr LightningPathEffect::LightningRendererPath::GetLightningFadeOutTween(float duration, float delay)
{
    // The alpha is taken when the tween is made, and the fade scales it: a line with 0.8 is at 0.4
    // halfway through.
    return KESGenericTweener::Create(Listener<float>(lineRenderer,
                                                     [this, alpha = lineRenderer.color.a](float factor) {
                                                         lineRenderer.color.a = alpha * (1 - Clamp01(factor));
                                                     }),
                                     {.duration = duration, .delay = delay});
}

void LightningPathEffect::Initialize(const Origin& origin)
{
    BubbleViewSpecialEffectBase::Initialize(origin);
    if (!origin.bubbleView || !origin.group || !templateLineRenderer)
        return;
    const Bubble& model = *origin.bubbleView->BubbleModel();
    // A group can hold strikes of several bubbles; only those that start from this one are drawn
    // here.
    for (const auto& strike : origin.group->actionList.GetAllOfType<BoardActionBubbleChainPath>())
        if (strike->originBubble->Equals(model))
            for (const std::shared_ptr<BubbleChainPath>& chainPath : strike->chainPaths)
                if (chainPath->Count() > 0)
                    AddLine(chainPath);
}

void LightningPathEffect::AddLine(const std::shared_ptr<BubbleChainPath>& chainPath)
{
    SceneObject& object = templateLineRenderer->Object().Clone(templateLineRenderer->Object().Parent());
    // The clone waits unseen until its drawing tween begins.
    object.SetActive(false);
    LineRenderer& line = *object.GetComponent<LineRenderer>();
    // The points are world positions, so the place of the parent must not be added to them.
    line.isInWorldSpace = true;
    if (chainPath->GetParentChainPath())
        line.roundEndSteps = branchNumEndCapVertices;
    // The tweens keep a pointer to the path object. Holding it by shared pointer keeps its address
    // the same when the list grows.
    linePaths.push_back(std::make_shared<LightningRendererPath>(line, chainPath));
}

TweenerPtr LightningPathEffect::GetEffectTweener(float delay)
{
    const BubbleAnimationParameters& parameters = AnimParams();
    const auto sequence = std::make_shared<KESTweenSequencer>();
    int longest = 0;
    for (const auto& path : linePaths)
        longest = std::max(longest, path->chainPath->Count());
    // All bolts begin to fade at the same moment, however long each one is. With 0.05 s per cell,
    // a longest path of 6 cells and a fade delay of 0.1 s, that is at 0.4 s.
    const float allDrawn = parameters.lightningTravelRate * static_cast<float>(longest);
    for (const auto& path : linePaths) {
        sequence->AddTweener(
            path->GetLightningPathTween(parameters.lightningTravelRate, taperLength, taperWidthFactor));
        sequence->AddTweener(path->GetLightningFadeOutTween(parameters.lightningFadeOutDuration,
                                                            allDrawn + parameters.lightningFadeDelay));
    }
    // The outer delay shifts drawing and fading together, so the times inside the sequence count
    // from the strike.
    const auto whole = std::make_shared<KESSequenceTweener>(sequence, delay);
    whole->onTweenBegan += Listener<>(*this, [this] { Show(); });
    whole->onTweenCompleted += Listener<>(*this, [this] { Hide(); });
    return whole;
}

void LightningPathEffect::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, templateLineRenderer, taperLength, taperWidthFactor, branchNumEndCapVertices);
}

} // namespace vorpex
