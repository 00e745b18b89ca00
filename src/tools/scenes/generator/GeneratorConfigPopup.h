#pragma once

#include "game/data/BubbleLevelCollections.h"
#include "platform/base/Files.h"
#include "platform/base/ListenerList.h"
#include "platform/scene/Component.h"
#include "tools/generator/BatchGeneration.h"
#include "tools/scenes/common/WorkFile.h"
#include "tools/scenes/generator/Forward.h"

namespace vorpex
{

/// Generates many levels from the scene's phases, and saves those within the export ranges as a collection
/// for the level picker. A run that is cancelled saves what it has found.
class GeneratorConfigPopup : public Component
{
public:
    ListenerList<> onClosed;

    void Show();
    /// Asks first if levels couldn't be saved.
    void Leave(Listener<> open);
    void SetExportDefaults() { ShowRanges({}); }
    /// A field without a number counts as 0.
    GeneratorExportParams GetExportParams() const;

    // The ranges. Saving also writes what a run has found so far.
    void LoadData();
    void SaveData();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    void ShowRanges(GeneratorExportParams ranges);
    void OnGenerateButtonClicked();
    void OnCancelButtonClicked();
    void OnSaveLocationButtonClicked();
    /// False, and a notice, for a name that is no plain file name. Asks before a file is replaced.
    bool TakeSaveLocation();
    void StartGeneration();
    void ShowProgress();
    void EndGeneration();
    bool SaveCollection(std::string& problem);
    void SaveAndClose();
    void Close();
    void ShowNotice(std::string notice, std::string verb);

    Ref<GeneratorController> generator;
    Ref<ToolWindow> window;
    Ref<ToolDialog> dialog;
    Ref<CanvasGroup> inputs;
    Ref<InputField> levelsDesiredInput;
    Ref<InputField> saveLocationInput;
    Ref<Button> saveLocationPathButton;
    std::vector<Ref<InputField>> rangeInputs; // in the order of GeneratorExportParams
    Ref<SceneObject> progressBarContainer;
    Ref<Image> progressBarImage;
    Ref<TextLabel> progressBarText;
    Ref<TextLabel> noticeText;

    std::unique_ptr<BatchGeneration> generation; // while it runs
    int numLevelsWanted = 0;
    BubbleLevelCollection levelCollection; // what is in no file yet
    WorkFile saveFile;                     // free, or the designer has agreed to replace it
};

} // namespace vorpex
