// Lines with a width: beams, lightning, and the trails behind moving objects.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/draw/Gradient.h"
#include "platform/draw/Material.h"
#include "platform/draw/Renderer.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Clip.h"

#include <memory>
#include <span>
#include <vector>

namespace vorpex
{

/// How a band looks along its length, which counts from 0 to 1.
class Band
{
public:
    enum class TextureMode { Stretch, Tile };

    std::shared_ptr<Sprite> sprite; // null: plain colour
    std::shared_ptr<Material> material;
    TextureMode textureMode = TextureMode::Stretch;
    float widthScale = 1;
    Curve widthCurve; // without keys: 1 everywhere
    Gradient gradient;
    Color color;            // over the gradient
    int roundEndSteps = 0;  // above 0 the ends are round
    float cornerRadius = 0; // so far from a corner the band begins to turn

protected:
    void DescribeBand(FieldVisitor& fields);
    void DrawBand(DrawList& list, std::span<const Vector2> points, const Affine2D& transform) const;

private:
    struct Section;
    class PointPath;
    float CountTiles(float length) const;
    std::vector<float> FindCuts(const PointPath& path, float tiles) const;
    static void RoundEnds(std::vector<Section>& sections, int steps);
    void DrawSections(DrawList& list, std::span<const Section> sections, const Affine2D& transform) const;
};
VORPEX_ENUM_NAMES(Band::TextureMode, Stretch, Tile);

class LineRenderer : public Renderer, public Band
{
public:
    bool isInWorldSpace = false; // else positions are in the object's own space
    std::vector<Vector2> positions;

    void Draw(DrawList& list) override;
    void Describe(FieldVisitor& fields) override;
};

/// Follows its object. The band begins at the object and ends where it was `time` seconds ago.
class TrailRenderer : public Renderer, public Band
{
public:
    float time = 0.5f;
    bool emitting = true;
    float minPointDistance = 0.1f;
    /// Serves as a mask instead of being seen: sprites that ask for masks show along the trail.
    bool isMask = false;

    void Clear() { points.clear(); }
    /// Adds a point where the object changed direction between two frames, so that the trail doesn't cut the
    /// corner.
    void AddCorner(Vector2 position);

    void Draw(DrawList& list) override;
    bool IsMask() const override { return isMask; }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { RequestFrames(); }
    void OnEnabled() override { Clear(); }
    void OnFrame(float seconds) override;

private:
    struct Point {
        Vector2 position;
        double birth;
    };
    std::vector<Point> points; // the oldest one first
};

} // namespace vorpex
