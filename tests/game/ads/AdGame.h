// The whole game with chosen ad settings.
#pragma once

#include "game/ads/BubbleAdManager.h"
#include "game/ui/BubbleUIManager.h"
#include "support/GameStage.h"
#include "support/Restored.h"

namespace vorpex
{

/// Members of `services.ads`, on a device with a network and enough memory for banners.
struct AdSettings : ChangeableDevice {
    explicit AdSettings(const JsonObject& values)
    {
        device->memoryMegabytes = 4096;
        settings->Set("services.assumeNetwork", true);
        for (const auto& [key, value] : values)
            Set(key, value);
    }
    static void Set(const std::string& key, Json value)
    {
        Settings::Shared().Set("services.ads." + key, value);
    }
};

template <class BaseStage = Stage> struct AdGame : AdSettings, GameStage<BaseStage> {
    template <class... Args>
    AdGame(const JsonObject& adSettings, int levelIndex, Args&&... args)
        : AdSettings(adSettings), GameStage<BaseStage>(levelIndex, std::forward<Args>(args)...)
    {
    }

    static BubbleAdManager& ads() { return *BubbleAdManager::gameInstance(); }
    static BubbleUIManager& ui() { return *BubbleUIManager::gameInstance(); }

    /// Null unless it shows.
    SceneObject* Root(std::string_view name) const
    {
        for (SceneObject* root : this->world.Roots())
            if (root->Name() == name && root->IsSwitchedOn())
                return root;
        return nullptr;
    }
};

} // namespace vorpex
