// The sample's whole game: the player scores, and says whether the deal is won or lost.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "core/time/KESSequenceQueue.h"

namespace vorpex
{

class SampleFeature;
struct SampleEnding;

class SampleDeal : public KESSingletonManagerBehaviour<SampleDeal>
{
public:
    static constexpr int POINTS_FOR_MOVE = 100;
    static constexpr int PERFECT_SCORE = 500;

    KESEvent<> onChanged;

    /// Ends what still plays of the last deal. A feature that deals a game of its own names itself.
    void Deal(Ref<SampleFeature> argDealer = nullptr);
    bool IsDealtBy(const SampleFeature& feature) const { return dealer.Get() == &feature; }
    bool IsDealtByAFeature() const { return static_cast<bool>(dealer); }

    // These four do nothing once the deal is over.
    void Score();
    void TakeBackMove();
    void Win();
    void Lose();
    void SkipEnding() { endingSteps.SkipSequence(); }

    bool IsInProgress() const { return isInProgress; }
    int score() const { return _moves * POINTS_FOR_MOVE; }
    int moves() const { return _moves; }
    float seconds() const { return _seconds; }
    bool IsPerfect() const { return score() >= PERFECT_SCORE; }

    // Lifetime counts.
    int gamesWon = 0;
    int gamesLost = 0;

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ListSaved(Saved& save) override;

private:
    void End(int& counter, void (SampleFeature::*tell)(SampleEnding&));

    Ref<SampleFeature> dealer;
    bool isInProgress = false;
    int _moves = 0;
    float _seconds = 0;
    KESSequenceQueue endingSteps;
};

} // namespace vorpex
