#pragma once

#include "game/board/playback/BoardActionPhaseGrid.h"

namespace vorpex
{

class SpecialDamageTriggerChain;

/// The phase in which a shot or a firefly sets bubbles off, one after the other. What changes at the end of a
/// turn in which bubbles fell has such a phase of its own.
class PhaseGridTriggerPropagation : public BoardActionPhaseGrid
{
public:
    /// The landing of the shot, or what a popped bubble did after the drops. Null at the end of a turn.
    BoardActionPtr instigatingAction;
    bool IsBegunByFirefly() const;
    /// Where the pops begin; INVALID when nothing pops by colour.
    RowCol propagationOrigin = RowCol::INVALID;

    explicit PhaseGridTriggerPropagation(const BubbleAnimationParameters& parameters)
        : BoardActionPhaseGrid(Kind::TriggerPropagation, parameters)
    {
    }

    bool CheckForPhaseDelimiter(const BoardAction& action) const override;
    void ParseNextBoardAction(const BoardActionPtr& action) override;
    bool IsPhaseGridValid() const override { return Count() > 0; }
    void ProcessMultiPhaseActions(const std::vector<PhaseGridPtr>& allPhaseGrids) override;
    void ProcessPhaseActionTimings() override;
    float GetTotalDuration() const override;
    std::optional<BubblePopupTextEffectEventData> GetPopupTextEffectEventParams() const override;
    std::string ToString() const override;

private:
    using DamageChains = std::vector<std::unique_ptr<SpecialDamageTriggerChain>>;

    void ParseTriggerAction(const BoardActionPtr& action);
    // Called in this order: each may overwrite the times that an earlier one has set.
    void CalculateColorMatchChainTimings();
    void CalculateSpecialDamageTimings();
    void CalculateMutationTimings();
    void CalculateNeighborPopTimings();
    /// Makes the chain for the first damage that the special bubble deals; null when nothing set that off.
    SpecialDamageTriggerChain* GetChainOf(const Bubble& giver, DamageChains& chains) const;
};

} // namespace vorpex
