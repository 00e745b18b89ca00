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
    KESRect& operator[](std::size_t argIndex) { return packedRects.at(argIndex); }
    const KESRect& operator[](std::size_t argIndex) const { return packedRects.at(argIndex); }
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

    KESTexturePacker(int argWidth, int argHeight) { Init(argWidth, argHeight); }
    void Init(int argWidth, int argHeight);
    /// The rectangle's place; all zero, and nothing has changed, when there is none.
    KESRect Insert(int argWidth, int argHeight, FreeRectChoiceHeuristic argHeuristic);

    /// Doubles the bin's shorter side until everything fits. Fails only when both sides are beyond the
    /// maximum, so the result's height may be.
    static KESTexturePackerResults PackRectangles(const std::vector<Vector2>& argSizes,
                                                  const PackingLimits& argLimits = {},
                                                  bool argNormalize = false);
    static KESTexturePackerResults PackRectangles(const std::vector<float>& argWidths,
                                                  const std::vector<float>& argHeights);

    // These two draw, and stand in KESTexturePackerDrawing.cpp.

    /// Resizes and fills the target; the rectangles are normalized. When the textures don't fit, or nothing
    /// can be drawn, it fails with a message and leaves the target alone.
    static KESTexturePackerResults PackTextures(Texture& argTarget,
                                                const std::vector<std::shared_ptr<Texture>>& argTextures,
                                                const PackingLimits& argLimits, Color argBackground,
                                                const Material* argMaterial = nullptr);

    struct TexturePackerFunctionalityCheckResults {
        bool isFunctionalityAvailable = false;
        int numTries = 0;
        float secondsPassed = 0;
    };
    /// Tries whether the device draws into textures: at once, and then once a frame.
    static void WaitUntilTexturePackerFunctionalityIsAvailable(
        int argNumTries, Listener<TexturePackerFunctionalityCheckResults> argOnCheckCompleted);

private:
    using Score = std::pair<long long, long long>; // the smaller one wins
    Score ScoreOf(const KESRect& argNode, const KESRect& argFree, FreeRectChoiceHeuristic argHeuristic) const;
    long long ContactLength(const KESRect& argNode) const;
    void SplitFreeRectangles(const KESRect& argNode);
    void PruneFreeRectangles();

    int binWidth = 0;
    int binHeight = 0;
    std::vector<KESRect> usedRectangles;
    std::vector<KESRect> freeRectangles; // each as large as can be; they may overlap
};

} // namespace vorpex
