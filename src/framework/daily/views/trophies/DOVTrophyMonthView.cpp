/*
 * Assembles a month's trophy from image parts, taking textures and the metal's material from the
 * config. Initialize can be called again with another metal or wreath setting: present textures
 * are kept, while materials, visibility and tint are set anew. The tint is remembered, so it may
 * be set before or after Initialize.
 */
#include "framework/daily/views/trophies/DOVTrophyMonthView.h"

#include "framework/daily/art/BundledArt.h"
#include "platform/ui/RawImage.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTrophyMonthView);

void DOVTrophyMonthView::Initialize(const DOVTrophyMonthConfig& config,
                                    DOVDailyChallengeTrophyType trophyColor, bool withWreath)
{
    const auto fill = [this](const Ref<RawImage>& part, const auto& load) {
        // The loader is passed as a callable so that nothing is loaded for a part that has its
        // texture. The handle is kept in loadedAssets along with the view.
        if (!part->texture)
            part->texture = AssetOf(loadedAssets.emplace_back(load()));
    };
    fill(trophyMain, [&] { return config.LoadTrophyTexture(month); });
    fill(trophyStand, [&] { return config.LoadTrophyStandTexture(standType); });
    if (withWreath) {
        fill(wreathLeft, [&] { return config.LoadWreathTexture(month); });
        fill(wreathRight, [&] { return config.LoadWreathTexture(month); });
        fill(crownTop, [&] { return config.LoadCrownTexture(); });
        fill(trophyBG, [&] { return config.LoadBackgroundTexture(); });
    }
    for (const Ref<RawImage>& part : {trophyMain, trophyStand, wreathLeft, wreathRight, crownTop})
        part->SetMaterial(config.GetMaterialForTrophyType(trophyColor));
    // Also switches the parts off again when an earlier call had loaded them with the wreath.
    for (const Ref<RawImage>& part : {wreathLeft, wreathRight, crownTop, trophyBG})
        part->SetEnabled(withWreath);
    SetTintColor(_tintColor);
}

void DOVTrophyMonthView::SetTintColor(Color color)
{
    _tintColor = color;
    for (const Ref<RawImage>& part : {trophyMain, trophyStand, wreathLeft, wreathRight, crownTop})
        part->color = color;
    // The background keeps its own hue under the tint: a red of 0.204 under a tint of 0.5 becomes
    // 0.102.
    trophyBG->color = bgTint * color;
}

DOVDailyChallengeTrophyType
DOVTrophyMonthView::ConvertDailyChallengeTrophyToViewColor(DOVDailyChallengeTrophyType type)
{
    using enum DOVDailyChallengeTrophyType;
    // The range test relies on the three metals being numbered in a row from Bronze to Gold.
    if (type >= Bronze && type <= Gold)
        return type;
    KESLogger::LogErrorFormat("Unable to convert DOVDailyChallengeTrophyType {0}", type);
    return None;
}

void DOVTrophyMonthView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, trophyBG, wreathLeft, wreathRight, crownTop, trophyMain, trophyStand);
    VORPEX_FIELDS(fields, month, standType, bgTint);
}

} // namespace vorpex
