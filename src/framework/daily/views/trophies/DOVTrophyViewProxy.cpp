#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"

#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/BundledArt.h"
#include "framework/daily/views/trophies/DOVTrophyMonthView.h"
#include "platform/scene/Template.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVTrophyViewProxy);

void DOVTrophyViewProxy::LoadTrophy(int argMonth, DOVDailyChallengeTrophyType argColor, bool argWithWreath)
{
    if (argMonth != lastLoadMonth)
        UnloadResources();
    const Ref<DOVDailyChallengeManager> daily = DOVDailyChallengeManager::instance;
    if (!daily || !daily->trophies)
        return;
    if (!currentView) {
        currentTemplateAsset = daily->trophies->LoadTemplateForMonth(argMonth);
        if (const std::shared_ptr<Template> source = AssetOf(currentTemplateAsset))
            currentView = source->Instantiate<DOVTrophyMonthView>(&Object());
        lastLoadMonth = argMonth;
    }
    if (currentView)
        currentView->Initialize(*daily->trophies, argColor, argWithWreath);
}

void DOVTrophyViewProxy::SetTintColor(Color argColor)
{
    if (currentView)
        currentView->SetTintColor(argColor);
}

void DOVTrophyViewProxy::UnloadResources()
{
    if (currentView)
        currentView->Object().Destroy();
    currentTemplateAsset = nullptr;
}

void DOVTrophyViewProxy::OnEnabled()
{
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
