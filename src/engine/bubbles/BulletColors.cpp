/*
 * Picks the colour of each new shot and keeps the statistics that later picks depend on. GetNext
 * tries a pending override, then a sole remaining colour, then the script, then a random draw, and
 * feeds the result into the weights, the repeat count and the bag. All three are updated in every
 * randomization mode, so a mode switch finds them current. The draws rely on at least two distinct
 * board colours, because ChooseNext deals with a single one before it calls Draw.
 */
#include "engine/bubbles/BulletColors.h"

#include "engine/EngineHost.h"
#include "engine/RandomPicks.h"
#include "engine/bubbles/BulletBubble.h"
#include "platform/base/Ranges.h"

#include <algorithm>

namespace vorpex
{

/// -1 for shots without a colour, which no level scripts.
static int ColorOf(const BulletBubblePtr& bullet)
{
    const bool isBasic = bullet->GetBulletType() == BulletBubbleType::Basic;
    return isBasic ? static_cast<const BulletBubbleBasic&>(*bullet).colorIndex : -1;
}

int BulletColors::GetNext(const std::vector<int>& colorsOnBoard,
                          const std::vector<BulletBubblePtr>& startingBullets)
{
    // Returns before any state changes, so -1 is not counted as a pick.
    if (colorsOnBoard.empty())
        return -1;
    const int color = ChooseNext(colorsOnBoard, startingBullets);
    UpdateColorWeights(color);
    UpdateRepeatedBulletColorValues(color);
    UpdateBaggedBulletColors(color, colorsOnBoard);
    return color;
}

int BulletColors::ChooseNext(const std::vector<int>& colorsOnBoard,
                             const std::vector<BulletBubblePtr>& startingBullets)
{
    const bool isForced = nextBulletColorOverride >= 0 && Contains(colorsOnBoard, nextBulletColorOverride);
    // An override stays pending while its colour is absent, and also while it is the only colour
    // left, because the size test then fails.
    if (isForced && colorsOnBoard.size() > 1)
        return std::exchange(nextBulletColorOverride, -1); // not counted: the script goes on after it
    // A sole colour is returned even past the repeat limit, since excluding it would leave nothing
    // to draw. It still uses up a place in the script.
    if (colorsOnBoard.size() == 1) {
        ++currentBulletIndex;
        return colorsOnBoard.front();
    }
    // Scripted colours that have left the board are passed over, up to the last one.
    const int numScripted = static_cast<int>(startingBullets.size());
    // With scripted colours 3, 5, 2 and a board of 2 and 4, the index moves from 0 to 2, colour 2
    // is returned and the index ends at 3. If the last scripted colour is gone too, the increment
    // further down ends the script and the shot is drawn.
    if (currentBulletIndex < numScripted) {
        while (currentBulletIndex < numScripted - 1 &&
               !Contains(colorsOnBoard, ColorOf(startingBullets[currentBulletIndex])))
            ++currentBulletIndex;
        const int scripted = ColorOf(startingBullets[currentBulletIndex]);
        if (Contains(colorsOnBoard, scripted)) {
            ++currentBulletIndex;
            return scripted;
        }
    }
    ++currentBulletIndex;
    return Draw(colorsOnBoard);
}

int BulletColors::Draw(const std::vector<int>& colorsOnBoard)
{
    if (bulletRandomizationMode == BulletRandomization::Bagged)
        return GetBaggedBulletColor(colorsOnBoard);
    const std::vector<int> candidates = WithoutRepeatedColor(colorsOnBoard);
    return bulletRandomizationMode == BulletRandomization::Weighted ? GetWeightedBulletColor(candidates)
                                                                    : SelectRandom(candidates);
}

// Works on a copy, so filtering the bag takes nothing out of it. Scripted and override shots also
// count towards the limit of two.
std::vector<int> BulletColors::WithoutRepeatedColor(std::vector<int> colors) const
{
    if (repeatedBulletColorCount >= REPEATED_BULLET_COLOR_MAX)
        std::erase(colors, repeatedBulletColorIndex);
    return colors;
}

int BulletColors::GetWeightedBulletColor(const std::vector<int>& candidates)
{
    int total = 0;
    for (const int color : candidates)
        total += GetColorWeight(color);
    // With weights 100 and 70, a draw of 130 exceeds the first weight, becomes 30 and lands on the
    // second colour.
    int draw = EngineHost::Current().random.Range(0, total);
    for (const int color : candidates) {
        // The first colour covers one value more than its weight.
        if (GetColorWeight(color) >= draw)
            return color;
        draw -= GetColorWeight(color);
    }
    return candidates.back();
}

int BulletColors::GetBaggedBulletColor(const std::vector<int>& colorsOnBoard)
{
    if (bulletColorBag.empty())
        ResetBulletBag(colorsOnBoard);
    else
        RemoveUnusedColorsFromBulletBag(colorsOnBoard);
    const std::vector<int> candidates = WithoutRepeatedColor(bulletColorBag);
    // The bag can run down to the repeated colour alone when new colours have come onto the board.
    return SelectRandom(candidates.empty() ? WithoutRepeatedColor(colorsOnBoard) : candidates);
}

int BulletColors::GetColorWeight(int color) const
{
    const auto found = std::ranges::find(bulletColorWeights, color, &std::pair<int, int>::first);
    return found == bulletColorWeights.end() ? 0 : found->second;
}

void BulletColors::SetColorWeight(int color, int weight)
{
    weight = std::clamp(weight, 0, BULLET_COLOR_MAX_WEIGHT);
    const auto found = std::ranges::find(bulletColorWeights, color, &std::pair<int, int>::first);
    if (found == bulletColorWeights.end())
        bulletColorWeights.emplace_back(color, weight);
    else
        found->second = weight;
}

void BulletColors::ResetColorWeights()
{
    bulletColorWeights.clear();
    for (int color = 0; color < NUM_COLORS; ++color)
        bulletColorWeights.emplace_back(color, BULLET_COLOR_MAX_WEIGHT);
}

void BulletColors::ResetBulletBag(const std::vector<int>& colorsOnBoard)
{
    bulletColorBag.clear();
    for (const int color : colorsOnBoard)
        bulletColorBag.insert(bulletColorBag.end(), BAGGED_BULLET_COLOR_MAX_COUNT, color);
}

void BulletColors::UpdateColorWeights(int chosenColor)
{
    // A colour at 100 drops to 70 when chosen and needs six shots of other colours to climb back.
    // SetColorWeight clamps the sums to the range from 0 to the maximum.
    for (int color = 0; color < NUM_COLORS; ++color)
        SetColorWeight(color, GetColorWeight(color) +
                                  (color == chosenColor ? BULLET_WEIGHT_DECREASE : BULLET_WEIGHT_INCREASE));
}

void BulletColors::UpdateRepeatedBulletColorValues(int colorPicked)
{
    if (colorPicked != repeatedBulletColorIndex)
        repeatedBulletColorCount = 0;
    repeatedBulletColorIndex = colorPicked;
    ++repeatedBulletColorCount;
}

void BulletColors::UpdateBaggedBulletColors(int colorPicked, const std::vector<int>& colorsOnBoard)
{
    // An empty bag is filled before the removal so that this pick counts against it: with colours
    // 1 and 4 on the board and 4 picked, 1, 1, 4, 4 becomes 1, 1, 4.
    if (bulletColorBag.empty())
        ResetBulletBag(colorsOnBoard);
    if (const auto picked = std::ranges::find(bulletColorBag, colorPicked); picked != bulletColorBag.end())
        bulletColorBag.erase(picked);
    RemoveUnusedColorsFromBulletBag(colorsOnBoard);
}

void BulletColors::RemoveUnusedColorsFromBulletBag(const std::vector<int>& colorsOnBoard)
{
    std::erase_if(bulletColorBag, [&](int color) { return !Contains(colorsOnBoard, color); });
    // Refills at once when the last usable colour has gone, so the next draw starts from two of
    // each colour.
    if (bulletColorBag.empty())
        ResetBulletBag(colorsOnBoard);
}

} // namespace vorpex
