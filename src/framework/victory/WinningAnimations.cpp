/*
 * Describes the records' fields and turns a record into the step that shows it.
 * DOVWinningAnimationSelector draws a record, by weight or in turn, and calls
 * GetSequenceForAnimation on it.
 */
#include "framework/victory/WinningAnimations.h"

#include "framework/victory/DOVWinningSequenceParticles.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVWinningAnimationBaseSO);
VORPEX_DATA_ASSET(DOVWinningAnimationParticlesSO);
VORPEX_DATA_ASSET(DOVWinningAnimationsListSO);

void DOVWinningAnimationBaseSO::Describe(FieldVisitor& fields)
{
    fields("weight", _weight);
}

std::vector<std::string> DOVWinningAnimationBaseSO::FindMistakes() const
{
    // Zero is accepted, and only a negative weight is reported.
    if (_weight < 0)
        return {"its weight is negative"};
    return {};
}

std::shared_ptr<DOVWinningSequenceBase> DOVWinningAnimationParticlesSO::GetSequenceForAnimation() const
{
    // Made anew at each call, since such a step unloads its template when it ends.
    return std::make_shared<DOVWinningSequenceParticles>(parentPrefab);
}

void DOVWinningAnimationParticlesSO::Describe(FieldVisitor& fields)
{
    DOVWinningAnimationBaseSO::Describe(fields);
    VORPEX_FIELDS(fields, parentPrefab);
}

void DOVWinningAnimationsListSO::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, winningAnimationBaseSos);
}

} // namespace vorpex
