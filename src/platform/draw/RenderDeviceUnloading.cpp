// Pictures that nothing shows any more leave graphics memory.
#include "platform/draw/RenderDeviceData.h"

#include <utility>

namespace vorpex
{

constexpr double secondsUntilUnloading = 120; // what shows between two levels mostly stays

void RenderDevice::Data::AdvanceClock(float seconds)
{
    clock += std::max(seconds - std::exchange(viewSeconds, seconds), 0.0f);
}

void RenderDevice::Data::NoteUse(const Texture& texture)
{
    if (!texture.packed)
        return;
    Unloadable& entry = unloadables[&texture];
    if (!entry.texture)
        entry.texture = texture;
    entry.lastDrawn = clock;
}

void RenderDevice::Data::UnloadIdlePictures()
{
    std::erase_if(unloadables, [this](const auto& pair) {
        const Texture* texture = pair.second.texture.Get();
        if (!texture || !texture->packed)
            return true;
        if (clock - pair.second.lastDrawn < secondsUntilUnloading)
            return false;
        const_cast<Texture*>(texture)->Release(); // it looks the same when it is next drawn
        return true;
    });
}

} // namespace vorpex
