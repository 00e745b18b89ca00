/*
 * Holds the data from which the scenery is scattered. Its few methods choose the pictures for a
 * kind of thing, report counts that can't work, and list the fields of each nested type for the
 * visitor.
 */
#include "game/map/scenery/MapLandscapes.h"

namespace vorpex
{

VORPEX_DATA_ASSET(MapLandscapes);

const MapLandscapes::Pictures& MapLandscapes::Landscape::PicturesOf(SceneryKind kind) const
{
    // Without a default, compilers can warn about a kind that has no case. Tuft breaks out to the
    // last return, so that every path returns a list.
    switch (kind) {
    case SceneryKind::Landmark:
        return landmarks;
    case SceneryKind::Tree:
        return trees;
    case SceneryKind::Shrub:
        return shrubs;
    case SceneryKind::Flower:
        return flowers;
    case SceneryKind::Tuft:
        break;
    }
    return tufts;
}

std::vector<std::string> MapLandscapes::FindMistakes() const
{
    // MapScenery divides by both counts, for the spacing of the hills and for the number of the
    // landscape, so neither may be 0.
    if (hillsPerStretch < 1 || stretchesPerLandscape < 1)
        return {"a stretch needs at least one hill, and a landscape one stretch"};
    return {};
}

void MapLandscapes::HillShape::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, body, light);
}

void MapLandscapes::HillColors::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, light, body);
}

void MapLandscapes::Landscape::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, hills, landmarks, trees, shrubs, flowers, tufts);
}

void MapLandscapes::Planting::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, kind, count, reach, belowRidge, scale, clearance, mayFlip);
}

void MapLandscapes::TurningPart::Describe(FieldVisitor& fields)
{
    // The part is found by comparing its "of" with a placed thing's sprite, and drawn with its own
    // sprite, so it needs both.
    VORPEX_REQUIRED_FIELDS(fields, of, sprite);
    VORPEX_FIELDS(fields, position, degreesPerSecond);
}

void MapLandscapes::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, hillShapes, landscapes);
    VORPEX_FIELDS(fields, hillsPerStretch, stretchesPerLandscape, width, plantings, turningParts);
}

} // namespace vorpex
