// The preview: a generated board, with bombs where the patterns put them.
#include "tools/scenes/placement/PlacementEditorController.h"

#include "platform/base/ErrorCollector.h"
#include "platform/base/Numbers.h"
#include "platform/draw/Camera.h"
#include "platform/ui/controls/Slider.h"
#include "tools/generator/GeneratorState.h"
#include "tools/generator/LevelGeneration.h"
#include "tools/generator/PatternPlacement.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

void PlacementEditorController::ResyncGeneratorPreview()
{
    if (!generatorParams)
        return;
    for (const Ref<ToolsBubbleView>& view : generatorBubbles)
        DestroyBubbleView(view);
    generatorBubbles.clear();

    GeneratePreviewBoard();
    const Vector3 origin = generatorBubbleContainer->GetTransform().Position();
    for (const BubblePtr& bubble : generatorPreviewBoard.GetAllBubbles()) {
        ToolsBubbleView& view = CreateNewBubbleView(bubble, *generatorBubbleContainer);
        view.GetTransform().SetPosition(view.GetTransform().Position() + origin);
        view.Object().SetLayerRecursively(generatorBubbleContainer->Layer());
        generatorBubbles.emplace_back(view);
    }
    UpdateGeneratorCameraSizeAndPosition();
}

void PlacementEditorController::GeneratePreviewBoard()
{
    const ErrorCollector complaints; // such as a missing segment
    const SeededGeneration generation(*generatorParams, ++previewSeed);
    generatorPreviewBoard = BubbleBoard(NUM_COLS(), SHOOTER_TO_BOTTOM_ROW_DIST());
    LevelGeneration::RunPhases(generatorPreviewBoard, generatorParams->phasesList);

    for (int left = RoundToInt(generatorPreviewQuantitySlider->Value()); left > 0; --left)
        if (!GeneratorPhases::AttemptSpecialsObstaclesPlacement(generatorPreviewBoard,
                                                                BubbleType::SpecialRadius, activeDefinition,
                                                                PlacementWindow::EntireBoard))
            break;
    if (!complaints.errors.empty())
        window->ShowProblem(complaints.errors.front());
}

void PlacementEditorController::UpdateGeneratorCameraSizeAndPosition()
{
    const float top = GetPositionForGridCoordinates({generatorPreviewBoard.bubbleGrid.GetHighestRow(), 0}).y;
    const float bottom =
        GetPositionForGridCoordinates({generatorPreviewBoard.bubbleGrid.GetLowestRow() + 1, 0}).y;
    Camera& camera = *generatorPreviewCamera;
    camera.size = std::max(generatorPreviewCameraDefaultSize, (top - bottom + BUBBLE_DIAMETER()) / 2);
    Vector3 position = camera.GetTransform().Position();
    position.y = top + BUBBLE_RADIUS() - camera.size;
    camera.GetTransform().SetPosition(position);
}

} // namespace vorpex
