#pragma once

#include "core/managers/KESTimeVals.h"
#include "core/tween/Forward.h"
#include "core/tween/TweenEasing.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "core/util/KESGender.h"
#include "framework/progression/ExpCountUp.h"
#include "framework/progression/views/bar/DOVIProgressionElementsDataSource.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

#include <optional>

namespace vorpex
{

class DOVProgressionParticles;
class DOVTitleScrollList;
class KESHorizontalFill;
class LocalizeText;
class Material;
struct DOVTitleData;

/// The experience bar as it looks on one kind of screen. Title, level and experience; the title list unfolds
/// below it.
class DOVProgressionElements : public Component, public KESIMultiLayoutElement
{
public:
    void Init(DOVIProgressionElementsDataSource& argDataSource);
    void ReloadViewData();
    /// Whether a tap opens the title list.
    void SetInteractable(bool isInteractable);
    void TriggerNewTitlesAwarded();
    void ShowNewTitlesBadge() { SetBadgeShown(true); }
    void HideNewTitlesBadge() { SetBadgeShown(false); }

    // The bar's place.

    /// Shows or hides the bar without an animation.
    void ToggleVisibility(bool isVisible);
    /// Makes it reach up behind a notch.
    void UpdateSizesForSafeArea();
    float GetHeight() const;
    RectTransform& GetPresentationTarget() const { return *presentationTarget; }
    Ref<CanvasGroup> showHideCanvasGroup;
    float showHideYOffset = 0; // from where it slides in

    // An award, in DOVProgressionElementsAward.cpp.

    void StartProgressAnimation(const Transform& origin, std::uint32_t xp);
    void AnimationUpdate(const KESTimeVals& timeVals);
    void CancelAnimations() { AnimationCompleted(true); }
    bool isAnimating() const { return currentAnimationState != AnimState::Done; }

    // The title list, in DOVProgressionElementsTitles.cpp.

    void ToggleShowHideTitlesList();
    void ShowTitlesView(bool animated);
    /// The titles that it has shown count as seen.
    void HideTitlesView(bool animated);
    void SetGenderSelectionAvailable(bool isAvailable);

    const KESLayout& layoutType() const override { return _layoutType; }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override { ReloadViewData(); }
    void OnDisabled() override;

private:
    /// Start: the particles fly. Award: the bar counts. Ending: its stripes fade.
    enum class AnimState { Done, Start, Award, Ending };

    void ShowLevel(std::uint32_t level);
    void ShowXp(std::uint32_t xp, std::uint32_t xpToNextLevel);
    void SetBadgeShown(bool isShown);

    void StartAwardAnimation();
    void AnimateAward(float seconds);
    void UpdateProgressBarStripeFade(float seconds);
    void StopCoin();
    void AnimationCompleted(bool isCancelled);

    void ConnectTitleList();
    enum class Fade { AtOnce, Slowly };
    void FadeTitlesTo(float alpha, Fade fade, const Listener<>& onFaded = {});
    void SetDarkeningTouchable(bool isTouchable);
    void HandleTitleViewItemSelected(const DOVTitleData& title);
    void HandleTitleGenderSelected(KESGender gender);

    // Designers' data.
    KESLayout _layoutType;
    Ref<RectTransform> presentationTarget;
    Ref<RectTransform> barContainer;
    Ref<RectTransform> landscapeContentSafeArea; // optional; keeps clear of notches at the sides
    Ref<Button> barButton;
    Ref<TextLabel> textCurrentTitle;
    Ref<SceneObject> titleBadge; // optional
    Ref<LocalizeText> barLvlLabel;
    Ref<LocalizeText> barXPLabel;
    std::vector<Ref<Image>> interactableGraphics;
    Ref<KESHorizontalFill> sliderXP;
    std::shared_ptr<Material> progressBarMaterial;
    Ref<DOVProgressionParticles> experienceParticles;
    Ref<ClipPlayer> levelUpAnim;
    Ref<Graphic> xpProgressCoinIcon;
    Ref<ClipPlayer> xpCoinAnimation;
    Curve progressBarFadeAnimation; // of the stripes
    float progressBarFadeDurationSeconds = 0.25f;
    Ref<CanvasGroup> titlesCanvasGroup;
    float titlesShowHideDuration = 0.2f;
    TweenEasing titlesShowHideAlphaTween = TweenEasing::Linear;
    Ref<DOVTitleScrollList> titleList;
    Ref<CanvasGroup> titlesDarkeningBG; // optional; with a button that closes the list

    Ref<DOVIProgressionElementsDataSource> dataSource;
    std::shared_ptr<Material> editableProgressMaterial;
    struct DesignedSizes {
        float height = 0;
        float left = 0;
        float right = 0;
    } designed;

    AnimState currentAnimationState = AnimState::Done;
    std::optional<ExpCountUp> countUp;
    float stripeAlphaTime = 0;

    bool hasInitializedList = false;
    bool hasShownTitlesList = false;
    std::vector<std::shared_ptr<KESTweenerBase>> titleFades;
};

} // namespace vorpex
