// The packer's operations that need a graphics device.
#include "core/atlas/KESTexturePacker.h"

#include "core/app/KESAppManager.h"
#include "core/containers/KESLogger.h"
#include "platform/draw/DeviceLimits.h"
#include "platform/draw/DrawList.h"
#include "platform/draw/RenderDevice.h"
#include "platform/scene/SceneObject.h"

#include <chrono>

namespace vorpex
{
namespace
{

using Textures = std::vector<std::shared_ptr<Texture>>;

// The places must be in pixels, one for each texture and in the same order; a missing one makes
// the access throw.
PixelImage DrawPacked(const Textures& textures, const KESTexturePackerResults& places, Color background,
                      const Material* material)
{
    DrawList list;
    for (std::size_t i = 0; i < textures.size(); ++i)
        list.DrawSprite(*Sprite::FromTexture(textures[i]), {}, places[i], Color::White(),
                        DrawList::Fill::Stretched, material);
    const std::shared_ptr<Texture> target = Texture::CreateTarget(places.width, places.height);
    // Clip space is 2 units across. In a target 256 pixels wide a pixel is 2 / 256 units, so after
    // the shift by -1, x 0 lands on -1, x 128 on 0 and x 256 on 1.
    const Vector2 clipUnitsPerPixel{2.0f / static_cast<float>(places.width),
                                    2.0f / static_cast<float>(places.height)};
    RenderDevice::Draw(list, {.worldToClip = Affine2D::FromPose({-1, -1}, 0, clipUnitsPerPixel),
                              .target = target.get(),
                              .clearMode = Camera::ClearMode::Color,
                              .background = background,
                              .needsFullDetail = true});
    return target->ReadPixels();
}

bool CanDrawIntoTextures()
{
    constexpr Color32 MAGENTA{255, 0, 255, 255};
    constexpr int SIDE = 4;
    // The sprite covers the whole target, which is first cleared to another color, so a magenta
    // pixel shows that both drawing and reading back worked.
    const auto sentinel = Texture::Create({SIDE, SIDE, std::vector<Color32>(SIDE * SIDE, MAGENTA)});
    return DrawPacked({sentinel}, {SIDE, SIDE, {{0, 0, SIDE, SIDE}}}, Color::Clear(), nullptr).At(0, 0) ==
           MAGENTA;
}

} // namespace

KESTexturePackerResults KESTexturePacker::PackTextures(Texture& target, const Textures& textures,
                                                       const PackingLimits& limits, Color background,
                                                       const Material* material)
{
    if (!RenderDevice::IsOpen()) {
        KESLogger::LogError("Textures can't be packed without a graphics device.");
        return {};
    }
    std::vector<Vector2> sizes;
    for (const std::shared_ptr<Texture>& texture : textures)
        sizes.push_back({static_cast<float>(texture->Width()), static_cast<float>(texture->Height())});
    KESTexturePackerResults results = PackRectangles(sizes, limits);
    // PackRectangles can let a side go beyond the maximum, and the limits may name a larger
    // maximum than the device has, so both sides are checked here.
    if (results.HasFailed() || std::max(results.width, results.height) > LargestTextureSide()) {
        KESLogger::LogErrorFormat("These {0} textures don't fit into one atlas.", textures.size());
        return {};
    }
    // Drawing needs the places in pixels, so normalizing has to wait. The target changes only
    // after the atlas has been read back, so it can itself be one of the textures.
    target.SetPixels(DrawPacked(textures, results, background, material));
    results.NormalizePackedRects();
    return results;
}

void KESTexturePacker::WaitUntilTexturePackerFunctionalityIsAvailable(
    int numTries, Listener<TexturePackerFunctionalityCheckResults> onCheckCompleted)
{
    if (!onCheckCompleted)
        return;
    using RealClock = std::chrono::steady_clock;
    // Returns true to be called again. With numTries 3 and no success, three calls try and a
    // fourth reports the failure; with 0 the first call reports it without a try.
    auto needsAnotherTry = [=, start = RealClock::now(),
                            check = TexturePackerFunctionalityCheckResults()]() mutable {
        if (check.numTries < numTries) {
            ++check.numTries;
            check.isFunctionalityAvailable = CanDrawIntoTextures();
            if (!check.isFunctionalityAvailable)
                return true;
        }
        check.secondsPassed = std::chrono::duration<float>(RealClock::now() - start).count();
        onCheckCompleted(check);
        return false;
    };
    // The first try runs here. The routine gets the lambda with its count and start time, so it
    // carries on from there.
    if (needsAnotherTry())
        KESAppManager::instance->Object().StartRoutine(needsAnotherTry);
}

} // namespace vorpex
