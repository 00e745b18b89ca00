// Packs rectangles into a bin, and textures into one texture, while the game runs.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/draw/Forward.h"

#include <memory>
#include <vector>

namespace vorpex
{

using KESRect = Rect;

struct KESTexturePackerResults {
    int width = 0; // of the bin; 0 when the packing failed
    int height = 0;
    std::vector<KESRect> packedRects; // in the order of the input; y counts from the bottom

    bool HasFailed() const { return width == 0; }
    KESRect& operator[](std::size_t index) { return packedRects.at(index); }
    const KESRect& operator[](std::size_t index) const { return packedRects.at(index); }
    /// From pixels to parts of the bin.
    void NormalizePackedRects();
};

/// How the bin grows, in pixels.
struct PackingLimits {
    int startWidth = 4;
    int startHeight = 4;
    int padding = 1;     // to the right of and above each rectangle, where there is room for it
    int maximumSize = 0; // 0: the device's largest texture
};

/// One bin, filled by the maximal-rectangles method, without rotation.
class KESTexturePacker
{
public:
    enum class FreeRectChoiceHeuristic {
        RectBestShortSideFit,
        RectBestLongSideFit,
        RectBestAreaFit,
        RectBottomLeftRule,
        RectContactPointRule,
    };

    KESTexturePacker(int width, int height) { Init(width, height); }
    void Init(int width, int height);
    /// The rectangle's place; all zero, and nothing has changed, when there is none.
    KESRect Insert(int width, int height, FreeRectChoiceHeuristic heuristic);

    /// Doubles the bin's shorter side until everything fits. Fails only when both sides are beyond the
    /// maximum, so the result's height may be.
    static KESTexturePackerResults PackRectangles(const std::vector<Vector2>& sizes,
                                                  const PackingLimits& limits = {}, bool normalize = false);
    static KESTexturePackerResults PackRectangles(const std::vector<float>& widths,
                                                  const std::vector<float>& heights);

    // These two draw, and stand in KESTexturePackerDrawing.cpp.

    /// Resizes and fills the target; the rectangles are normalized. When the textures don't fit, or nothing
    /// can be drawn, it fails with a message and leaves the target alone.
    static KESTexturePackerResults PackTextures(Texture& target,
                                                const std::vector<std::shared_ptr<Texture>>& textures,
                                                const PackingLimits& limits, Color background,
                                                const Material* material = nullptr);

    struct TexturePackerFunctionalityCheckResults {
        bool isFunctionalityAvailable = false;
        int numTries = 0;
        float secondsPassed = 0;
    };
    /// Tries whether the device draws into textures: at once, and then once a frame.
    static void WaitUntilTexturePackerFunctionalityIsAvailable(
        int numTries, Listener<TexturePackerFunctionalityCheckResults> onCheckCompleted);

private:
    using Score = std::pair<long long, long long>; // the smaller one wins
    Score ScoreOf(const KESRect& node, const KESRect& free, FreeRectChoiceHeuristic heuristic) const;
    long long ContactLength(const KESRect& node) const;
    void SplitFreeRectangles(const KESRect& node);
    void PruneFreeRectangles();

    int binWidth = 0;
    int binHeight = 0;
    std::vector<KESRect> usedRectangles;
    std::vector<KESRect> freeRectangles; // each as large as can be; they may overlap
};

} // namespace vorpex
