/*
 * Draws the aim line from a fixed pool of dots, with an optional bubble where the shot would land.
 * Each update first colours the line by the loaded bullet, then lays dots along the path, or in
 * two rows for a laser, and hides the rest of the pool. The length drawn last is kept between
 * updates: it tells whether the line has jumped, which restarts the pulse, and 0 means that the
 * line is off. DoFirstUpdate must have filled the pool and made the material before anything is
 * drawn.
 */
#include "game/shooter/GuideLineView.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/GuideDotView.h"
#include "platform/draw/Material.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"

#include <cmath>
#include <numbers>

namespace vorpex
{

VORPEX_COMPONENT(GuideLineView);

// Gives the dots of one drawing a common clock, so that their pulses run along the line as a wave.
// The start time lives in the view and outlasts this object, which is made anew for each drawing.
class GuideLineView::Wave
{
public:
    /// `isNew` begins it anew: the line has jumped.
    Wave(bool argIsNew, double& start) : isNew(argIsNew)
    {
        const double now = World::Current().Time().gameSinceStart;
        if (argIsNew)
            start = now;
        // A full cycle is twice 0.5 seconds, so the age in seconds is also the part of the cycle,
        // as SetPulseAnimationTime wants it.
        age = static_cast<float>(std::fmod(now - start, 2 * GuideDotView::ANIM_DURATION));
    }

    void Carry(GuideDotView& dot, int index) const
    {
        // While the line moves only a little, pulsing dots run on undisturbed; a dot that has
        // never pulsed joins at the wave's present age.
        if (!isNew && dot.IsPulsing())
            return;
        const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
        const int dots = std::max(parameters.guideDotsPulseWaveCount, 1);
        // Every `dots` dots the pattern repeats. With 10 to a wave, dot 13 has part 0.3; forwards
        // at age 0.5 that is 0.5 + 0.7 = 1.2, wrapped below to 0.2. Taking 1 - part makes farther
        // dots lag behind nearer ones, so the swelling moves away from the shooter.
        const float part = static_cast<float>(index % dots) / static_cast<float>(dots);
        const bool isForwards =
            parameters.guideDotsPulseWaveDirection == GuideLinePulseWaveDirection::Forwards;
        const float time = age + (isForwards ? 1 - part : part);
        dot.SetPulseAnimationTime(time - std::floor(time));
    }

private:
    bool isNew;
    float age;
};

void GuideLineView::DoFirstUpdate()
{
    // A filled pool shows that the setup is done; a second pass would add more dots to it.
    if (!guideDotPool.empty())
        return;
    // All dots share this one material, so a single change recolours the line. It is a copy, which
    // leaves the assigned material untouched.
    guideDotSharedMaterial = guideLineMaterial ? guideLineMaterial->Copy() : std::make_shared<Material>();
    SceneObject* const parent = &guideLineParent->Object();
    for (int i = 0; i < GUIDE_DOT_POOL_SIZE; ++i) {
        auto* dot = guideDotPrefab->Instantiate<GuideDotView>(parent);
        dot->SetRootActive(false);
        dot->GetSpriteRenderer().material = guideDotSharedMaterial;
        guideDotPool.emplace_back(*dot);
    }
    guideBubble = guideBubblePrefab->Instantiate<SpriteRenderer>(parent);
    guideBubble->Object().SetActive(false);
}

void GuideLineView::TurnOffGuideLine()
{
    // The line is already off, so the walk over the pool is saved.
    if (prevTotalPathDistance == 0)
        return;
    prevTotalPathDistance = 0;
    HideDotsFrom(0);
    guideBubble->Object().SetActive(false);
}

void GuideLineView::HideDotsFrom(int index)
{
    for (int i = index; i < GUIDE_DOT_POOL_SIZE; ++i)
        guideDotPool[i]->SetRootActive(false);
}

GuideDotView& GuideLineView::ShowDot(int index, Vector2 place, float depth)
{
    GuideDotView& dot = *guideDotPool[index];
    dot.GetTransform().SetPosition({place, depth});
    dot.SetRootActive(true);
    return dot;
}

// Colour.

Color GuideLineView::GetGuideColorBasedOnBulletType(const BulletBubble* bullet)
{
    // The cast is unchecked: only types that derive from ColoredBulletBubble may be sent here by
    // the switch below.
    const auto colorOf = [](const BulletBubble& colored) {
        const int index = static_cast<const ColoredBulletBubble&>(colored).colorIndex;
        return index == ColoredBulletBubble::NO_COLOR
                   ? DEFAULT_GUIDE_COLOR
                   : BubbleGameLogic::instance->GetBubbleDefinitions().GetColorForIndex(index);
    };
    // A missing bullet counts as Invalid and gets the default colour.
    switch (bullet ? bullet->GetBulletType() : BulletBubbleType::Invalid) {
    case BulletBubbleType::Basic:
    case BulletBubbleType::PaintBomb:
    case BulletBubbleType::Rainbow:
    case BulletBubbleType::Glitter:
        return colorOf(*bullet);
    case BulletBubbleType::Fireball:
        return static_cast<const BulletBubbleFireball&>(*bullet).customLineColor;
    case BulletBubbleType::Radius:
    case BulletBubbleType::Sideways:
    case BulletBubbleType::Laser:
    case BulletBubbleType::Invalid:
        break;
    }
    return DEFAULT_GUIDE_COLOR;
}

void GuideLineView::SyncGuideColorWithBubble(const BulletBubble* bullet)
{
    const Color color = GetGuideColorBasedOnBulletType(bullet);
    guideDotSharedMaterial->Set("_HighlightColor", color);
    guideBubble->color = color.WithAlpha(GUIDE_BUBBLE_ALPHA);
}

// The line.

/// How much of the path's last piece lies behind a cell: a shot may slip past it before it touches something.
static float WayBeyond(RowCol cell, const BoardActionBulletBubblePath& path)
{
    // Needs a path of at least two points. The offset from the cell to the path's end is measured
    // along the last direction: an end 0.4 past the cell gives 0.4, and an end short of it gives 0
    // instead of a negative way.
    const std::size_t last = path.path.size() - 1;
    const Vector2 direction = (path.path[last] - path.path[last - 1]).Normalized();
    return std::max(Dot(path.path[last] - ConvertGridPositionToBubbleSpace(cell), direction), 0.0f);
}

void GuideLineView::UpdateGuideLine(const BoardActionBubbleLand* landAction,
                                    const BoardActionBulletBubblePath& pathAction, float angle)
{
    const BulletBubble* bullet = BubbleGameLogic::instance->CurrentBulletModel().get();
    SyncGuideColorWithBubble(bullet);
    const BulletBubbleType type = bullet ? bullet->GetBulletType() : BulletBubbleType::Invalid;
    // A fireball comes to rest in no cell.
    if (type == BulletBubbleType::Laser)
        DrawLaser(angle);
    else
        DrawPath(type == BulletBubbleType::Fireball ? nullptr : landAction, pathAction, 0);
}

void GuideLineView::UpdateGuideLine(Vector3 worldPosition, float offsetDistance)
{
    const BubbleBoard* board = BubbleBoardView::GameBoardModel();
    if (!board)
        return;
    SyncGuideColorWithBubble(BubbleGameLogic::instance->CurrentBulletModel().get());
    // A straight path from the shooter to the point, without a landing, so no guide bubble
    // appears. `offsetDistance` stops the dots that far short of the point.
    DrawPath(
        nullptr,
        BoardActionBulletBubblePath({board->GetBubbleSpaceShooterOrigin(),
                                     BubbleBoardView::ConvertWorldPointToBubbleSpace(worldPosition).XY()}),
        offsetDistance);
}

void GuideLineView::DrawPath(const BoardActionBubbleLand* land, const BoardActionBulletBubblePath& path,
                             float endOffset)
{
    constexpr float FIRST_DOT = 1; // beyond the shot in the shooter
    const float total = path.GetTotalDistance(false);
    // The length is a divisor further down, and a path without length has nothing to show.
    if (total <= 0) {
        TurnOffGuideLine();
        return;
    }
    // The comparison needs the former length, so it must come before the next line overwrites it.
    // A change of at least one dot spacing counts as a jump.
    const Wave wave(std::fabs(prevTotalPathDistance - total) >= DIST_BETWEEN_GUIDE_DOTS, waveStart);
    prevTotalPathDistance = total;

    const bool hasGuideBubble = land && guideBubbleEnabled;
    float end = total - endOffset;
    // The dots stop level with the landing cell: for a path 10 long that runs 0.4 past it, without
    // an offset, they end at 9.6.
    if (hasGuideBubble)
        end -= WayBeyond(land->position, path);
    else if (!guideBubbleEnabled)
        end += DIST_BETWEEN_GUIDE_DOTS; // into the landing cell
    // Without a landing this is just a filler, since the guide bubble that uses it stays hidden.
    const Vector2 landing =
        land ? BubbleBoardView::GetWorldPositionForGridCoordinates(land->position).XY() : Vector2();

    int dot = 0;
    // The pool size caps the line, so a very long path ends early.
    for (; dot < GUIDE_DOT_POOL_SIZE; ++dot) {
        const float distance = FIRST_DOT + DIST_BETWEEN_GUIDE_DOTS * static_cast<float>(dot);
        if (distance > end)
            break;
        const Vector2 point = path.GetPointAtTimeOnPath(distance / total, true).point;
        const Vector2 place = BubbleBoardView::ConvertBubbleSpaceToWorldPos(point).XY();
        // When the line is lengthened by one spacing, a dot past the path's end is kept only if it
        // falls inside the landing cell.
        const bool isBeyondLanding =
            land && distance > total && ConvertBubbleSpaceToGridPosition(point) != land->position;
        const bool isOverGuideBubble = hasGuideBubble && Distance(place, landing) <= DIST_BETWEEN_GUIDE_DOTS;
        // A hidden dot still uses up its index, so the others keep their spacing and their place
        // in the wave.
        if (isBeyondLanding || isOverGuideBubble)
            guideDotPool[dot]->SetRootActive(false);
        else
            wave.Carry(ShowDot(dot, place, GUIDE_DOT_Z_DEPTH), dot);
    }
    // `dot` is now the first index not used, and from there on dots may remain from a longer line.
    HideDotsFrom(dot);

    guideBubble->GetTransform().SetPosition({landing, GUIDE_DOT_Z_DEPTH});
    guideBubble->Object().SetActive(hasGuideBubble);
}

/// Two rows of dots, one on each side of the beam.
void GuideLineView::DrawLaser(float angle)
{
    constexpr float LENGTH = 15;
    constexpr float HALF_GAP = 0.3f - GUIDE_DOT_WIDTH / 2;
    constexpr float DEPTH = 0.1f;
    // The length is constant, so the wave restarts when the beam replaces a path of clearly
    // different length, but not when it is merely turned.
    const Wave wave(std::fabs(prevTotalPathDistance - LENGTH) >= DIST_BETWEEN_GUIDE_DOTS, waveStart);
    prevTotalPathDistance = LENGTH;

    const float radians = angle * std::numbers::pi_v<float> / 180;
    const Vector2 direction{std::cos(radians), -std::sin(radians)};
    // Perpendicular to the direction: at angle 0 the beam points along x and the rows lie HALF_GAP
    // above and below it.
    const Vector2 aside{std::sin(radians) * HALF_GAP, std::cos(radians) * HALF_GAP};
    const Vector2 origin = BubbleBoardView::GetVorpexOrigin().XY();
    int dot = 0;
    // Each step takes two dots, and the pool size isn't tested here: twice the number of steps
    // must fit in GUIDE_DOT_POOL_SIZE. Keep to that when changing the length or the spacing.
    for (float distance = 0; distance < LENGTH; distance += DIST_BETWEEN_GUIDE_DOTS, dot += 2) {
        const Vector2 center = origin + direction * distance;
        // Side by side they pulse together.
        wave.Carry(ShowDot(dot, center - aside, DEPTH), dot);
        wave.Carry(ShowDot(dot + 1, center + aside, DEPTH), dot);
    }
    // Clears what an earlier, longer path left, and the guide bubble goes too, as the beam has no
    // landing cell.
    HideDotsFrom(dot);
    guideBubble->Object().SetActive(false);
}

void GuideLineView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, guideDotPrefab, guideBubblePrefab, guideLineParent);
    VORPEX_FIELDS(fields, guideLineMaterial, guideBubbleEnabled);
}

} // namespace vorpex
