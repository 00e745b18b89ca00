#pragma once

#include "tools/generator/GeneratorParams.h"

namespace vorpex
{

/// What the phases ask of the generator's window. Its controller puts itself into `GeneratorState::scene`.
class GeneratorScene
{
public:
    /// Gets an empty name when the designer cancels.
    using NamePicked = std::function<void(const std::string& name)>;
    using PhasesSelected = std::function<void(const PhaseList& phases)>;

    virtual ~GeneratorScene() = default;

    virtual const GeneratorParams& GetParameters() const = 0;
    virtual Color GetPhaseGroupColor(int bgColorIndex) const = 0;

    virtual void OnApplySegmentPhaseClicked(NamePicked onSegmentPicked) = 0;
    virtual void OnApplySegmentOnlyClicked(NamePicked onSegmentPicked) = 0;
    virtual void OnSpecialsObstaclesPlacementClicked(NamePicked onPlacementPicked) = 0;
    virtual void OnPickRandomPhaseClicked(PhasesSelected onPhasesSelected) = 0;
    virtual void RunSinglePhase(const PhasePtr& phase) = 0;
};

} // namespace vorpex
