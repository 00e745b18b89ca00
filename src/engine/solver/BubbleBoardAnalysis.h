#pragma once

#include "engine/solver/BubbleBoardSolver.h"

#include <cstdint>
#include <limits>

namespace vorpex
{

/// What is known of a level's difficulty: its measures, and the games of two bots. Stored with the level. A
/// stored analysis may hold any number of solutions. Figures that compare the two bots use the pairs that are
/// there, and an average of nothing is 0.
struct BubbleBoardAnalysis : IVorpexSerializable {
    static constexpr int NUM_SOLUTIONS = 5;
    static constexpr int MIN_BUBBLES_CLEARED_FOR_BIG_MOMENT = 10;
    /// The average move count of a bot that never cleared the board.
    static constexpr int NEVER_SOLVED = std::numeric_limits<int>::max();

    struct BubblesClearedInfo {
        float clearedPerShotAvg = 0;
        int maxCleared = 0;
        int bigMoments = 0;
        int numPopped = 0; // by the last shot
        int numDropped = 0;

        BubblesClearedInfo() = default;
        explicit BubblesClearedInfo(const BubbleBoardSolverData& solution);
        void AddData(const BubblesClearedInfo& info);
        void AvgData(int count);
    };
    template <class Average> struct MinMaxAvg {
        int min = 0;
        int max = 0;
        Average average = 0;
    };

    int numConnectedBubbles = 0;
    int numEmptySpaces = 0;
    int height = 0; // the lowest bubble's row
    int numColors = 0;
    float avgColorGroupSize = 0;
    std::vector<BubbleBoardSolverData> solverDataOkay = std::vector<BubbleBoardSolverData>(NUM_SOLUTIONS);
    std::vector<BubbleBoardSolverData> solverDataGood = std::vector<BubbleBoardSolverData>(NUM_SOLUTIONS);
    int maxShotsForOkaySolution = 0;
    int maxShotsForGoodSolution = 0;

    // Of the games that cleared the board below their shot limit; NEVER_SOLVED without any.
    int GetAverageGoodMoveCount() const;
    int GetAverageOkayMoveCount() const;
    /// NEVER_SOLVED unless both bots solved the level.
    int GetAverageMoveCount() const;
    /// Gives the level as many shots as the good bot needs. If it never won, the level keeps its number.
    void SetShotCountOf(BubbleBoard& board) const;

    /// The share of the okay bot's shots that the good one saves.
    float GetSolutionLengthSkillScore() const;
    /// From -1 to 1; positive when the good bot drops more of what it clears. NaN when the okay bot dropped
    /// nothing.
    float GetPoppedVsDroppedSkillScore() const;
    // Of the good bot's games.
    MinMaxAvg<int> GetMinMaxAvgTotalScore() const;
    MinMaxAvg<float> GetMinMaxAvgStarsEarned() const;
    BubblesClearedInfo GetAveragedBubblesClearedInfo() const;
    /// For each shot of the first good game what it cleared, from 0 to 1 for the game's best shot.
    std::vector<float> GetBubblesClearedGraph() const;
    static std::int64_t CalcListSum(const std::vector<int>& list);

    /// All figures, one in each line.
    std::string ToString() const;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
};

} // namespace vorpex
