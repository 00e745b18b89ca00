/*
 * Runs the level map screen by passing updates, layout and visibility on to the map, its cameras
 * and the interface's footer. The footer and the star count are reached through the interface
 * manager, which must exist by then. Showing, hiding and screen transitions all decide whether the
 * map can be scrolled, and the last call wins. A layout sets the cameras first, through the base
 * class, and then the scroller.
 */
#include "game/screens/BubbleSagaMapScreen.h"

#include "game/map/BubbleSagaMap.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/screens/BubbleBackground.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/ui/CanvasGroup.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMapScreen);

static BubbleSagaMapFooterController& MapFooter()
{
    return *BubbleUIManager::gameInstance()->SagaMapFooter();
}

Ref<BubbleSagaMapScreen> BubbleSagaMapScreen::instance()
{
    const Ref<BubbleScreenController> controller = BubbleScreenController::instance();
    return controller ? controller->SagaMapScreen() : nullptr;
}

void BubbleSagaMapScreen::DoFirstUpdate()
{
    sagaMap->DoFirstUpdate();
    MapFooter().DoFirstUpdate();
}

void BubbleSagaMapScreen::DoUpdate(const KESTimeVals& timeVals)
{
    sagaMap->DoUpdate(timeVals);
}

// The background is switched by its camera alone. The panels' alpha is set outright as well, so no
// value from an earlier fade remains.
void BubbleSagaMapScreen::Toggle(bool isShown)
{
    for (SceneObject* part :
         {&sagaMapCamera->Object(), &sagaMap->Object(), &background->BackgroundCamera()->Object(),
          &sagaMapFooterPanel->Object(), &sagaMapHeaderPanel->Object()})
        part->SetActive(isShown);
    sagaMap->SetScrollerInteractable(isShown);
    sagaMapFooterPanel->alpha = sagaMapHeaderPanel->alpha = isShown ? 1.0f : 0.0f;
    MapFooter().ToggleScreenImmediately(isShown);
}

void BubbleSagaMapScreen::UpdateLayout(const BubbleScreenLayoutValues& values)
{
    BubbleScreenBase::UpdateLayout(values);
    sagaMap->UpdateScrollerSize();
    // The exchange answers with the old flag: false at the first layout, which moves the map to
    // the level, and true from then on.
    if (std::exchange(initializedScrollerSize, true))
        sagaMap->RefreshScroller();
    else
        sagaMap->SetSagaMapToLevel(BubbleGameLogic::instance->LevelIndex());
}

void BubbleSagaMapScreen::SetCameraOrthographicSize(float size)
{
    // The extra width is all on the left: the right edge stays where the gameplay screen's is.
    const float extraWidth =
        screenController->LayoutValuesExist() ? LayoutValues().sagaMapHorizontalOffset : 0;
    // Size is half a height, so the extra width is converted by the aspect ratio and halved. For a
    // view 100 wide and 200 high, 10 more in width add 10 to the size; moving the camera left by 5
    // keeps the right edge at 50.
    const float extraSize = extraWidth != 0 ? extraWidth * CameraRect().height / CameraRect().width / 2 : 0;
    sagaMapCamera->GetTransform().SetLocalPosition({-extraWidth / 2, 0, 0});
    sagaMapCamera->size = sagaMapForegroundCamera->size = size + extraSize;
    // The background doesn't get the extra size.
    background->BackgroundCamera()->size = size;
}

void BubbleSagaMapScreen::OnScreenTransitionStateChanged(bool isPlaying)
{
    sagaMap->SetScrollerInteractable(!isPlaying);
}

void BubbleSagaMapScreen::UpdateStarsCountText(int totalStars)
{
    BubbleUIManager::gameInstance()->UpdateStarsCountText(totalStars);
}

void BubbleSagaMapScreen::RefreshSagaMap()
{
    sagaMap->RefreshScroller();
    MapFooter().UpdateCurrentLevelButtonText();
}

void BubbleSagaMapScreen::Describe(FieldVisitor& fields)
{
    BubbleScreenBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, cameraRig, sagaMapCamera, sagaMapForegroundCamera, sagaMap, background,
                           sagaMapHeaderPanel, sagaMapFooterPanel);
}

} // namespace vorpex
