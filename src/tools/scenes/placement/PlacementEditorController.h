// The placement editor: the designer draws the patterns by which the generator places specials and obstacles,
// and previews what they do on a generated board.
#pragma once

#include "engine/level/BubblePlacement.h"
#include "platform/base/Files.h"
#include "tools/generator/GeneratorParams.h"
#include "tools/scenes/painting/BoardPaintingTool.h"

namespace vorpex
{

class PatternLineItem;

/// `gameBoard` is the selected pattern's board; the pattern gets a copy after each finished edit.
class PlacementEditorController : public BoardPaintingTool
{
public:
    static constexpr int PATTERN_EDITOR_VISIBLE_ROWS = 11;
    static inline Ref<PlacementEditorController> instance;

    BubblePlacementDefinition activeDefinition; // has at least one pattern from the first frame on
    BubbleBoard generatorPreviewBoard;

    BubblePlacementPattern& GetCurrPattern() { return activeDefinition.patterns[currPatternIndex]; }
    std::string GetCurrFileNameLoaded() const { return currFilePathLoaded().path.stem().string(); }

    ToolsBubbleView* PutLevelBubble(RowCol cell, const BubblePtr& bubble) override;
    void LoadData() override;
    void SaveData() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void DoFirstUpdate() override;
    void OnFrame(float seconds) override;

    void OnStrokeHeld(const BoardPointer& pointer) override;
    void OnBoardEdited() override;

    Json Work() const override;
    bool ShowWork(const Json& work, const Json& settings) override;
    void SaveAs() override;
    Json WorkIn(const Path& file, std::string& problem) const override;
    bool WriteWork(const Path& file, std::string& problem) override;

private:
    /// A check box for one of a pattern's turns or mirrors.
    struct VariantToggle {
        Ref<Toggle> toggle;
        bool BubblePlacementPattern::* isEnabled;
        int numRotations; // of 60 degrees; 0 for a mirror
    };

    void ConnectButtons();
    void ConnectOptions();
    std::vector<VariantToggle> VariantToggles() const;
    void SetSymmetry(PlacementSymmetryType type, bool isOn);
    void ResyncOtherOptionsWithCurrDefinition();
    void CheckPatternsForClipping();

    // Painting. `PlacementInfoType::Invalid` stands for the target brush.

    void CreateBrushButtons();
    void SelectBrush(PlacementInfoType type);
    void PutLevelBubbleOrEffector(RowCol cell);
    void PastePattern();

    // The pattern list.

    void ResetPatternList();
    void ResyncPatternListsWithCurrDefinition();
    void SelectPattern(std::size_t index);
    void CreateNewPattern();
    void DeleteCurrPattern();
    void OnClearClicked();
    /// Makes the change a step for "Undo".
    void OnDefinitionChanged();

    // The preview.

    void ResyncGeneratorPreview();
    void GeneratePreviewBoard();
    void UpdateGeneratorCameraSizeAndPosition();

    // Files.

    void ConnectFileButtons();
    void LoadPlacementDefinitionFromFile(const Path& file);
    /// As the tool was left, or from its file.
    void LoadLastDefinition();
    void ShowDefinition(BubblePlacementDefinition definition, std::size_t pattern);
    /// False, a message and no change for a damaged one.
    bool LoadNewPhaseListFromFile(const Path& file);
    void OpenHelp();

    // Set by the scene.
    Ref<TextLabel> fileNameLabel;
    Ref<Button> clearButton, loadButton, saveButton, saveAsButton, helpButton;
    std::shared_ptr<Template> patternLineItemTemplate, placementButtonTemplate;
    Ref<SceneObject> patternContentTransform, placementButtonsContainer;
    Ref<Button> newPatternButton, deletePatternButton, copyPatternButton, pastePatternButton;
    Ref<Button> shiftLeftButton, shiftUpButton, shiftRightButton, shiftDownButton;
    Ref<Toggle> rotationToggle60, rotationToggle120, rotationToggle180, rotationToggle240, rotationToggle300;
    Ref<Toggle> mirrorHorizToggle, mirrorVertToggle, attemptVerticalSymmetryToggle,
        forceVerticalSymmetryToggle;
    Ref<SceneObject> rotationClippingWarningContainer;
    Ref<Camera> generatorPreviewCamera;
    Ref<SceneObject> generatorBubbleContainer;
    Ref<Button> loadNewPhaseListButton, regeneratePreviewButton;
    Ref<Slider> generatorPreviewQuantitySlider;
    Ref<TextLabel> generatorPreviewQuantityText;

    bool isStateDirty = false;
    std::vector<Ref<PatternLineItem>> patternLineItems;
    std::size_t currPatternIndex = 0;
    std::optional<BubbleBoard> patternClipboard;
    std::map<PlacementInfoType, Ref<PaletteButton>> allPlacementInfoButtons;
    PlacementInfoType currBrush = PlacementInfoType::BasicOnly;

    Path currGeneratorFilePathLoaded;
    std::optional<GeneratorParams> generatorParams;
    std::vector<Ref<ToolsBubbleView>> generatorBubbles;
    float generatorPreviewCameraDefaultSize = 0;
    std::uint64_t previewSeed = 0;
};

} // namespace vorpex
