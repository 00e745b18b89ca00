#pragma once

#include "core/localization/LocKey.h"
#include "framework/progression/DOVGameWonExpResult.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// "+150 XP" in large letters, with the bonuses that it includes. DOVExperienceAnimationSequence plays it.
class DOVExperienceAnimation : public Component
{
public:
    enum class ClipType { Standard, BonusLong };

    Ref<ClipPlayer> victoryAnimation;
    Ref<RectTransform> particleSpawnPos;

    const std::shared_ptr<Clip>& GetClipForType(ClipType type) const;
    void SetClipType(ClipType type) { victoryAnimation->SetDefaultClip(GetClipForType(type)); }
    void SetExperienceText(const std::string& text, int largestSize, int smallestSize);
    void SetExperienceFont(int largestSize, int smallestSize);
    /// Hides the lines for a result without a bonus to tell of, and for none.
    void SetExperienceBonusText(const DOVGameWonExpResult* result);

    /// One line for each bonus, the most important first.
    static std::string GetBonusXPString(const DOVGameWonExpResult& result);
    static LocKey GetHeaderBonusText(DOVGameWonExpResult::BonusType type);
    void Describe(FieldVisitor& fields) override;

private:
    bool shouldOverrideFontSize = true;
    Ref<TextLabel> headerLabel;
    Ref<TextLabel> headerShadowLabel;
    Ref<TextLabel> headerBackLabel;
    Ref<SceneObject> xpBonusLabelParent;
    std::vector<Ref<TextLabel>> xpBonusLabels;
    std::shared_ptr<Clip> standardAnimationClip;
    std::shared_ptr<Clip> bonusAnimationClip;
};

} // namespace vorpex
