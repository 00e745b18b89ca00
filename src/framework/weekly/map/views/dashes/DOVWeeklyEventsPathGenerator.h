#pragma once

#include "core/curves/KESBezierCurve.h"
#include "platform/draw/Mesh.h"
#include "platform/ui/Graphic.h"

#include <array>

namespace vorpex
{

/// A dashed line along a curve, in the interface. Only a part of it is drawn, so that it can be revealed.
class DOVWeeklyEventsPathGenerator : public Graphic
{
public:
    int numberOfPips = 0; // dashes
    int numberOfPointsPerPip = 2;
    float pipWidthScale = 1;              // half a dash's width
    float pipGapLengthScale = 0;          // as a part of a dash's length
    std::shared_ptr<Texture> pathTexture; // null: plain colour

    /// The path is in its own space. Numbers that make no dashes are logged, and the old ones stay.
    void SetPathPoints(const KESBezierPath& bezierPath, float scaleAdjustment);
    /// Draws the pieces that begin between these two places on the path, from 0 to 1.
    void ForceMeshRedraw(float startValue, float endValue);
    /// The right and the left edge; zeros for a point that doesn't exist.
    std::array<Vector2, 2> GetVertexCoordinatesForPoint(int pipIndex, int pipPointIndex) const;
    const Mesh& GetMesh() const { return mesh; }

    void Draw(DrawList& list) override;
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

private:
    struct PathPointVertexInfo {
        Vector2 pathPoint;
        float samplePointValue = 0;
    };
    void PopulateMesh();
    void AddQuad(int pip, int point);

    float scaleAdjustedPipWidth = 0;
    std::vector<std::vector<PathPointVertexInfo>> pathPoints; // by dash
    float pathStartSamplePoint = 0;
    float pathEndSamplePoint = 0;
    Mesh mesh;
};

} // namespace vorpex
