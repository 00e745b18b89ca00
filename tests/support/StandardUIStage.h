// The framework's view stack with its own templates, as the least game would set it up.
#pragma once

#include "core/ui/KESLoadingIndicator.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "support/ViewStage.h"

namespace vorpex
{

class StandardStageUIManager : public DOVStandardUIManager
{
public:
    using DOVStandardUIManager::headerBannerAdConfig;
    DOVStandardLazyLoadingDefinitions definitions;

    void SetUp(const Stage& stage)
    {
        uiCamera = stage.interfaceCamera;
        uiRootCanvas.canvas = stage.canvas;
        uiRoot = stage.canvas->Object().GetRectTransform();
        eventSystem = stage.events;
        loadingIndicator = AssetLibrary::Shared()
                               .Load<Template>("ui/LoadingIndicator")
                               ->Instantiate<KESLoadingIndicator>(&uiRoot->Object());
        definitions.headerPath.SetAssetPath("Samples/Header");
        definitions.messageBoxPath.SetAssetPath("ui/MessageBox");
        definitions.badgePath.SetAssetPath("ui/ButtonBadge");
    }
    const DOVStandardLazyLoadingDefinitions& PrefabDefs() const override { return definitions; }
    std::string GetMessageBoxAppIcon() const override { return "img_messagebox_welcome"; }
};

template <class BaseStage> using StandardUIStage = ViewStage<BaseStage, StandardStageUIManager>;

} // namespace vorpex
