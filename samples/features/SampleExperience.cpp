// Experience, levels and titles.
#include "core/localization/LocKeys.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/DOVExperienceAnimationSequence.h"
#include "framework/progression/views/levelup/DOVLevelUpAnimationSequence.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{

// Turns a win into experience. The points are credited at once, and only their animations are
// queued in the ending's rewards, so the player's total doesn't depend on the animations being
// watched.
class SampleExperience : public SampleFeature
{
public:
    ManagerOrder Managers() const override { return {&SLOT_OF<DOVProgressionManager>, 1}; }
    void LaunchUrl(const std::string& validUrl) override
    {
        DOVProgressionManager::AttemptRestoreFromUrl(validUrl);
    }

    void OnWon(SampleEnding& ending) override
    {
        using enum DOVExperienceAnimation::ClipType;
        DOVProgressionManager& player = *DOVProgressionManager::instance;
        // Has to come before newLevelGained() and playerLevel are read below, since those must
        // reflect this win.
        const DOVGameWonExpResult result = player.AddExpForGameWon(SampleDeal::instance->IsPerfect());
        ending.rewards.push_back(SampleUIManager::Get().CreateExperienceAnimationSequence(
            {.xpEarned = result.GetTotalExpApplied(),
             .clipType = result.HasExtraBonus() ? BonusLong : Standard,
             .shouldHideProgressionUIAtEnd = !player.newLevelGained(),
             .result = result}));
        // Queued after the experience bar. The same condition keeps the progression display from
        // hiding at the end of the first sequence, so it is still there when the level-up begins.
        if (player.newLevelGained())
            ending.rewards.push_back(std::make_shared<DOVLevelUpAnimationSequence>(player.playerLevel));
    }

    void AddStatistics(DOVListViewEntryModels& entries) override
    {
        entries.push_back(SampleRows::Number(
            LocKey::DOV_TOTAL_XP, [] { return DOVProgressionManager::instance->GetTotalPlayerExp(); }));
    }
};
VORPEX_COMPONENT(SampleExperience);

} // namespace vorpex
