#pragma once

#include "framework/weekly/map/views/scenery/DOVSagaMapImageHolder.h"

namespace vorpex
{

/// Scenery that differs from element to element, and is always the same for one index. The group's children
/// are its spots.
class DOVSagaMapImageHolderGroupLogic : public Component
{
public:
    /// Spots that are filled together, and how many of them.
    struct SagaMapImageHolderDefinition {
        std::vector<Ref<DOVSagaMapImageHolder>> primaryImageHolders;
        int minPrimaryVisible = 1;
        int maxPrimaryVisible = 1;                 // more than there are: all
        bool randomizeAllSecondaryHolders = false; // else only the first primary brings its companions

        void Randomize(Random& random, const DOVSagaMapImageHolderConfiguration& config) const;
        void Describe(FieldVisitor& fields);
    };

    void Randomize(int pathElementIndex);
    void Describe(FieldVisitor& fields) override;

private:
    bool doNotRandomize = false;
    std::vector<SagaMapImageHolderDefinition> imageHolderDefinitions;
    std::shared_ptr<DOVSagaMapImageHolderConfiguration> config;
};

} // namespace vorpex
