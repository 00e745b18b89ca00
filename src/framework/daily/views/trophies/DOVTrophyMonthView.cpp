#include "framework/daily/views/trophies/DOVTrophyMonthView.h"

#include "framework/daily/art/BundledArt.h"
#include "platform/ui/RawImage.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVTrophyMonthView);

void DOVTrophyMonthView::Initialize(const DOVTrophyMonthConfig& argConfig,
                                    DOVDailyChallengeTrophyType argTrophyColor, bool argWithWreath)
{
    const auto fill = [this](const Ref<RawImage>& part, const auto& load) {
        if (!part->texture)
            part->texture = AssetOf(loadedAssets.emplace_back(load()));
    };
    fill(trophyMain, [&] { return argConfig.LoadTrophyTexture(month); });
    fill(trophyStand, [&] { return argConfig.LoadTrophyStandTexture(standType); });
    if (argWithWreath) {
        fill(wreathLeft, [&] { return argConfig.LoadWreathTexture(month); });
        fill(wreathRight, [&] { return argConfig.LoadWreathTexture(month); });
        fill(crownTop, [&] { return argConfig.LoadCrownTexture(); });
        fill(trophyBG, [&] { return argConfig.LoadBackgroundTexture(); });
    }
    for (const Ref<RawImage>& part : {trophyMain, trophyStand, wreathLeft, wreathRight, crownTop})
        part->SetMaterial(argConfig.GetMaterialForTrophyType(argTrophyColor));
    for (const Ref<RawImage>& part : {wreathLeft, wreathRight, crownTop, trophyBG})
        part->SetEnabled(argWithWreath);
    SetTintColor(_tintColor);
}

void DOVTrophyMonthView::SetTintColor(Color argColor)
{
    _tintColor = argColor;
    for (const Ref<RawImage>& part : {trophyMain, trophyStand, wreathLeft, wreathRight, crownTop})
        part->color = argColor;
    trophyBG->color = bgTint * argColor;
}

DOVDailyChallengeTrophyType
DOVTrophyMonthView::ConvertDailyChallengeTrophyToViewColor(DOVDailyChallengeTrophyType argType)
{
    using enum DOVDailyChallengeTrophyType;
    if (argType >= Bronze && argType <= Gold)
        return argType;
    KESLogger::LogErrorFormat("Unable to convert DOVDailyChallengeTrophyType {0}", argType);
    return None;
}

void DOVTrophyMonthView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, trophyBG, wreathLeft, wreathRight, crownTop, trophyMain, trophyStand);
    VORPEX_FIELDS(fields, month, standType, bgTint);
}

} // namespace vorpex
