#pragma once

#include "platform/draw/SpriteRenderer.h"

#include <vector>

namespace vorpex
{

class SplinePath;

/// A path as a row of stones along its curve. Draws its sprite once for each stone. The curve mustn't change
/// relative to this object.
class SteppingStones : public SpriteRenderer
{
public:
    void Draw(DrawList& list) override;
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    Ref<SplinePath> path;
    float spacing = 0.6f; // about; world units
    float freeEnds = 0;   // without stones, where the nodes stand

    std::vector<Rect> stones;
    Rect bounds;
};

} // namespace vorpex
