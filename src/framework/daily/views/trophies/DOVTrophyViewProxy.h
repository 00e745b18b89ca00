#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class DOVTrophyMonthView;

/// Stands where a trophy is to appear, and makes the month's template below itself.
class DOVTrophyViewProxy : public Component
{
public:
    /// Who loads it: a caller, or the proxy itself whenever it becomes active.
    enum class PlayModeLoadMode { Script, LoadConfigOnEnable, LoadConfigWithCurrentMonthOnEnable };

    /// Keeps its view while the month stays the same. Stays empty without a manager that has trophies.
    void LoadTrophy(int month, DOVDailyChallengeTrophyType color, bool withWreath);
    /// Tints the trophy that is loaded now; the next one is untinted.
    void SetTintColor(Color color);
    void UnloadResources();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;

private:
    PlayModeLoadMode loadModeType = PlayModeLoadMode::Script;
    int loadMonth = 1;
    DOVDailyChallengeTrophyType loadTrophyColor = DOVDailyChallengeTrophyType::Bronze;
    bool loadWreathVisible = false;

    Ref<DOVTrophyMonthView> currentView;
    TemplateHandle currentTemplateAsset;
    int lastLoadMonth = 0;
};
VORPEX_ENUM_NAMES(DOVTrophyViewProxy::PlayModeLoadMode, Script, LoadConfigOnEnable,
                  LoadConfigWithCurrentMonthOnEnable);

} // namespace vorpex
