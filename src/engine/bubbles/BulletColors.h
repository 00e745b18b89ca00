// Which colour the next shot has: scripted first, then drawn so that no colour comes three times in a row.
#pragma once

#include "engine/Forward.h"
#include "engine/records/IVorpexSerializable.h"

#include <string_view>
#include <utility>
#include <vector>

namespace vorpex
{

enum class BulletRandomization { Weighted = 0, Bagged = 1, Random = 2 };

/// The state of a board's colour generator. `colorsOnBoard` is always the list of the colours still there,
/// each once.
class BulletColors
{
public:
    static constexpr int NUM_COLORS = 8;
    static constexpr int REPEATED_BULLET_COLOR_MAX = 2;
    static constexpr int BULLET_WEIGHT_DECREASE = -30;
    static constexpr int BULLET_WEIGHT_INCREASE = 5;
    static constexpr int BULLET_COLOR_MAX_WEIGHT = 100;
    static constexpr int BAGGED_BULLET_COLOR_MAX_COUNT = 2; // of each colour in a fresh bag

    BulletRandomization bulletRandomizationMode = BulletRandomization::Bagged;
    /// Set when a bubble is recoloured; waits until the board has that colour. -1 for none.
    int nextBulletColorOverride = -1;
    /// Index of the next scripted shot. Shots of an override colour don't count.
    int currentBulletIndex = 0;
    int repeatedBulletColorIndex = 0;
    int repeatedBulletColorCount = 0;

    BulletColors() { ResetColorWeights(); }

    /// The next shot's colour; -1 when the board has none.
    int GetNext(const std::vector<int>& colorsOnBoard, const std::vector<BulletBubblePtr>& startingBullets);

    const std::vector<std::pair<int, int>>& GetColorWeights() const { return bulletColorWeights; }
    void SetColorWeight(int color, int weight);
    void ResetColorWeights();
    const std::vector<int>& GetBulletColorBag() const { return bulletColorBag; }
    void ResetBulletBag(const std::vector<int>& colorsOnBoard);
    void AddToBulletBag(int color) { bulletColorBag.push_back(color); }

private:
    int ChooseNext(const std::vector<int>& colorsOnBoard,
                   const std::vector<BulletBubblePtr>& startingBullets);
    int Draw(const std::vector<int>& colorsOnBoard);
    std::vector<int> WithoutRepeatedColor(std::vector<int> colors) const;
    int GetWeightedBulletColor(const std::vector<int>& candidates);
    int GetBaggedBulletColor(const std::vector<int>& colorsOnBoard);
    int GetColorWeight(int color) const;
    void UpdateColorWeights(int chosenColor);
    void UpdateRepeatedBulletColorValues(int colorPicked);
    void UpdateBaggedBulletColors(int colorPicked, const std::vector<int>& colorsOnBoard);
    void RemoveUnusedColorsFromBulletBag(const std::vector<int>& colorsOnBoard);

    std::vector<std::pair<int, int>> bulletColorWeights; // colour, weight
    std::vector<int> bulletColorBag;
};

} // namespace vorpex
