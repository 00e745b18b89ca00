// The scene's start and frames, the options, and painting.
#include "tools/scenes/placement/PlacementEditorController.h"

#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/painting/EffectorPainting.h"
#include "tools/scenes/painting/PaletteButton.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

VORPEX_COMPONENT(PlacementEditorController);

static constexpr PlacementInfoType TARGET_BRUSH = PlacementInfoType::Invalid;

static constexpr std::pair<PlacementInfoType, const char*> PLACEMENT_BRUSHES[] = {
    {PlacementInfoType::EmptyOnly, "Empty Only"},        {PlacementInfoType::BasicOnly, "Basic Only"},
    {PlacementInfoType::SelfOnly, "Self Only"},          {PlacementInfoType::Anything, "Anything"},
    {PlacementInfoType::AnyBubble, "Any Bubble"},        {PlacementInfoType::BasicOrSelf, "Basic or Self"},
    {PlacementInfoType::BasicOrEmpty, "Basic or Empty"}, {PlacementInfoType::EmptyOrSelf, "Empty or Self"},
    {PlacementInfoType::SideWall, "Side Wall"},          {PlacementInfoType::ColorA, "Color A"},
    {PlacementInfoType::NotColorA, "Not Color A"},       {TARGET_BRUSH, "Placement Target"},
};

void PlacementEditorController::OnCreated()
{
    BoardPaintingTool::OnCreated();
    instance = *this;
    generatorPreviewCameraDefaultSize = generatorPreviewCamera->size;
    ConnectButtons();
    ConnectOptions();
    ConnectFileButtons();
    CreateBrushButtons();
    SetupPlacementGrid(PATTERN_EDITOR_VISIBLE_ROWS);
}

void PlacementEditorController::ConnectButtons()
{
    clearButton->onClick += Bind<&PlacementEditorController::OnClearClicked>(*this);
    newPatternButton->onClick += Bind<&PlacementEditorController::CreateNewPattern>(*this);
    deletePatternButton->onClick += Bind<&PlacementEditorController::DeleteCurrPattern>(*this);
    copyPatternButton->onClick += {*this, [this] { patternClipboard = gameBoard.Clone(); }};
    pastePatternButton->onClick += Bind<&PlacementEditorController::PastePattern>(*this);
    regeneratePreviewButton->onClick += Bind<&PlacementEditorController::ResyncGeneratorPreview>(*this);
    ConnectMove(*shiftUpButton, GeneratorPhases::SHIFT_UP_PHASE_KEY);
    ConnectMove(*shiftDownButton, GeneratorPhases::SHIFT_DOWN_PHASE_KEY);
    ConnectMove(*shiftLeftButton, GeneratorPhases::SHIFT_LEFT_PHASE_KEY);
    ConnectMove(*shiftRightButton, GeneratorPhases::SHIFT_RIGHT_PHASE_KEY);
}

void PlacementEditorController::DoFirstUpdate()
{
    ResetPatternList();
    LoadLastDefinition();
    if (!currGeneratorFilePathLoaded.empty() && !LoadNewPhaseListFromFile(currGeneratorFilePathLoaded))
        currGeneratorFilePathLoaded.clear();
}

void PlacementEditorController::OnFrame(float seconds)
{
    BoardPaintingTool::OnFrame(seconds);

    fileNameLabel->SetText(GetCurrFileNameLoaded());
    saveButton->SetInteractable(!currFilePathLoaded().path.empty() && isStateDirty);
    pastePatternButton->SetInteractable(patternClipboard.has_value());
    generatorPreviewQuantityText->SetText(
        std::to_string(RoundToInt(generatorPreviewQuantitySlider->Value())));
}

// The options.

std::vector<PlacementEditorController::VariantToggle> PlacementEditorController::VariantToggles() const
{
    return {
        {rotationToggle60, &BubblePlacementPattern::rotation60Enabled, 1},
        {rotationToggle120, &BubblePlacementPattern::rotation120Enabled, 2},
        {rotationToggle180, &BubblePlacementPattern::rotation180Enabled, 3},
        {rotationToggle240, &BubblePlacementPattern::rotation240Enabled, 4},
        {rotationToggle300, &BubblePlacementPattern::rotation300Enabled, 5},
        {mirrorHorizToggle, &BubblePlacementPattern::mirrorHorizEnabled, 0},
        {mirrorVertToggle, &BubblePlacementPattern::mirrorVertEnabled, 0},
    };
}

void PlacementEditorController::ConnectOptions()
{
    for (const VariantToggle& variant : VariantToggles()) {
        const auto setFlag = [this, flag = variant.isEnabled](bool isOn) {
            GetCurrPattern().*flag = isOn;
            CheckPatternsForClipping();
            OnDefinitionChanged();
        };
        variant.toggle->onValueChanged += {*this, setFlag};
    }
    using enum PlacementSymmetryType;
    attemptVerticalSymmetryToggle->onValueChanged +=
        {*this, [this](bool isOn) { SetSymmetry(AttemptVertical, isOn); }};
    forceVerticalSymmetryToggle->onValueChanged +=
        {*this, [this](bool isOn) { SetSymmetry(ForcedVertical, isOn); }};
}

void PlacementEditorController::SetSymmetry(PlacementSymmetryType type, bool isOn)
{
    activeDefinition.symmetryType = isOn ? type : PlacementSymmetryType::None;
    ResyncOtherOptionsWithCurrDefinition();
    OnDefinitionChanged();
}

void PlacementEditorController::ResyncOtherOptionsWithCurrDefinition()
{
    attemptVerticalSymmetryToggle->SetIsOnSilently(activeDefinition.symmetryType ==
                                                   PlacementSymmetryType::AttemptVertical);
    forceVerticalSymmetryToggle->SetIsOnSilently(activeDefinition.symmetryType ==
                                                 PlacementSymmetryType::ForcedVertical);
}

void PlacementEditorController::CheckPatternsForClipping()
{
    const BubblePlacementPattern& pattern = GetCurrPattern();
    const auto losesCells = [&pattern](int numRotations) {
        BubbleBoard turned = pattern.board.Clone();
        GeneratorPhases::PerformRotation(turned, numRotations);
        return turned.GetNumBubbles() < pattern.board.GetNumBubbles();
    };
    bool anyClips = false;
    for (const auto& [toggle, isEnabled, numRotations] : VariantToggles()) {
        const bool clips = pattern.*isEnabled && numRotations > 0 && losesCells(numRotations);
        toggle->Object().GetComponentInChildren<TextLabel>()->color =
            clips ? Color{1, 0, 0, 1} : Color::White();
        anyClips |= clips;
    }
    rotationClippingWarningContainer->SetActive(anyClips);
}

// Painting.

void PlacementEditorController::CreateBrushButtons()
{
    for (const auto& [type, caption] : PLACEMENT_BRUSHES) {
        PaletteButton& button =
            *placementButtonTemplate->Instantiate<PaletteButton>(placementButtonsContainer.Get());
        button.SetPicture(type == TARGET_BRUSH ? definitions->placementTargetTexture
                                               : definitions->GetPlacementInfoTextureForType(type));
        button.SetCaption(caption);
        button.onClick += {*this, [this, brush = type] { SelectBrush(brush); }};
        allPlacementInfoButtons[type] = button;
    }
    SelectBrush(currBrush);
}

void PlacementEditorController::SelectBrush(PlacementInfoType type)
{
    currBrush = type;
    for (const auto& [brush, button] : allPlacementInfoButtons)
        button->ShowAsChosen(brush == type);
}

void PlacementEditorController::OnStrokeHeld(const BoardPointer& pointer)
{
    if (pointer.isRightButtonHeld) {
        DestroyLevelBubble(pointer.cell);
    } else if (pointer.isShiftHeld) {
        if (const ToolsBubbleView* view = GetBubbleViewSafe(pointer.cell)) {
            const auto* info = dynamic_cast<const BubblePlacementInfo*>(view->model.get());
            SelectBrush(info ? info->GetPlacementType() : TARGET_BRUSH);
        }
    } else if (StrokeEnters(pointer.cell)) {
        PutLevelBubbleOrEffector(pointer.cell);
    }
}

void PlacementEditorController::PutLevelBubbleOrEffector(RowCol cell)
{
    if (currBrush != TARGET_BRUSH) {
        const auto info = std::make_shared<BubblePlacementInfo>(cell);
        info->SetPlacementType(currBrush);
        PutLevelBubble(cell, info);
    } else if (ToolsBubbleView* view = GetBubbleViewSafe(cell)) {
        PaintEffector(*view->model, BubbleType::PlacementTarget);
        UpdateBubbleViewImage(*view);
    }
}

ToolsBubbleView* PlacementEditorController::PutLevelBubble(RowCol cell, const BubblePtr& bubble)
{
    ToolsBubbleView* view = BoardPaintingTool::PutLevelBubble(cell, bubble);
    if (view) // it may have served in the preview, which has a layer of its own
        view->Object().SetLayerRecursively(bubbleContainer->Layer());
    return view;
}

void PlacementEditorController::PastePattern()
{
    gameBoard = patternClipboard->Clone();
    ResyncLevelViewsWithGameBoard();
    OnBoardEdited();
}

void PlacementEditorController::OnBoardEdited()
{
    GetCurrPattern().board = gameBoard.Clone();
    CheckPatternsForClipping();
    OnDefinitionChanged();
}

void PlacementEditorController::Describe(FieldVisitor& fields)
{
    BoardPaintingTool::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, fileNameLabel, clearButton, loadButton, saveButton, saveAsButton,
                           helpButton);
    VORPEX_REQUIRED_FIELDS(fields, patternLineItemTemplate, placementButtonTemplate, patternContentTransform,
                           placementButtonsContainer);
    VORPEX_REQUIRED_FIELDS(fields, newPatternButton, deletePatternButton, copyPatternButton,
                           pastePatternButton);
    VORPEX_REQUIRED_FIELDS(fields, shiftLeftButton, shiftUpButton, shiftRightButton, shiftDownButton);
    VORPEX_REQUIRED_FIELDS(fields, rotationToggle60, rotationToggle120, rotationToggle180, rotationToggle240,
                           rotationToggle300, rotationClippingWarningContainer);
    VORPEX_REQUIRED_FIELDS(fields, mirrorHorizToggle, mirrorVertToggle, attemptVerticalSymmetryToggle,
                           forceVerticalSymmetryToggle);
    VORPEX_REQUIRED_FIELDS(fields, generatorPreviewCamera, generatorBubbleContainer, loadNewPhaseListButton,
                           regeneratePreviewButton, generatorPreviewQuantitySlider,
                           generatorPreviewQuantityText);
}

} // namespace vorpex
