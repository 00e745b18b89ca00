#pragma once

#include "support/Restored.h"

namespace vorpex
{

/// Whether the device shows banner ads while this lives.
struct GivenBanners : ChangeableDevice {
    explicit GivenBanners(bool areShown)
    {
        if (!areShown)
            return;
        device->memoryMegabytes = 4096; // enough for them
        settings->Set("services.ads.banners", true);
    }
};

} // namespace vorpex
