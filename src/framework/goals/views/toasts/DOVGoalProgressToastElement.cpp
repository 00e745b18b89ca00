/*
 * Fills in and places the toast for one goal. ConfigToast sets the number and colour if the config
 * is one for goal progress, then lets the base class do its part, and places the toast last.
 */
#include "framework/goals/views/toasts/DOVGoalProgressToastElement.h"

#include "framework/goals/views/toasts/DOVGoalColors.h"
#include "framework/goals/views/toasts/GoalToastConfigs.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVGoalProgressToastElement);
VORPEX_DATA_ASSET(DOVGoalColors);

void DOVGoalProgressToastElement::ConfigToast(const DOVToastBaseConfig& config, bool)
{
    if (const auto* progress = dynamic_cast<const DOVGoalsProgressToastConfig*>(&config))
        SetToastGoalNumber(*progress);
    DOVToastElements::ConfigToast(config, false);
    PlaceToast();
}

void DOVGoalProgressToastElement::PlaceToast()
{
    const DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    ScaleToWidth(ui.Toolbar()->GetWidth());
    Vector3 position = GetTransform().LocalPosition();
    // Shifts the toolbar's top by half the canvas height: with a top of 100, a canvas 800 high and
    // an offset of 40, y is 100 - 400 + 40 = -260.
    position.y = ui.GetToolbarTop() - ui.GetCanvasSize().y / 2 + yOffsetFromToolbar;
    GetTransform().SetLocalPosition(position);
}

void DOVGoalProgressToastElement::SetToastGoalNumber(const DOVGoalsProgressToastConfig& config)
{
    const Color colors[] = {goalColors->goal1Color, goalColors->goal2Color, goalColors->goal3Color,
                            goalColors->goal4Color};
    // Keeps the index below within the four colours: 0 becomes 1 and 7 becomes 4, in the label
    // too.
    const int number = std::clamp(config.goalNumber, 1, static_cast<int>(std::size(colors)));
    for (const Ref<Image>& image : colorImages)
        image->color = colors[number - 1];
    if (premiumGoalImage)
        premiumGoalImage->Object().SetActive(config.isPremiumGoal);
    if (!goalNumberLabel)
        return;
    goalNumberLabel->SetText(std::to_string(number));
    // Without a premium image the number stays visible even for a premium goal.
    goalNumberLabel->Object().SetActive(!premiumGoalImage || !config.isPremiumGoal);
}

void DOVGoalProgressToastElement::Describe(FieldVisitor& fields)
{
    DOVToastElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, goalColors);
    VORPEX_FIELDS(fields, goalNumberLabel, colorImages, premiumGoalImage, yOffsetFromToolbar);
}

} // namespace vorpex
