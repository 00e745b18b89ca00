#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/customization/DOVAvatarDefinition.h"
#include "framework/customization/views/avatars/DOVAvatarSelectorCell.h"

namespace vorpex
{

/// One layout of the avatar selector. The avatar in the middle of its carousel is the choice.
class DOVAvatarSelectorElements : public KESMultiLayoutElementBase, public DOVICarouselScrollerDelegate
{
public:
    enum class MoveDirection { Left = -1, Right = 1 };
    enum class Ticks { Silent, Audible };

    std::vector<DOVAvatarDefinition> avatars;
    Listener<int> onDoneButtonPressed; // with the avatar's id
    Listener<> onEditNameButtonPressed;

    void Init(const Listener<int>& argOnLastKnownIndexChanged);
    void SetTitleText(const std::string& text);
    void SetHeaderText(const std::string& text);
    void SetEditNameText(const std::string& name);
    void SetEditNameVisible(bool isVisible);
    void DisablePlayerNameEditBox();

    /// Indexes wrap around. The choice changes at once, whenever the carousel arrives.
    void JumpToDataIndex(int index, float seconds = 0, ListJump::Easing easing = ListJump::Easing::Immediate,
                         Ticks ticks = Ticks::Silent);
    void SetLastKnownDataIndex(int index, Ticks ticks);
    int GetCurrDataIndexFromCarousel() const;
    void SlideCarouselToNextIndex(MoveDirection direction);
    void OnMoveArrowTapped(MoveDirection direction);
    void SnapImmediately();
    /// Brings the carousel to a choice that was made while it was hidden.
    void ResyncCarouselWithLastKnownDataIndex();
    void DelayResyncCarousel(int frames);

    /// Each frame: the choice follows the finger.
    void FollowCarousel();
    bool ShouldBlockFrameRateLimiter() const { return carousel->IsScrolling(); }

    int CellCount(const RecyclingList&) override { return static_cast<int>(avatars.size()); }
    float CellSize(const RecyclingList&, int) override { return cellPrefab->GetRectTransform().Size().x; }
    RecyclingCell& CellFor(RecyclingList& list, int dataIndex, int cellIndex) override;
    void DecorateCellView(RecyclingList& list, RecyclingCell& cell, float distance, int dataIndex,
                          int cellIndex) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;

private:
    int Wrapped(int index) const;
    bool IsCarouselShowing() const { return carousel->IsActive() && carousel->VisibleSize() > 0; }
    Listener<float> GetScrollTickSoundUpdateCallback();
    void HandleTap(const PointerEvent& event);
    void HandleDoneButton();

    Ref<DOVAvatarSelectorCell> cellPrefab; // inactive
    Ref<DOVCarouselScroller> carousel;
    Ref<TextLabel> titleText;           // optional
    Ref<TextLabel> headerText;          // optional
    Ref<SceneObject> editNameContainer; // optional
    Ref<TextLabel> editNameText;
    Ref<Button> doneButton;
    Ref<SceneObject> editNameButtonContainer;
    Ref<Button> editNameButton;
    float sideTouchAreaSizeRatio = 0.3f;              // of the carousel's width, at each end
    Curve cellScaleCurve = Curve::Linear(0, 1, 1, 0); // both by the distance from the middle
    Curve cellAlphaCurve = Curve::Linear(0, 1, 1, 0);
    float carouselSlideTweenTime = 0.25f; // seconds
    ListJump::Easing carouselSlideTweenType = ListJump::Easing::EaseOutQuad;

    int lastKnownDataIndex = -1;
    Listener<int> onLastKnownIndexChanged;
};

} // namespace vorpex
