#pragma once

#include "game/map/scenery/MapLandscapes.h"
#include "platform/draw/Renderer.h"

#include <optional>

namespace vorpex
{

class KESBezierPath;
class Random;

/// The hills, trees and houses of one stretch of the level map. Scatters its landscape's things by the
/// stretch's number, so that no two stretches look alike and each always looks the same. They are no objects
/// of the scene: hundreds of them move and are drawn as one.
class MapScenery : public Renderer
{
public:
    /// Nothing grows on this path, which is given in the world.
    void KeepClear(const KESBezierPath& path);
    /// Stretches count upwards from 0; each is drawn over the one above it.
    void ShowStretch(int index);

    void Draw(DrawList& list) override;
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

private:
    struct Piece {
        const Sprite* sprite = nullptr; // the landscapes own it
        Vector2 position;
        Vector2 scale{1, 1};
        Color color;
        float degreesPerSecond = 0;
    };

    void AddHill(int hill, float ridge, Random& random);
    void AddThingsOnHill(int hill, float ridge, Random& random);
    std::optional<Piece> FindPlace(const MapLandscapes::Planting& planting, const Sprite& sprite, float side,
                                   float ridge, Random& random) const;
    bool IsOnPath(const Rect& area, float clearance) const;
    const MapLandscapes::Landscape& LandscapeOf(int hill) const;
    MapLandscapes::HillColors ColorsOf(int hill) const;
    /// How many times the landscape repeats on each side: never on a phone, but in a wide window.
    int CountRepeats(const DrawList& list) const;
    float HillSpacing() const { return height / static_cast<float>(landscapes->hillsPerStretch); }

    std::shared_ptr<MapLandscapes> landscapes;
    float height = 12;          // of the stretch, around this object
    int extraHillsBelow = 0;    // at the map's start, where no other stretch covers the ground
    std::vector<Rect> keptFree; // for what the template itself puts there

    std::vector<Vector2> pathPoints;
    int stretchIndex = -1;
    std::vector<Piece> pieces; // from the back to the front
    std::vector<Rect> taken;   // while scattering: the ground that things stand on
};

} // namespace vorpex
