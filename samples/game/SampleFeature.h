// How a feature of the frameworks is switched on in the sample.
#pragma once

#include "core/managers/ManagerOrder.h"
#include "core/time/KESSequenceQueue.h"
#include "framework/lists/DOVListViewEntryModels.h"
#include "framework/ui/playmenu/DOVPlayButtonConfig.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// What is shown after a deal, in this order. A tap skips steps that allow it. Afterwards a new deal begins,
/// unless a step has begun one.
struct SampleEnding {
    using Steps = std::vector<KESSequenceQueue::Sequence>;
    Steps celebration;
    Steps rewards;
    Steps results;
};

/// Everything that a game must do for one feature. Each stands on an object below "Features" in the scene,
/// with its managers, and all are called in the order of these objects.
class SampleFeature : public Component, public KESIUpdatable, public KESISaveable
{
public:
    static std::vector<SampleFeature*> All();

    /// They are loaded, updated and saved just before the feature itself. In its DoFirstUpdate the HUD
    /// stands, and the first deal is still to come.
    virtual ManagerOrder Managers() const { return {}; }

    // Menus.
    /// Each time the menu opens. The menu numbers the buttons, and closes itself before their actions.
    virtual void AddPlayMenuButtons(std::vector<DOVPlayButtonConfig>&) {}
    virtual void AddSettings(DOVListViewEntryModels&) {}
    virtual void AddStatistics(DOVListViewEntryModels&) {}
    virtual void ResetStatistics() {}

    // The deal; SampleDeal tells the rest. At its end, grant first: the game is saved before any step plays.
    virtual void OnDealt() {}
    virtual void OnScored() {}
    virtual void OnWon(SampleEnding&) {}
    virtual void OnLost(SampleEnding&) {}

    // The application.
    /// Also after "Next day".
    virtual void OnResume() {}
    virtual void LaunchUrl(const std::string& /*validUrl*/) {}
};

} // namespace vorpex
