/*
 * Sizes and places the toasts for a reached goal and for new goals. The controllers pass on a
 * share of the game area's width, at the first update and again whenever the layout changes. The
 * elements work out their height above the shooter from their scaled size. The toast for new goals
 * also fades its background and then sends its check mark to the header of the current screen.
 */
#include "game/goals/views/BubbleGoalToasts.h"

#include "core/containers/KESLogger.h"
#include "core/tween/ValueTweeners.h"
#include "framework/goals/views/toasts/GoalToastConfigs.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleGoalProgressToastElement);
VORPEX_COMPONENT(BubbleGoalProgressToastController);
VORPEX_COMPONENT(BubbleNewGoalToastElement);
VORPEX_COMPONENT(BubbleNewGoalToastController);

static float GameAreaWidth()
{
    return BubbleUIManager::gameInstance()->GameAreaContainer()->Size().x;
}

static float HeightAboveShooter(const RectTransform& toast, float toastHeights)
{
    const Ref<BubbleScreenController> screens = BubbleScreenController::instance();
    // Without a screen controller or layout values the shooter counts as 0 high, and the toast is
    // raised by its own height alone.
    const float shooter = screens && screens->LayoutValuesExist() ? screens->LayoutValues().shooterHeight : 0;
    // With a shooter 100 high and a toast 80 high at scale 0.5, an adjustment of 1.2 gives 100 +
    // 0.5 * 80 * 1.2 = 148.
    return shooter + toast.LocalScale().y * toast.SizeDelta().y * toastHeights;
}

// A goal was reached.

void BubbleGoalProgressToastElement::SetDesiredWidth(float width)
{
    // Kept, because PlaceToast takes no width and needs it each time it runs.
    desiredWidth = width;
    PlaceToast();
}

void BubbleGoalProgressToastElement::PlaceToast()
{
    // Scaling has to come first: the vertical position is computed from the toast's scale and
    // would otherwise use the old one.
    ScaleToWidth(desiredWidth);
    UpdateToastYPosition();
}

float BubbleGoalProgressToastElement::GetDesiredYPos() const
{
    return HeightAboveShooter(GetRectTransform(), heightAboveShooterAdjustment);
}

void BubbleGoalProgressToastElement::SetToastGoalNumber(const DOVGoalsProgressToastConfig& config)
{
    constexpr int NUM_SPRITES = DOVGoalsManager::NON_PREMIUM_GOAL_SLOTS;
    DOVGoalProgressToastElement::SetToastGoalNumber(config);
    // Goals count from 1 and sprites from 0, so goal 3 takes sprite 2. The array must hold exactly
    // one sprite per slot; a wrong length ends in the same error as a number out of range, and the
    // image keeps its sprite.
    const int number = config.goalNumber;
    if (!checkmarkImage)
        KESLogger::LogError("Need to set checkmarkImage reference");
    else if (std::ssize(checkmarkSpriteArray) == NUM_SPRITES && number >= 1 && number <= NUM_SPRITES)
        checkmarkImage->SetSprite(checkmarkSpriteArray[number - 1]);
    else
        KESLogger::LogError("Unable to get checkmark sprite for goal number: " + std::to_string(number));
}

void BubbleGoalProgressToastElement::Describe(FieldVisitor& fields)
{
    DOVGoalProgressToastElement::Describe(fields);
    VORPEX_FIELDS(fields, checkmarkImage, checkmarkSpriteArray, heightAboveShooterAdjustment);
}

void BubbleGoalProgressToastController::HandleLayoutChanged(const KESLayout& layout)
{
    DOVToastController::HandleLayoutChanged(layout);
    UpdateToastDimensions();
}

void BubbleGoalProgressToastController::UpdateToastDimensions()
{
    // A game area 1000 wide with a proportion of 0.9 gives a toast 900 wide.
    DisplayedLayout<BubbleGoalProgressToastElement>().SetDesiredWidth(GameAreaWidth() *
                                                                      gameAreaWidthProportion);
}

void BubbleGoalProgressToastController::Describe(FieldVisitor& fields)
{
    DOVToastController::Describe(fields);
    VORPEX_FIELDS(fields, gameAreaWidthProportion);
}

// New goals have come.

float BubbleNewGoalToastElement::GetDesiredYPos() const
{
    return HeightAboveShooter(GetRectTransform(), heightAboveShooterAdjustment);
}

void BubbleNewGoalToastElement::StartNewGoalBadgeAnimation()
{
    // The flight is handed over as the callback of the fade. The fade leaves the background at
    // alpha 0, which CleanUpAnimations has to undo.
    StartTweens({KESCanvasGroupAlphaTweener::Create(1, 0, backgroundCanvasGroup,
                                                    {.duration = SLIDE_ANIMATION_DURATION})},
                Bind<&BubbleNewGoalToastElement::FlyToCurrentHeader>(*this));
}

void BubbleNewGoalToastElement::FlyToCurrentHeader()
{
    // The screen may have changed.
    SetGoalCheckmarkTransform(DOVGoalsManager::instance->uiCheckmarkCallback());
    // Needs the target set just above, as the check mark flies there.
    DoMoveCheckToBadgeAnimationSequence();
}

void BubbleNewGoalToastElement::UpdateCheckMarkStatus()
{
    // The goals are new, so the header must no longer show the set as complete.
    BubbleUIManager::gameInstance()->SetGoalsCheckMarkCompleteStatus(false);
}

void BubbleNewGoalToastElement::CleanUpAnimations()
{
    DOVNewGoalToastElement::CleanUpAnimations();
    // Without this the toast would come back with an invisible background after a fade.
    backgroundCanvasGroup->alpha = 1;
}

void BubbleNewGoalToastElement::Describe(FieldVisitor& fields)
{
    DOVNewGoalToastElement::Describe(fields);
    // Required because the animation and the clean-up use the group without a null check.
    VORPEX_REQUIRED_FIELDS(fields, backgroundCanvasGroup);
    VORPEX_FIELDS(fields, heightAboveShooterAdjustment);
}

void BubbleNewGoalToastController::HandleLayoutChanged(const KESLayout& layout)
{
    DOVNewGoalToastController::HandleLayoutChanged(layout);
    UpdateToastDimensions();
}

void BubbleNewGoalToastController::UpdateToastDimensions()
{
    SetDesiredWidth(GameAreaWidth() * gameAreaWidthProportion);
}

void BubbleNewGoalToastController::Describe(FieldVisitor& fields)
{
    DOVNewGoalToastController::Describe(fields);
    VORPEX_FIELDS(fields, gameAreaWidthProportion);
}

} // namespace vorpex
