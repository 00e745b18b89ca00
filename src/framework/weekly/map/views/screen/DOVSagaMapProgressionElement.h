// The player's title, level and experience in the event map's header.
#pragma once

#include "framework/progression/views/bar/PlayerProgressionSource.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class KESHorizontalFill;
class LocalizeText;

/// On the map, titles can't be chosen.
class DOVSagaMapProgressionElementsDataSource : public PlayerProgressionSource, public Referable
{
public:
    bool IsTitlePopupVisible() const override { return false; }
    bool CanTitleBeChanged() const override { return false; }
    void SetTitlePopupVisible(bool) override {}
    void SetTitlesScrollPercent(float) override {}
    float GetTitlesScrollPercent() const override { return 0; }
};

class DOVSagaMapProgressionElement : public Component
{
public:
    void Init(DOVIProgressionElementsDataSource& source);
    /// Does nothing before Init.
    void ReloadViewData();
    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> textCurrentTitle;
    Ref<LocalizeText> barLvlLabel;
    Ref<LocalizeText> barXPLabel;
    Ref<KESHorizontalFill> sliderXP;
    Ref<DOVIProgressionElementsDataSource> dataSource;
};

} // namespace vorpex
