/*
 * Sets up the framework's standard view manager on a stage, with template paths and two small
 * menus as samples. ViewStage calls SetUp once, which hands over the stage's camera and canvas,
 * makes the loading indicator and fills in the paths that PrefabDefs later gives to the framework.
 * The settings menu leads to the statistics menu, whose one row shows a counter that the reset
 * sets to zero.
 */
#pragma once

#include "core/ui/KESLoadingIndicator.h"
#include "framework/lists/DOVListViewEntryModels.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "support/ViewStage.h"

namespace vorpex
{

/// The framework's view stack with its own templates, as the least game would set it up.
class StandardStageUIManager : public OnStage<DOVStandardUIManager>
{
public:
    using DOVStandardUIManager::headerBannerAdConfig;
    DOVStandardLazyLoadingDefinitions definitions;

    void SetUp(const Stage& stage)
    {
        // This must come first, as it sets the uiRoot under which the indicator is created.
        OnStage::SetUp(stage);
        loadingIndicator = AssetLibrary::Shared()
                               .Load<Template>("ui/LoadingIndicator")
                               ->Instantiate<KESLoadingIndicator>(&uiRoot->Object());
        definitions.headerPath.SetAssetPath("Samples/Header");
        definitions.messageBoxPath.SetAssetPath("ui/MessageBox");
        definitions.badgePath.SetAssetPath("ui/ButtonBadge");
        definitions.listViewPath.SetAssetPath("ui/lists/ListView");
    }
    const DOVStandardLazyLoadingDefinitions& PrefabDefs() const override { return definitions; }
    std::string GetMessageBoxAppIcon() const override { return "img_messagebox_welcome"; }

protected:
    /// A link to the statistics.
    ListEntries GetSettingsMenuEntries() override
    {
        const auto link = std::make_shared<DOVListViewEntryModelLink>();
        link->name = "Statistics";
        // The link is bound to this manager, so it must not be used after the manager has gone.
        link->onSelected = Bind<&DOVStandardUIManager::ShowStatisticsMenu>(*this);
        return {link};
    }
    ListEntries GetStatisticsMenuEntries() override
    {
        const auto row = std::make_shared<DOVListViewEntryModelStat>();
        row->name = "Wins";
        // The row reads the counter whenever its text is asked for: "7" at first, "0" after a
        // reset, without a new row.
        row->stat = [this](const Culture&) { return std::to_string(wins); };
        return {row};
    }
    void HandleResetStatistics() override { wins = 0; }

private:
    // Not zero, so that a reset makes a visible difference.
    int wins = 7;
};

template <class BaseStage> using StandardUIStage = ViewStage<BaseStage, StandardStageUIManager>;

} // namespace vorpex
