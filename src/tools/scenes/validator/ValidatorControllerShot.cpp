// The test's shot: its bullet and its angle.
#include "tools/scenes/validator/ValidatorController.h"

#include "engine/actions/BoardActions.h"
#include "platform/base/Format.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Slider.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/painting/PaletteButton.h"
#include "tools/scenes/validator/ValidatorShotView.h"

namespace vorpex
{

// Captions count from 1 while colours count from 0, so colour 0 has the caption "1". Bomb and
// laser pass -1, which leaves the colour chosen for basic bullets untouched.
void ValidatorController::ConnectShotControls()
{
    for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
        SetupBulletButton(BulletBubbleType::Basic, color, std::to_string(color + 1));
    SetupBulletButton(BulletBubbleType::Radius, -1, "Bomb");
    SetupBulletButton(BulletBubbleType::Laser, -1, "Laser");

    // The coarse slider takes over the fine one's share.
    const auto aimCoarsely = [this](float value) {
        // The fine value must be read before it is cleared, and cleared before SetShotAngle,
        // because ShowShot subtracts it again. With the fine slider at 0.5, dragging the coarse
        // one to -60 gives -59.5; ShowShot then puts the coarse slider at -59.5.
        const float angle = value + angleFineSlider->Value();
        angleFineSlider->SetValueSilently(0);
        SetShotAngle(angle);
    };
    angleSlider->onValueChanged += {*this, aimCoarsely};
    angleFineSlider->onValueChanged +=
        {*this, [this](float value) { SetShotAngle(angleSlider->Value() + value); }};
    // A drag calls ContinueStep again and again; letting go closes the step, so one "Undo" takes
    // back the whole drag.
    for (const Ref<Slider>& slider : {angleSlider, angleFineSlider})
        slider->Object().GetOrAddComponent<PointerTrigger>().On(PointerEventKind::Up) +=
            {*this, [this](const PointerEvent&) { EndStroke(); }};
}

void ValidatorController::SetupBulletButton(BulletBubbleType bulletType, int colorIndex,
                                            const std::string& caption)
{
    PaletteButton& button = *paletteButtonTemplate->Instantiate<PaletteButton>(bulletBubblesContainer.Get());
    button.SetPicture(definitions->GetTextureForBulletType(bulletType, colorIndex));
    button.SetCaption(caption);
    button.onClick += {*this, [=, this] { SwitchToBulletType(bulletType, colorIndex); }};
}

// A click is complete in itself, so it adds a history state at once. This comes after
// OnShotChanged, which has put the new bullet into the test by then.
void ValidatorController::SwitchToBulletType(BulletBubbleType type, int colorIndex)
{
    currBulletType = type;
    if (colorIndex >= 0)
        nextBubbleColor = colorIndex;
    OnShotChanged();
    AddNewHistoryState();
}

void ValidatorController::SetShotAngle(float angle)
{
    currShotAngle = angle;
    OnShotChanged();
    ContinueStep();
}

// The test gets the shot first, as the views are made from it. The actual board depends on the
// shot and has to be loaded again; the other two boards stay as they are.
void ValidatorController::OnShotChanged()
{
    SaveShotToTest();
    if (currValidatorState == ValidatorState::Actual)
        return LoadBoardFromValidatorObject();
    ShowShot();
    UpdateTestStateVisuals();
}

// A bullet that isn't basic leaves `nextBubbleColor` alone, so the earlier colour is still there
// for the next basic one.
void ValidatorController::TakeShotFromTest()
{
    const auto* launch = dynamic_cast<const BoardActionBubbleLaunch*>(logicValidator.action.get());
    if (!launch || !launch->bubbleLaunched)
        return SaveShotToTest();
    currShotAngle = launch->shotAngle;
    currBulletType = launch->bubbleLaunched->GetBulletType();
    if (const auto* basic = dynamic_cast<const BulletBubbleBasic*>(launch->bubbleLaunched.get()))
        nextBubbleColor = basic->colorIndex;
}

// Makes a new action each time instead of changing the old one, so whoever still holds the old
// pointer keeps the old shot.
void ValidatorController::SaveShotToTest()
{
    const BulletBubblePtr bullet = currBulletType == BulletBubbleType::Basic
                                       ? std::make_shared<BulletBubbleBasic>(nextBubbleColor)
                                       : BulletBubble::NewBulletOfBulletType(currBulletType);
    logicValidator.action = std::make_shared<BoardActionBubbleLaunch>(bullet, currShotAngle);
}

void ValidatorController::ShowShot()
{
    angleAdjustValueText->SetText(Format("{0:F4}", currShotAngle));
    // The sliders must add up to the angle: -72.25 with 0.25 on the fine one puts the coarse one
    // at -72.5. It is set silently because its handler would clear the fine slider.
    angleSlider->SetValueSilently(currShotAngle - angleFineSlider->Value());
    shotView->ShowBullet(currBulletType, nextBubbleColor);
    // The guide line is worked out on the tool's board, and only the Before view shows the board
    // that the shot is fired at.
    if (currValidatorState == ValidatorState::Before)
        shotView->ShowGuideLine(currBulletType, currShotAngle);
    else
        shotView->HideGuideLine();
}

} // namespace vorpex
