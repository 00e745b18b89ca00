// Designers' records of the celebrations that may follow a win.
#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "core/containers/KESWeightedList.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

class DOVWinningSequenceBase;

class DOVWinningAnimationBaseSO : public DataAsset, public KESIWeightedItem
{
public:
    int weight() const override { return _weight; }
    void SetWeight(int weight) { _weight = weight; }
    /// A new step for one showing. This class has none: a game may list it to leave some wins plain.
    virtual std::shared_ptr<DOVWinningSequenceBase> GetSequenceForAnimation() const { return nullptr; }
    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;

private:
    int _weight = 10;
};

class DOVWinningAnimationParticlesSO : public DOVWinningAnimationBaseSO
{
public:
    KESStringBackedGameObjectAsset parentPrefab;

    std::shared_ptr<DOVWinningSequenceBase> GetSequenceForAnimation() const override;
    void Describe(FieldVisitor& fields) override;
};

using WinningAnimations = std::vector<std::shared_ptr<DOVWinningAnimationBaseSO>>;

class DOVWinningAnimationsListSO : public DataAsset
{
public:
    const WinningAnimations& WinningAnimationBaseSos() const { return winningAnimationBaseSos; }
    void Describe(FieldVisitor& fields) override;

private:
    WinningAnimations winningAnimationBaseSos;
};

} // namespace vorpex
