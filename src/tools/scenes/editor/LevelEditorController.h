#pragma once

#include "tools/scenes/painting/BoardPaintingTool.h"

#include <set>

namespace vorpex
{

/// The level editor: the designer paints a level by hand, sets its shots, and has the bots play it.
class LevelEditorController : public BoardPaintingTool
{
public:
    static inline Ref<LevelEditorController> instance;

    /// False, and no change, for an empty text or a damaged one; the second is told in the status line.
    bool LoadBoardFromStringData(std::string_view levelData);
    void UpdateCurrAnalysis(bool forTimeMeasure);
    std::string GetCurrFileNameLoaded() const { return currFilePathLoaded().path.stem().string(); }

    void LoadData() override;
    void SaveData() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void DoFirstUpdate() override;
    void OnFrame(float seconds) override;

    void OnStrokeHeld(const BoardPointer& pointer) override;
    void OnStrokeReleased(const BoardPointer& pointer) override;
    void OnBoardEdited() override;
    Json Work() const override;
    bool ShowWork(const Json& work, const Json& settings) override;

private:
    void ConnectButtons();
    void ShowBoard(BubbleBoard board);
    void Clear();
    void UpdateAnalysisThreadWaiting();

    // Painting.

    /// With symmetry on, also the mirror image.
    std::set<RowCol> GetPositionsInBrush(RowCol brushCenter) const;
    void PutLevelBubbleOrEffector(RowCol pos);
    void RecolorGroupAt(RowCol cell);
    void FloodFillFrom(RowCol cell);

    // The starting bullets.

    void OnBulletButtonClicked(int colorIndex);
    void OnRemoveLastBulletButtonClicked();
    void ResyncBulletUIWithGameBoard();

    // Files and other tools.

    void SaveAs() override;
    bool WriteWork(const Path& file, std::string& problem) override;
    /// True when a level was handed in.
    bool LoadPendingLevelIfAvailable();

    // Set by the scene.
    Ref<BubblePalette> palette;
    Ref<Slider> brushSizeSlider;
    Ref<TextLabel> brushSizeText;
    Ref<Toggle> vertSymmetryToggle;
    Ref<Button> shiftUpButton, shiftDownButton, shiftLeftButton, shiftRightButton;
    Ref<Button> rotateClockwiseButton, rotateCounterClockwiseButton;
    Ref<SceneObject> paletteBulletsContainer, bulletListContainer;
    std::shared_ptr<Template> bulletButtonTemplate;
    Ref<Button> removeLastBulletButton;
    Ref<AnalysisPanel> analysisPanel;
    Ref<Button> analyzeButton, measureSolverTimeButton;
    Ref<TextLabel> fileNameLabel;
    Ref<Button> loadButton, saveButton, saveAsButton, clearButton, openInGeneratorButton;
    Ref<TryOutBar> tryOutBar;

    std::string generatorData; // the recipe that made the level; empty for one drawn by hand
};

} // namespace vorpex
