/*
 * Shows or hides a trophy through a proxy, a plain image or both, skipping whichever is not set.
 */
#include "framework/daily/views/trophies/TrophyDisplay.h"

#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/DOVTrophyMonthConfig.h"
#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

namespace vorpex
{

void TrophyDisplay::Show(int month, DOVDailyChallengeTrophyType type) const
{
    if (proxy) {
        proxy->Object().SetActive(true);
        // Activation can make the proxy load its own configured trophy, so this call comes second
        // and its month and type win.
        proxy->LoadTrophy(month, type, true);
    }
    if (image) {
        image->Object().SetActive(true);
        if (const auto& trophies = DOVDailyChallengeManager::instance->trophies)
            image->SetMaterial(trophies->GetMaterialForTrophyType(type));
    }
}

void TrophyDisplay::Hide() const
{
    if (proxy) {
        // Deactivating alone would keep the view and its template loaded.
        proxy->UnloadResources();
        proxy->Object().SetActive(false);
    }
    if (image)
        image->Object().SetActive(false);
}

} // namespace vorpex
