// The banner and a celebration after a win. Deals of other features have endings of their own.
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/Saved.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/victory/DOVWinningAnimationSelector.h"
#include "framework/victory/DOVWinningSequenceBase.h"
#include "framework/victory/views/DOVVictoryAnimationSequence.h"
#include "samples/features/SampleStatistics.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleUIManager.h"

#include <optional>

namespace vorpex
{

class SampleVictory : public SampleFeature
{
public:
    // Chosen with the deal, so that it is at hand when OnWon asks for the cached sequence.
    void OnDealt() override { selector->CacheWinningAnimation(); }

    void OnWon(SampleEnding& ending) override
    {
        if (SampleDeal::instance->IsDealtByAFeature())
            return;
        // The sound starts at once, while the banner and the animation are queued and play in the
        // order in which they are pushed.
        DOVAudioManager::Sounds().victorySound.Play();
        ending.celebration.push_back(SampleUIManager::Get().CreateVictoryAnimationSequence(Banner()));
        // The banner is queued by now, so reducing animations leaves out just the winning
        // animation. The banner itself is told through useReducedAnimMode.
        if (reducesAnimations)
            return;
        // The sequence has to be fetched before the cache is cleared, and the action queued here
        // keeps it from then on.
        ending.celebration.push_back(selector->CachedSequence());
        selector->ClearCachedAnimation();
    }

    void AddSettings(DOVListViewEntryModels& entries) override
    {
        // The row reads and writes the field directly, and OnWon looks at it at the next win, so
        // switching it needs nothing else.
        entries.push_back(SampleRows::Toggle(LocKey::DOV_SETTINGS_REDUCE_ANIMATIONS,
                                             [this] { return reducesAnimations; },
                                             {*this, [this](bool isOn) { reducesAnimations = isOn; }}));
    }

    void ListSaved(Saved& save) override
    {
        save(REDUCES_ANIMATIONS_KEY, reducesAnimations);
        // The selector saves state of its own, so it must have been created before anything is
        // saved or loaded.
        save(*selector);
    }

    void Describe(FieldVisitor& fields) override
    {
        SampleFeature::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, winningAnimations);
    }

protected:
    // Waits until now because the list of animations is a described field, not yet filled in when
    // the feature is constructed. The other methods dereference the selector unchecked, so none of
    // them may run before this.
    void OnCreated() override { selector.emplace(winningAnimations->WinningAnimationBaseSos(), true); }

private:
    static constexpr const char* REDUCES_ANIMATIONS_KEY = "ReduceAnimations";

    ShownVictory Banner() const
    {
        using enum LocKey;
        const SampleStatistics& statistics = SampleStatistics::Get();
        // With a new best time alone this is the text for time. Without a new best it is the score
        // text, which the subheader then passes over.
        const LocKey record = statistics.NewBestText(DOV_NEW_BEST_ANIM_SCORE, DOV_NEW_BEST_ANIM_TIME,
                                                     DOV_NEW_BEST_ANIM_SCORE_AND_TIME);
        const bool isRecord = statistics.IsNewBest();
        return {.headerText = LocStringExtentions::Get(isRecord ? DOV_NEW_BEST_ANIM_HEADER : DOV_YOU_WON),
                .subheaderText = LocStringExtentions::Get(isRecord ? record : DOV_CONGRATULATIONS),
                .gotNewRecord = isRecord,
                .useReducedAnimMode = reducesAnimations};
    }

    std::shared_ptr<DOVWinningAnimationsListSO> winningAnimations;
    std::optional<DOVWinningAnimationSelector> selector;
    bool reducesAnimations = false;
};
VORPEX_COMPONENT(SampleVictory);

} // namespace vorpex
