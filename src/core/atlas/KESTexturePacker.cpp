/*
 * Packs rectangles into a bin by keeping a list of free rectangles that cover the unused space and
 * may overlap. An insertion scores the free rectangles that are large enough, takes the minimum
 * corner of the best one, cuts the placed rectangle out of the list and drops what lies inside
 * another entry. Around that runs a search for the bin's size: the whole input goes into a fresh
 * bin, and after a misfit a side is doubled and everything is packed again.
 */
#include "core/atlas/KESTexturePacker.h"

#include "platform/base/Numbers.h"
#include "platform/draw/DeviceLimits.h"

#include <optional>

namespace vorpex
{
namespace
{

using Heuristic = KESTexturePacker::FreeRectChoiceHeuristic;

constexpr int LARGEST_BIN_SIDE = 1 << 22; // floats still count whole pixels at twice this

// From 0 to 5 and from 3 to 9 share 5 - 3 = 2. Intervals that lie apart give a negative
// difference, which counts as 0.
float CommonIntervalLength(float aStart, float aEnd, float bStart, float bEnd)
{
    return std::max(std::min(aEnd, bEnd) - std::max(aStart, bStart), 0.0f);
}

bool IsContainedIn(const KESRect& inner, const KESRect& outer)
{
    return inner.x >= outer.x && inner.y >= outer.y && inner.Max().x <= outer.Max().x &&
           inner.Max().y <= outer.Max().y;
}

/// With as much of its padding as there is room for, which is not part of the answer.
std::optional<KESRect> InsertPadded(KESTexturePacker& bin, Vector2 size, int padding)
{
    const int width = ToInt(size.x);
    const int height = ToInt(size.y);
    if (std::min(width, height) < 0 || std::max(width, height) > LARGEST_BIN_SIDE)
        return std::nullopt;
    // Padding is given up step by step, so a 4 by 4 rectangle with padding 1 still fits a 4 by 4
    // bin on the fourth try.
    for (const auto& [paddingX, paddingY] :
         {std::pair{padding, padding}, {padding, 0}, {0, padding}, {0, 0}}) {
        const KESRect place = bin.Insert(width + paddingX, height + paddingY, Heuristic::RectBestAreaFit);
        if (place.height != 0)
            return KESRect{place.x, place.y, static_cast<float>(width), static_cast<float>(height)};
    }
    return std::nullopt;
}

KESTexturePackerResults PackInto(int width, int height, const std::vector<Vector2>& sizes, int padding)
{
    KESTexturePacker bin(width, height);
    KESTexturePackerResults results{width, height, {}};
    for (const Vector2 size : sizes) {
        // One misfit ends the attempt. The empty result has zero width, which is what HasFailed
        // looks for.
        const std::optional<KESRect> place = InsertPadded(bin, size, padding);
        if (!place)
            return {};
        results.packedRects.push_back(*place);
    }
    return results;
}

} // namespace

// In a bin 256 wide, x 64 and width 32 become 0.25 and 0.125. Call it once only, since a second
// call would divide again.
void KESTexturePackerResults::NormalizePackedRects()
{
    const Vector2 bin{static_cast<float>(width), static_cast<float>(height)};
    for (KESRect& rect : packedRects)
        rect = {rect.x / bin.x, rect.y / bin.y, rect.width / bin.x, rect.height / bin.y};
}

// One bin.

void KESTexturePacker::Init(int width, int height)
{
    binWidth = width;
    binHeight = height;
    usedRectangles.clear();
    freeRectangles = {{0, 0, static_cast<float>(width), static_cast<float>(height)}};
}

KESRect KESTexturePacker::Insert(int width, int height, Heuristic heuristic)
{
    // Relies on these two staying the first and last enumerators.
    if (heuristic < Heuristic::RectBestShortSideFit || heuristic > Heuristic::RectContactPointRule)
        return {};
    KESRect best;
    std::optional<Score> bestScore;
    for (const KESRect& free : freeRectangles) {
        const KESRect node{free.x, free.y, static_cast<float>(width), static_cast<float>(height)};
        if (node.width > free.width || node.height > free.height)
            continue;
        // Strictly smaller, so among equal scores the earlier free rectangle wins.
        if (const Score score = ScoreOf(node, free, heuristic); !bestScore || score < *bestScore) {
            best = node;
            bestScore = score;
        }
    }
    // Still zero when no free rectangle was large enough. Leaving before the split keeps the bin
    // as it was.
    if (best.height == 0)
        return {};
    SplitFreeRectangles(best);
    PruneFreeRectangles();
    usedRectangles.push_back(best);
    return best;
}

KESTexturePacker::Score KESTexturePacker::ScoreOf(const KESRect& node, const KESRect& free,
                                                  Heuristic heuristic) const
{
    // The 1LL widens the product: a square with sides of 2^22 has 2^44 pixels, too many for a
    // 32-bit int.
    const auto areaOf = [](const KESRect& rect) { return 1LL * ToInt(rect.width) * ToInt(rect.height); };
    // The braces pick the overload that returns copies; the one with two arguments would return
    // references to temporaries.
    const auto [shortLeftover, longLeftover] =
        std::minmax({ToInt(free.width - node.width), ToInt(free.height - node.height)});
    switch (heuristic) {
    case Heuristic::RectBestShortSideFit:
        return {shortLeftover, longLeftover};
    case Heuristic::RectBestLongSideFit:
        return {longLeftover, shortLeftover};
    case Heuristic::RectBestAreaFit:
        return {areaOf(free) - areaOf(node), shortLeftover};
    case Heuristic::RectBottomLeftRule:
        return {ToInt(node.Max().y), ToInt(node.x)};
    case Heuristic::RectContactPointRule:
        // Negated, because the smaller score wins and more contact is better.
        return {-ContactLength(node), 0};
    }
    return {};
}

long long KESTexturePacker::ContactLength(const KESRect& node) const
{
    const Vector2 end = node.Max();
    float length = 0;
    if (node.x == 0 || ToInt(end.x) == binWidth)
        length += node.height;
    if (node.y == 0 || ToInt(end.y) == binHeight)
        length += node.width;
    for (const KESRect& used : usedRectangles) {
        if (used.x == end.x || used.Max().x == node.x)
            length += CommonIntervalLength(used.y, used.Max().y, node.y, end.y);
        if (used.y == end.y || used.Max().y == node.y)
            length += CommonIntervalLength(used.x, used.Max().x, node.x, end.x);
    }
    return ToInt(length);
}

// Each free rectangle that is hit leaves up to four strips, below, above, left and right of the
// node, at its full width or height. A 4 by 4 node in the corner of a 10 by 8 one leaves 10 by 4
// above and 6 by 8 to the right, which overlap; the other two are empty and dropped.
void KESTexturePacker::SplitFreeRectangles(const KESRect& node)
{
    const auto isHit = [&node](const KESRect& free) { return free.Overlaps(node); };
    // Gathered apart, because adding to freeRectangles inside the loop could invalidate its
    // iterators.
    std::vector<KESRect> pieces;
    for (const KESRect& free : freeRectangles) {
        if (!isHit(free))
            continue;
        for (const KESRect& piece : {Rect::FromMinMax(free.Min(), {free.Max().x, node.y}),
                                     Rect::FromMinMax({free.x, node.Max().y}, free.Max()),
                                     Rect::FromMinMax(free.Min(), {node.x, free.Max().y}),
                                     Rect::FromMinMax({node.Max().x, free.y}, free.Max())})
            if (piece.width > 0 && piece.height > 0)
                pieces.push_back(piece);
    }
    std::erase_if(freeRectangles, isHit);
    freeRectangles.insert(freeRectangles.end(), pieces.begin(), pieces.end());
}

void KESTexturePacker::PruneFreeRectangles()
{
    // Equal rectangles contain each other. As they are erased one at a time, the first goes and
    // the last one stays.
    for (auto free = freeRectangles.begin(); free != freeRectangles.end();) {
        const bool isRedundant = std::ranges::any_of(freeRectangles, [&inner = *free](const KESRect& outer) {
            return &outer != &inner && IsContainedIn(inner, outer);
        });
        free = isRedundant ? freeRectangles.erase(free) : free + 1;
    }
}

// A growing bin.

KESTexturePackerResults KESTexturePacker::PackRectangles(const std::vector<Vector2>& sizes,
                                                         const PackingLimits& limits, bool normalize)
{
    const int maximum =
        std::min(limits.maximumSize != 0 ? limits.maximumSize : LargestTextureSide(), LARGEST_BIN_SIDE);
    // A side of 0 would stay 0 when doubled, and the loop would not end.
    int width = std::max(limits.startWidth, 1);
    int height = std::max(limits.startHeight, 1);
    // From 4 by 4 with a maximum of 8, the tries are 4 by 4, 8 by 4, 8 by 8 and 8 by 16; then both
    // sides are 16 and it gives up.
    while (std::min(width, height) <= maximum) {
        if (std::max(width, height) > maximum)
            std::swap(width, height);
        KESTexturePackerResults results = PackInto(width, height, sizes, limits.padding);
        if (!results.HasFailed()) {
            if (normalize)
                results.NormalizePackedRects();
            return results;
        }
        (height >= width ? width : height) *= 2;
    }
    return {};
}

KESTexturePackerResults KESTexturePacker::PackRectangles(const std::vector<float>& widths,
                                                         const std::vector<float>& heights)
{
    std::vector<Vector2> sizes;
    // A missing height makes at() throw; surplus heights are ignored.
    for (std::size_t i = 0; i < widths.size(); ++i)
        sizes.push_back({widths[i], heights.at(i)});
    return PackRectangles(sizes);
}

} // namespace vorpex
