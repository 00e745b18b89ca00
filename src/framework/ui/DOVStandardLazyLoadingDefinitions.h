#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// Where the templates of views are, so that each is loaded when it is first needed. The views that the
/// framework makes. A game adds its own.
class DOVStandardLazyLoadingDefinitions : public DataAsset
{
public:
    KESStringBackedGameObjectAsset headerPath;
    KESStringBackedGameObjectAsset defaultToolbarPath;
    KESStringBackedGameObjectAsset defaultPlayMenuPath;
    KESStringBackedGameObjectAsset messageBoxPath;
    KESStringBackedGameObjectAsset badgePath;
    KESStringBackedGameObjectAsset resultsScreenPath;
    KESStringBackedGameObjectAsset progressionBarPath;
    KESStringBackedGameObjectAsset levelUpPath;
    KESStringBackedGameObjectAsset genderPickerPath;
    KESStringBackedGameObjectAsset avatarSelectorPath;
    KESStringBackedGameObjectAsset listViewPath;
    KESStringBackedGameObjectAsset youWinVictoryAnim;
    KESStringBackedGameObjectAsset experienceVictoryAnim;
    KESStringBackedGameObjectAsset hintBannerPath;
    KESStringBackedGameObjectAsset debugLogViewPath;
    KESStringBackedGameObjectAsset toastSystem;
    KESStringBackedGameObjectAsset basicToastUi;
    KESStringBackedGameObjectAsset weeklyEventPlayfieldButtonPath;
    KESStringBackedGameObjectAsset weeklyEventNewEventPromptPath;
    KESStringBackedGameObjectAsset weeklyEventsBadgeWidget;
    KESStringBackedGameObjectAsset weeklyEventsBadgeScreenPath;
    KESStringBackedGameObjectAsset eventsSagaMapPath;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
