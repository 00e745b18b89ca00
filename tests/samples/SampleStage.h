#pragma once

#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleUIManager.h"
#include "support/FrameworkGameStage.h"

namespace vorpex
{

/// The whole sample, played frame by frame with scripted touches. Begins in the first deal. The table has
/// "Score", "Win", "Lose" and "NextDay", the toolbar "FarLeft" to "FarRight", the header "Left" and "Right".
class SampleStage : public FrameworkGameStage
{
public:
    explicit SampleStage(std::string argName, const Screen::Facts& screen = PHONE);

    static SampleUIManager& ui() { return SampleUIManager::Get(); }
    static SampleDeal& deal() { return *SampleDeal::instance; }
    template <class Feature> static Feature& FeatureOf()
    {
        return *SampleAppManager::Get().Object().GetComponentInChildren<Feature>();
    }

    /// Skips and closes whatever follows a deal, until the next one can be played.
    void UntilNextDeal();
    void SkipUntil(const std::function<bool()>& condition);
};

} // namespace vorpex
