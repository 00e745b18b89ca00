/*
 * Holds one month's background texture and crops it to fill its rectangle without stretching a
 * square picture. SetTheme replaces the texture, while the crop waits for OnFrame, so several
 * changes before a frame cost one calculation.
 */
#include "framework/daily/views/calendar/DOVThemedDailyChallengeUI.h"

#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/BundledArt.h"
#include "framework/daily/art/DOVDailyChallengeThemeConfig.h"
#include "platform/ui/RawImage.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVThemedDailyChallengeUI);

void DOVThemedDailyChallengeUI::SetTheme(int month)
{
    // The handle is tested too, because unloading leaves loadedMonth as it was and the same month
    // must then load again.
    if (loadedBgAsset && month == loadedMonth)
        return;
    UnloadCurrentTheme();
    LoadTheme(month);
}

void DOVThemedDailyChallengeUI::LoadTheme(int month)
{
    const Ref<DOVDailyChallengeManager> daily = DOVDailyChallengeManager::instance;
    if (!daily || !daily->themes)
        return;
    loadedBgAsset = daily->themes->LoadBackgroundForMonth(month);
    background->texture = AssetOf(loadedBgAsset);
    loadedMonth = month;
    needsToUpdateUVs = true;
    RequestFrames();
}

void DOVThemedDailyChallengeUI::UnloadCurrentTheme()
{
    background->texture = nullptr;
    loadedBgAsset = nullptr;
}

void DOVThemedDailyChallengeUI::OnFrame(float)
{
    if (std::exchange(needsToUpdateUVs, false))
        UpdateBackgroundImageUVs();
}

void DOVThemedDailyChallengeUI::UpdateBackgroundImageUVs()
{
    const Vector2 size = background->GetRectTransform().Size();
    // A rectangle without a size would divide zero by zero below.
    if (size == Vector2())
        return;
    // The texture repeats, so an offset of 1 is none.
    const float part = std::min(size.x, size.y) / std::max(size.x, size.y);
    // The longer side shows the whole texture and the shorter a centered part. At 400 by 300, part
    // is 0.75, so the full width is shown with an eighth cut from top and bottom.
    background->shownPart =
        size.x > size.y ? Rect{1, (1 - part) / 2, 1, part} : Rect{(1 - part) / 2, 1, part, 1};
}

void DOVThemedDailyChallengeUI::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, background);
}

} // namespace vorpex
