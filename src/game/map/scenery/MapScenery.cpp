/*
 * Scatters the hills and things of one stretch into a flat list of pieces, and draws that list.
 * KeepClear gathers points of the path, ShowStretch rebuilds the pieces around them, and Draw
 * reads the pieces without changing them. Positions stay in this object's own space until Draw
 * applies the world matrix. One generator, seeded with the stretch's number, makes all random
 * choices, so adding, removing or reordering its calls changes how the stretches look.
 */
#include "game/map/scenery/MapScenery.h"

#include "core/curves/KESBezierCurve.h"
#include "platform/base/Random.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Transform.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(MapScenery);

namespace
{

constexpr float TALLEST_THING = 4; // world units that a stretch's things and hills may reach beyond it

// The second remainder brings negative indices into range: with 3 items, -1 gives (-1 + 3) % 3 =
// 2, the last one. The list must not be empty.
template <class Item> const Item& Cyclic(const std::vector<Item>& items, int index)
{
    const auto count = static_cast<int>(items.size());
    return items[(index % count + count) % count];
}

float Between(Vector2 range, Random& random)
{
    return random.Range(range.x, range.y);
}

Rect AreaOf(const Sprite& sprite, Vector2 position, Vector2 scale)
{
    return BoundsOf(Affine2D::FromPose(position, 0, scale), sprite.RectInUnits());
}

/// What other things keep away from. Crowns may overlap, but nothing may hide a landmark.
Rect GroundOf(const Rect& area, SceneryKind kind)
{
    // Reaches half a unit below the foot, because things that stand lower are drawn later and
    // would cover it. The top 30 percent stay free for overlaps.
    if (kind == SceneryKind::Landmark)
        return {area.x, area.y - 0.5f, area.width, area.height * 0.7f + 0.5f};
    // Only the middle of the foot counts: a tree 2 wide and 3 high keeps a strip of 0.8 by 0.45, a
    // tuft 0.5 high one of 0.3 in height.
    return {area.x + area.width * 0.3f, area.y, area.width * 0.4f, std::min(area.height * 0.6f, 0.45f)};
}

} // namespace

void MapScenery::KeepClear(const KESBezierPath& path)
{
    // Gives six points, at 0, 0.2 and so on to 1, both ends included. They are stored in local
    // space, so they stay right when the stretch moves.
    constexpr int STEPS = 5;
    for (int step = 0; step <= STEPS; ++step)
        pathPoints.push_back(
            GetTransform().WorldToLocal(path.GetPointOnPath(static_cast<float>(step) / STEPS)).XY());
}

void MapScenery::ShowStretch(int index)
{
    // Stores the new number and compares the old one in one step; showing the same stretch again
    // costs nothing.
    if (std::exchange(stretchIndex, index) == index)
        return;
    // Stretch 0 gets -1 and stretch 3 gets -4.
    sortingOrder = -1 - index;
    pieces.clear();
    taken = keptFree;
    Random random(index);
    // Goes from the top row down, which is from back to front. Negative rows are the extra hills
    // below the stretch.
    for (int row = landscapes->hillsPerStretch - 1; row >= -extraHillsBelow; --row) {
        // Hills are numbered through the whole map: with 4 to a stretch, row 1 of stretch 2 is
        // hill 9.
        const int hill = index * landscapes->hillsPerStretch + row;
        // The ridge is the upper edge of its row: with a height of 12 and 4 hills, row 3 has it at
        // 4 * 3 - 6 = 6 and row 0 at -3.
        const float ridge = static_cast<float>(row + 1) * HillSpacing() - height / 2;
        AddHill(hill, ridge, random);
        AddThingsOnHill(hill, ridge, random);
    }
}

const MapLandscapes::Landscape& MapScenery::LandscapeOf(int hill) const
{
    const int hillsPerLandscape = landscapes->hillsPerStretch * landscapes->stretchesPerLandscape;
    // With 4 hills and 4 stretches, hill 15 is in landscape 0 and hill 16 in landscape 1. Hills
    // below the map's start count as hill 0, so they never wrap round to the last landscape.
    return Cyclic(landscapes->landscapes, std::max(hill, 0) / hillsPerLandscape);
}

MapLandscapes::HillColors MapScenery::ColorsOf(int hill) const
{
    // The last hill of a landscape and the first of the next meet each other halfway.
    MapLandscapes::HillColors mixed{Color::Clear(), Color::Clear()};
    // The hill itself counts twice, for half of the mix. The neighbour only chooses the landscape,
    // so inside one all four colors are equal; with 16 hills to a landscape, hill 15 takes a
    // quarter from the next and hill 16 a quarter from the last.
    for (const int neighbor : {hill - 1, hill, hill, hill + 1}) {
        const MapLandscapes::HillColors& colors = Cyclic(LandscapeOf(neighbor).hills, hill);
        mixed = {mixed.light + colors.light * 0.25f, mixed.body + colors.body * 0.25f};
    }
    return mixed;
}

void MapScenery::AddHill(int hill, float ridge, Random& random)
{
    const MapLandscapes::HillShape& shape = Cyclic(landscapes->hillShapes, hill);
    const MapLandscapes::HillColors colors = ColorsOf(hill);
    const float pictureWidth = shape.body->SizeInUnits().x;
    // Whole tiles, so that the landscape joins its own beginning.
    const float tiles = std::round(landscapes->width / (pictureWidth * random.Range(1.3f, 1.9f)));
    // For a picture 5 wide, a landscape of 40 and a factor of 1.6, that makes 5 tiles of 8, each
    // stretched sideways by 1.6.
    const float tileWidth = landscapes->width / tiles;
    const Vector2 scale{tileWidth / pictureWidth, 1};
    // Shifts the row by up to one tile, so that the hills' joins don't line up. What hangs over
    // one edge fills the gap at the other when the landscape repeats.
    const float start = -landscapes->width / 2 + random.Range(0.0f, tileWidth);
    for (float tile = 0; tile < tiles; ++tile) {
        const Vector2 position{start + tile * tileWidth, ridge};
        pieces.push_back({shape.body.get(), position, scale, colors.body});
        pieces.push_back({shape.light.get(), position, scale, colors.light});
    }
}

// Hills come from the top down, so taken can forget ground far above: with a ridge at 0 and a
// spacing of 3, whatever begins higher than 3 goes. keptFree itself stays whole, as taken is only
// a copy. Things are gathered apart from the pieces because they must be sorted first.
void MapScenery::AddThingsOnHill(int hill, float ridge, Random& random)
{
    // Only the hill behind is near enough to be in the way.
    std::erase_if(taken, [&](const Rect& ground) { return ground.y > ridge + HillSpacing(); });
    std::vector<Piece> things;
    for (const MapLandscapes::Planting& planting : landscapes->plantings) {
        const MapLandscapes::Pictures& pictures = LandscapeOf(hill).PicturesOf(planting.kind);
        // Landmarks go by the hill and its side, so that neighbours differ.
        for (const float side : {-1.0f, 1.0f}) {
            // A count of 2.3 gives 3 things in about three of ten cases, and otherwise 2.
            const auto count = static_cast<int>(planting.count + random.NextDouble());
            for (int i = 0; i < count; ++i) {
                // Hill 5 has landmark 5 on its left and 7 on its right, hill 6 has 6 and 8, all
                // counted cyclically.
                const Sprite& sprite =
                    *Cyclic(pictures, planting.kind == SceneryKind::Landmark
                                          ? hill + 2 * (side > 0)
                                          : random.Range(0, static_cast<int>(pictures.size())));
                // A thing that finds no place is left out, so a crowded hill may hold fewer than
                // its count.
                if (const std::optional<Piece> thing = FindPlace(planting, sprite, side, ridge, random)) {
                    things.push_back(*thing);
                    taken.push_back(GroundOf(AreaOf(sprite, thing->position, thing->scale), planting.kind));
                }
            }
        }
    }
    // What stands lower is nearer and must be drawn later. Equal heights keep the order of the
    // plantings.
    std::ranges::stable_sort(things, std::greater(), [](const Piece& thing) { return thing.position.y; });
    for (const Piece& thing : things) {
        // A turning part follows its thing directly, so it lies over that but under nearer things.
        // Its offset takes on the scale and the flip: (1, 3) at a scale of (-0.5, 0.5) becomes
        // (-0.5, 1.5).
        pieces.push_back(thing);
        for (const MapLandscapes::TurningPart& part : landscapes->turningParts)
            if (part.of.get() == thing.sprite)
                pieces.push_back({part.sprite.get(), thing.position + part.position * thing.scale,
                                  thing.scale, Color::White(), part.degreesPerSecond});
    }
}

std::optional<MapScenery::Piece> MapScenery::FindPlace(const MapLandscapes::Planting& planting,
                                                       const Sprite& sprite, float side, float ridge,
                                                       Random& random) const
{
    constexpr int TRIES = 3;
    for (int attempt = 0; attempt < TRIES; ++attempt) {
        const Vector2 position{side * Between(planting.reach, random),
                               ridge - Between(planting.belowRidge, random)};
        const float size = Between(planting.scale, random);
        // A negative width mirrors the picture. Without mayFlip no random number is drawn here, so
        // changing that flag also changes the places of what follows.
        const Vector2 scale{planting.mayFlip && random.Range(0, 2) == 0 ? -size : size, size};
        // The whole picture must stay off the path, since a crown would hide it too; towards other
        // things only the ground counts.
        const Rect area = AreaOf(sprite, position, scale);
        const Rect ground = GroundOf(area, planting.kind);
        if (!IsOnPath(area, planting.clearance) &&
            std::ranges::none_of(taken, [&ground](const Rect& other) { return other.Overlaps(ground); }))
            return Piece{&sprite, position, scale};
    }
    return std::nullopt;
}

bool MapScenery::IsOnPath(const Rect& area, float clearance) const
{
    const Rect near = area.Grown(clearance);
    return std::ranges::any_of(pathPoints, [&near](Vector2 point) { return near.Contains(point); });
}

int MapScenery::CountRepeats(const DrawList& list) const
{
    // A hill's last tile may end half a tile, a quarter of the width, before the landscape does.
    const Rect area = WorldBounds().Grown(landscapes->width / 4 - TALLEST_THING);
    int count = 0;
    // WorldBounds already includes TALLEST_THING, which is why it was taken off above: a width of
    // 40 leaves 10 more on each side. Copies at 40, 80 and so on are tried until neither side is
    // in view, so one side may need fewer than the count.
    for (float shift = landscapes->width; list.IsInView({area.x + shift, area.y, area.width, area.height}) ||
                                          list.IsInView({area.x - shift, area.y, area.width, area.height});
         shift += landscapes->width)
        ++count;
    return count;
}

void MapScenery::Draw(DrawList& list)
{
    const Affine2D& toWorld = GetTransform().WorldMatrix();
    const double seconds = World::Current().Time().gameSinceStart;
    const int repeats = CountRepeats(list);
    for (const Piece& piece : pieces) {
        // The remainder is taken in double, because a float would lose the small steps once the
        // game has run for long. At 30 degrees a second, 100 seconds give 3000, which leaves 120.
        const auto degrees =
            piece.degreesPerSecond == 0 ? 0 : std::fmod(seconds * piece.degreesPerSecond, 360);
        const Rect area = piece.sprite->RectInUnits();
        for (int repeat = -repeats; repeat <= repeats; ++repeat) {
            const Vector2 position = piece.position + Vector2{landscapes->width * float(repeat), 0};
            const Affine2D pose =
                toWorld * Affine2D::FromPose(position, static_cast<float>(degrees), piece.scale);
            // Phones show only a small part of the landscape, and each landmark costs two batches.
            if (list.IsInView(BoundsOf(pose, area)))
                list.DrawSprite(*piece.sprite, pose, area, piece.color);
        }
    }
}

Rect MapScenery::WorldBounds() const
{
    const float below = static_cast<float>(extraHillsBelow) * HillSpacing();
    // With a height of 12 and two extra hills 3 apart, this runs from -12 to 6, and from -16 to 10
    // once grown.
    const Rect stretch{-landscapes->width / 2, -height / 2 - below, landscapes->width, height + below};
    return BoundsOf(GetTransform().WorldMatrix(), stretch.Grown(TALLEST_THING));
}

void MapScenery::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, landscapes);
    // Pieces, taken ground and path points aren't listed, as they are built anew while the map
    // runs.
    VORPEX_FIELDS(fields, height, extraHillsBelow, keptFree);
}

} // namespace vorpex
