/*
 * Creates a month's trophy view below the proxy's own object and sets its colour and wreath. A
 * view is reused until another month is asked for or the resources are unloaded. LoadTrophy serves
 * both outside callers and OnEnabled, which takes its values from the configured fields.
 */
#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"

#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/BundledArt.h"
#include "framework/daily/views/trophies/DOVTrophyMonthView.h"
#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTrophyViewProxy);

void DOVTrophyViewProxy::LoadTrophy(int month, DOVDailyChallengeTrophyType color, bool withWreath)
{
    // lastLoadMonth starts at 0, so a first load for month 5 also comes through here, with no view
    // to destroy yet.
    if (month != lastLoadMonth)
        UnloadResources();
    const Ref<DOVDailyChallengeManager> daily = DOVDailyChallengeManager::instance;
    if (!daily || !daily->trophies)
        return;
    if (!currentView) {
        currentTemplateAsset = daily->trophies->LoadTemplateForMonth(month);
        if (const std::shared_ptr<Template> source = AssetOf(currentTemplateAsset))
            currentView = source->Instantiate<DOVTrophyMonthView>(&Object());
        // Set even if no view could be made; the next call tries again because currentView is
        // still empty.
        lastLoadMonth = month;
    }
    if (currentView)
        currentView->Initialize(*daily->trophies, color, withWreath);
}

void DOVTrophyViewProxy::SetTintColor(Color color)
{
    if (currentView)
        currentView->SetTintColor(color);
}

void DOVTrophyViewProxy::UnloadResources()
{
    if (currentView)
        currentView->Object().Destroy();
    currentTemplateAsset = nullptr;
}

void DOVTrophyViewProxy::OnEnabled()
{
    // Overwrites the configured month, so LoadTrophy below gets today's.
    if (loadModeType == PlayModeLoadMode::LoadConfigWithCurrentMonthOnEnable)
        loadMonth = KESDateTime::Now().Month();
    if (loadModeType != PlayModeLoadMode::Script)
        LoadTrophy(loadMonth, loadTrophyColor, loadWreathVisible);
}

void DOVTrophyViewProxy::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, loadModeType, loadMonth, loadTrophyColor, loadWreathVisible);
}

} // namespace vorpex
