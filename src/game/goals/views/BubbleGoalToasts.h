// The game's two goal toasts. It has no toolbar, so they stand above the shooter.
#pragma once

#include "framework/goals/views/toasts/DOVGoalProgressToastElement.h"
#include "framework/goals/views/toasts/DOVNewGoalToastController.h"
#include "framework/goals/views/toasts/DOVNewGoalToastElement.h"

namespace vorpex
{

class BubbleGoalProgressToastElement : public DOVGoalProgressToastElement
{
public:
    /// Also resizes a toast that is showing.
    void SetDesiredWidth(float width);
    float GetDesiredYPos() const override;
    void Describe(FieldVisitor& fields) override;

protected:
    void SetToastGoalNumber(const DOVGoalsProgressToastConfig& config) override;
    void PlaceToast() override;

private:
    Ref<Image> checkmarkImage;
    std::vector<std::shared_ptr<Sprite>> checkmarkSpriteArray; // for goals 1 to 3
    float heightAboveShooterAdjustment = 1.2f;                 // in heights of the toast
    float desiredWidth = 0;                                    // canvas units
};

class BubbleGoalProgressToastController : public DOVToastController
{
public:
    void DoFirstUpdate() override { UpdateToastDimensions(); }
    void HandleLayoutChanged(const KESLayout& layout) override;
    void Describe(FieldVisitor& fields) override;

private:
    void UpdateToastDimensions();

    float gameAreaWidthProportion = 0.9f;
};

/// The toast's background fades, where the framework's slides away.
class BubbleNewGoalToastElement : public DOVNewGoalToastElement
{
public:
    float GetDesiredYPos() const override;
    void CleanUpAnimations() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void StartNewGoalBadgeAnimation() override;
    void UpdateCheckMarkStatus() override;

private:
    void FlyToCurrentHeader();

    Ref<CanvasGroup> backgroundCanvasGroup;
    float heightAboveShooterAdjustment = 1.2f; // in heights of the toast
};

class BubbleNewGoalToastController : public DOVNewGoalToastController
{
public:
    void DoFirstUpdate() override { UpdateToastDimensions(); }
    void HandleLayoutChanged(const KESLayout& layout) override;
    void Describe(FieldVisitor& fields) override;

private:
    void UpdateToastDimensions();

    float gameAreaWidthProportion = 0.9f;
};

} // namespace vorpex
