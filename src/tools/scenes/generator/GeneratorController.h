#pragma once

#include "game/data/BubbleLevelCollections.h"
#include "tools/files/DesignFolders.h"
#include "tools/generator/GeneratorScene.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"
#include "tools/scenes/generator/Forward.h"

namespace vorpex
{

/// The generator scene: the designer lists phases, and sees the level that they make together with its
/// analysis.
///
/// This class owns the level, the parameters and the files. The panels around the board are components of
/// their own, which call it.
class GeneratorController : public BubbleToolsControllerBase, public GeneratorScene
{
public:
    static inline Ref<GeneratorController> instance;

    GeneratorParams parameters;

    // Making the level.

    /// Runs the phase on the board as it is, and appends it; while phases are being selected it only joins
    /// these.
    void RunSinglePhase(const PhasePtr& phase) override;
    /// The same for a phase that the list holds already.
    void RunOnBoard(const Phase& phase);
    /// Runs the whole list on an empty board. Does nothing while phases are being selected.
    void ReRandomizeLevelWithCurrPhases();
    void OnRemoveLastPhaseButtonClicked();
    /// Begins a new level. Colours and heights stay.
    void ClearAll();
    void UpdateCurrAnalysis();

    // Files and other tools.

    /// The loaded file's name without its ending; generated levels note it as a used segment.
    std::string SourceName() const { return currFilePathLoaded().path.stem().string(); }
    BubbleLevelSerialized SerializeCurrLevel() const;
    /// An empty level text keeps the board. False, a message and no change when a text is damaged. The level
    /// stack stays: it is what the designer has put aside.
    bool LoadSerializedData(std::string_view serializedLevelData, std::string_view serializedGeneratorData);
    void LoadData() override;
    void SaveData() override;
    void FinishAnalysis() override;
    void Leave(Listener<> open) override;

    bool AnyPopupsShowing() const;

    // What phases ask of their scene.

    const GeneratorParams& GetParameters() const override { return parameters; }
    Color GetPhaseGroupColor(int bgColorIndex) const override;
    void OnApplySegmentPhaseClicked(NamePicked onSegmentPicked) override;
    void OnApplySegmentOnlyClicked(NamePicked onSegmentPicked) override;
    void OnSpecialsObstaclesPlacementClicked(NamePicked onPlacementPicked) override;
    void OnPickRandomPhaseClicked(PhasesSelected onPhasesSelected) override;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void DoFirstUpdate() override;
    void OnFrame(float seconds) override;

    Json Work() const override;
    bool ShowWork(const Json& work, const Json& settings) override;
    void SaveAs() override { OnSaveLevelAsButtonClicked(DesignFolder::Levels); }
    bool WriteWork(const Path& file, std::string& problem) override;

private:
    void ConnectButtons();
    void HandleKeys();

    /// What phases complain of, such as a missing segment, goes to the status line.
    void RunPhases(const std::function<void()>& run);
    /// As `Work` has listed it.
    void RebuildStackOnly(const Json& stack);
    void ShowChangedBoard(float animDuration);
    /// After phases have changed the board, or have made another level.
    void TakeMadeLevel(bool isAnother);
    void UpdateQuickAnalysis();
    void UpdateAnalysisThreadWaiting();
    void ResyncCameraPositionAndScale(const BubbleBoard& shown, float animDuration);

    // A preview has views of its own and leaves `gameBoard` alone.
    void OnStackButtonMouseEnter(std::size_t index);
    void OnStackButtonMouseExit();
    void UpdateStackButtons();

    void ConnectFileButtons();
    void ToggleFileMenu();
    void DismissFileMenu();
    void OnSaveLevelAsButtonClicked(DesignFolder folder);
    void OnLoadLevelButtonClicked(DesignFolder folder);
    void OnEditLevelButtonClicked();
    void LoadPendingFileIfAvailable();
    void LoadGeneratorParamsData();
    /// The defaults for an empty text; nothing, and a message, for a damaged one.
    std::optional<GeneratorParams> ReadParameters(std::string_view text);
    /// Takes them over, with an active colour as the current one.
    void UseParameters(GeneratorParams argParameters);
    void SaveTo(const Path& file) override;

    // Set by the scene.
    Ref<Transform> shooter;
    Ref<Camera> mainCamera;
    Ref<SceneObject> stackPreviewContainer;
    std::vector<Ref<SceneObject>> stackPreviewButtons;
    Ref<TextLabel> stackPreviewTopText;
    Ref<AnalysisPanel> analysisPanel;
    Ref<TextLabel> currQuickAnalysisText;
    Ref<GeneratorParameterPanel> parameterPanel;
    Ref<GeneratorPhaseListView> phaseListView;
    Ref<GeneratorConfigPopup> configPopup;
    Ref<GeneratorSelectFromListPopup> selectFromListPopup;
    Ref<TryOutBar> tryOutBar;
    Ref<Toggle> showTooltipsToggle;
    Ref<Button> editLevelButton, generateButton, clearAllButton, removeLastPhaseButton, randomizeButton,
        undoButton;
    Ref<TextLabel> fileNameText;
    Ref<SceneObject> fileMenuTransform;
    Ref<Button> fileMenuButton, menuInputCatcher, saveToSegmentCatalogButton, loadButton,
        loadFromSegmentCatalogButton;
    std::vector<Ref<Button>> saveButtons, saveAsButtons; // in the toolbar and in the menu
    std::vector<Color> phaseGroupColors;

    int levelOfPhases = 0; // the newest that began with an empty board, so that the phases can make it again
    bool firstFrameAfterSave = false;
    float startVertDistanceBetweenShooterAndCamera = 0;
    int numCameraMoves = 0; // only the newest animation moves the camera
    std::vector<Ref<ToolsBubbleView>> stackPreviewViews;
};

} // namespace vorpex
