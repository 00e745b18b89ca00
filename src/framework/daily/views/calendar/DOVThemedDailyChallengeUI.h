#pragma once

#include "framework/daily/Forward.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// The month's background, cropped to its rectangle.
class DOVThemedDailyChallengeUI : public Component
{
public:
    /// Loads it unless it is shown already.
    void SetTheme(int month);
    /// Does nothing without a manager that has themes.
    void LoadTheme(int month);
    void UnloadCurrentTheme();
    void UpdateBackgroundImageUVs();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnFrame(float seconds) override;
    void OnRectChanged() override { needsToUpdateUVs = true; }

private:
    Ref<RawImage> background;
    int loadedMonth = 0;
    TextureHandle loadedBgAsset;
    bool needsToUpdateUVs = false;
};

} // namespace vorpex
