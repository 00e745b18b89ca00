// How much of the packed pictures is in graphics memory, and for how long.
#include "platform/device/Screen.h"
#include "platform/draw/RenderDeviceData.h"

#include <algorithm>
#include <utility>

namespace vorpex
{
namespace
{

constexpr double SECONDS_UNTIL_UNLOADING = 120;  // what shows between two levels mostly stays
constexpr int MOST_PIXELS_TO_UNLOAD = 3'000'000; // a larger page would take too many frames to come back
constexpr int BACKGROUND_PIXELS = 2'000'000;

/// Pictures are made for a screen 1080 wide. A window on a desk has half of that and shows their smaller
/// copies, so it can do without three quarters of their memory.
int FinestCopyForScreen()
{
    constexpr int WIDEST_SMALL_SCREEN = 600;
    return std::min(Screen::Width(), Screen::Height()) <= WIDEST_SMALL_SCREEN ? 1 : 0;
}

bool MayBeUnloaded(const Texture& texture)
{
    return texture.Width() * texture.Height() <= MOST_PIXELS_TO_UNLOAD;
}

} // namespace

void RenderDevice::Data::AdvanceClock(float seconds)
{
    clock += std::max(seconds - std::exchange(viewSeconds, seconds), 0.0f);
}

unsigned RenderDevice::Data::Use(const Texture& texture, const View& view)
{
    if (texture.packed && MayBeUnloaded(texture)) {
        Unloadable& entry = unloadables[&texture];
        if (!entry.texture) {
            ReuseMemoryFor(texture);
            entry.texture = texture;
        }
        entry.lastDrawn = clock;
    }
    return texture.Handle(view.needsFullDetail ? 0 : FinestCopyForScreen(), pixelAllowance);
}

/// A background takes the place of one that has stopped showing, which would else stay for minutes.
void RenderDevice::Data::ReuseMemoryFor(const Texture& texture)
{
    if (texture.IsOnDevice() || texture.width * texture.height < BACKGROUND_PIXELS)
        return;
    const auto former = std::ranges::find_if(unloadables, [&](const auto& pair) {
        const Texture* other = pair.second.texture.Get();
        return other && other->packed && other->IsOnDevice() && other->width == texture.width &&
               other->height == texture.height && clock - pair.second.lastDrawn > 1;
    });
    if (former == unloadables.end())
        return;
    texture.TakeMemoryOf(*former->first);
    unloadables.erase(former);
}

void RenderDevice::Data::UnloadIdlePictures()
{
    std::erase_if(unloadables, [this](const auto& pair) {
        const Texture* texture = pair.second.texture.Get();
        if (!texture || !texture->packed)
            return true;
        if (clock - pair.second.lastDrawn < SECONDS_UNTIL_UNLOADING)
            return false;
        texture->Release(); // it looks the same when it is next drawn
        return true;
    });
}

} // namespace vorpex
