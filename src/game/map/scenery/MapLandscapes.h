// What the country around the level map's path is made of, and how densely.
#pragma once

#include "platform/draw/Texture.h"
#include "platform/scene/DataAsset.h"

#include <memory>
#include <vector>

namespace vorpex
{

enum class SceneryKind { Landmark, Tree, Shrub, Flower, Tuft };
VORPEX_ENUM_NAMES(SceneryKind, Landmark, Tree, Shrub, Flower, Tuft);

/// Lengths are world units. A picture's pivot is where it stands on the ground.
class MapLandscapes : public DataAsset
{
public:
    using Pictures = std::vector<std::shared_ptr<Sprite>>;

    /// Two white pictures that tile sideways, with the ridge at their pivot's height.
    struct HillShape {
        std::shared_ptr<Sprite> body;
        std::shared_ptr<Sprite> light;
        void Describe(FieldVisitor& fields);
    };
    struct HillColors {
        Color light;
        Color body;
        void Describe(FieldVisitor& fields);
    };
    struct Landscape {
        std::vector<HillColors> hills; // they take turns
        Pictures landmarks, trees, shrubs, flowers, tufts;
        const Pictures& PicturesOf(SceneryKind kind) const;
        void Describe(FieldVisitor& fields);
    };
    /// One kind of thing on each hill, on both sides of the path. Earlier plantings get their places first.
    struct Planting {
        SceneryKind kind = SceneryKind::Tree;
        float count = 0;      // for each side; a fraction is a chance
        Vector2 reach;        // least and most distance from the map's middle
        Vector2 belowRidge;   // least and most
        Vector2 scale{1, 1};  // least and most
        float clearance = 0;  // from the middle of the path
        bool mayFlip = false; // only what shows no light from the left
        void Describe(FieldVisitor& fields);
    };
    /// A mill's sails, for instance.
    struct TurningPart {
        std::shared_ptr<Sprite> of;
        std::shared_ptr<Sprite> sprite;
        Vector2 position;
        float degreesPerSecond = 0;
        void Describe(FieldVisitor& fields);
    };

    int hillsPerStretch = 4;
    int stretchesPerLandscape = 4;
    float width = 40; // beyond it the landscape begins again
    std::vector<HillShape> hillShapes;
    std::vector<Planting> plantings;
    std::vector<TurningPart> turningParts;
    std::vector<Landscape> landscapes; // they follow each other, and begin again

    std::vector<std::string> FindMistakes() const override;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
