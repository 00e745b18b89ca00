#pragma once

#include "framework/daily/art/DOVTrophyMonthConfig.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// One month's trophy, at the root of that month's template. Screens show it through a DOVTrophyViewProxy.
class DOVTrophyMonthView : public Component
{
public:
    /// Loads the textures that its parts lack. The wreath comes with a crown and a background.
    void Initialize(const DOVTrophyMonthConfig& config, DOVDailyChallengeTrophyType trophyColor,
                    bool withWreath);
    int Month() const { return month; }
    Color tintColor() const { return _tintColor; }
    void SetTintColor(Color color);
    /// The three metals pass; anything else is an error, and None.
    static DOVDailyChallengeTrophyType
    ConvertDailyChallengeTrophyToViewColor(DOVDailyChallengeTrophyType type);

    void Describe(FieldVisitor& fields) override;

private:
    int month = 1;
    TrophyStandType standType = TrophyStandType::Normal;
    Color bgTint{0.204f, 0.443f, 0.851f, 1};
    Ref<RawImage> trophyBG;
    Ref<RawImage> wreathLeft;
    Ref<RawImage> wreathRight;
    Ref<RawImage> crownTop;
    Ref<RawImage> trophyMain;
    Ref<RawImage> trophyStand;

    std::vector<TextureHandle> loadedAssets;
    Color _tintColor = Color::White();
};

} // namespace vorpex
