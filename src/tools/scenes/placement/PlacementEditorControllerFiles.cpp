// The definition's file, the preview's phase list, and what the scene remembers between runs.
#include "platform/base/ErrorCollector.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/Settings.h"
#include "platform/services/OpenAddress.h"
#include "platform/ui/controls/Button.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/placement/PlacementEditorController.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

static constexpr std::string_view CURR_FILE_PATH_LOADED_KEY = "PLACEMENT_EDITOR_CURR_FILE_PATH_LOADED_KEY";
static constexpr std::string_view GENERATOR_FILE_PATH_LOADED_KEY =
    "PLACEMENT_EDITOR_CURR_GENERATOR_FILE_PATH_LOADED_KEY";

void PlacementEditorController::ConnectFileButtons()
{
    const auto askForDefinition = [this] {
        window->fileDialog->AskToOpen(
            "Load a placement definition", DesignFolder::PlacementDefinitions,
            {*this, [this](const Path& file) { LoadPlacementDefinitionFromFile(file); }});
    };
    const auto askForPhaseList = [this] {
        window->fileDialog->AskToOpen("Load a segment's phase list", DesignFolder::Segments,
                                      {*this, [this](const Path& file) { LoadNewPhaseListFromFile(file); }});
    };
    loadButton->onClick += {*this, askForDefinition};
    loadNewPhaseListButton->onClick += {*this, askForPhaseList};
    saveButton->onClick += Bind<&PlacementEditorController::OnSaveClicked>(*this);
    saveAsButton->onClick += Bind<&PlacementEditorController::OnSaveAsClicked>(*this);
    helpButton->onClick += Bind<&PlacementEditorController::OpenHelp>(*this);
}

bool PlacementEditorController::LoadPlacementDefinitionFromFile(const Path& file)
{
    std::string problem;
    std::optional<BubblePlacementDefinition> definition = DesignFiles::LoadPlacementDefinition(file, problem);
    if (!definition) {
        window->ShowProblem(problem);
        return false;
    }
    window->ShowLoaded(file);
    activeDefinition = std::move(*definition);
    currFilePathLoaded = file;
    isStateDirty = false;
    ResyncPatternListsWithCurrDefinition();
    ResyncOtherOptionsWithCurrDefinition();
    SelectPattern(0);
    ResyncGeneratorPreview();
    return true;
}

bool PlacementEditorController::LoadNewPhaseListFromFile(const Path& file)
{
    std::string problem;
    const std::optional<LevelFile> segment = DesignFiles::LoadLevel(file, problem);
    GeneratorParams parameters;
    if (segment && segment->generatorData.empty()) {
        problem = file.filename().string() + " has no phase list.";
    } else if (segment) {
        const ErrorCollector complaints;
        LoadDataFromJson(parameters, segment->generatorData);
        if (!complaints.errors.empty())
            problem = file.filename().string() + ": " + complaints.errors.front();
    }
    if (!problem.empty()) {
        window->ShowProblem(problem);
        return false;
    }
    generatorParams = std::move(parameters);
    currGeneratorFilePathLoaded = file;
    ResyncGeneratorPreview();
    return true;
}

void PlacementEditorController::OnSaveClicked()
{
    if (!currFilePathLoaded.empty())
        SaveCurrDefinitionAs(currFilePathLoaded);
}

void PlacementEditorController::OnSaveAsClicked()
{
    window->fileDialog->AskToSave("Save the placement definition", DesignFolder::PlacementDefinitions,
                                  GetCurrFileNameLoaded(),
                                  Bind<&PlacementEditorController::SaveCurrDefinitionAs>(*this));
}

void PlacementEditorController::SaveCurrDefinitionAs(const Path& file)
{
    if (std::string problem; !DesignFiles::SavePlacementDefinition(file, activeDefinition, problem))
        return window->ShowProblem(problem);
    window->ShowSaved(file);
    currFilePathLoaded = file;
    isStateDirty = false;
}

void PlacementEditorController::OpenHelp()
{
    const std::string address = Settings::Shared().Text("tools.helpUrl");
    if (address.empty())
        window->ShowStatus(
            "This tool is explained in docs/levels.md; the setting tools.helpUrl can name a web page.");
    else if (!OpenAddress(address))
        window->ShowProblem("The page can't be opened: " + address);
}

void PlacementEditorController::LoadData()
{
    currFilePathLoaded = KeyValueStore::Shared().GetText(CURR_FILE_PATH_LOADED_KEY);
    currGeneratorFilePathLoaded = KeyValueStore::Shared().GetText(GENERATOR_FILE_PATH_LOADED_KEY);
}

void PlacementEditorController::SaveData()
{
    KeyValueStore::Shared().SetText(CURR_FILE_PATH_LOADED_KEY, currFilePathLoaded.string());
    KeyValueStore::Shared().SetText(GENERATOR_FILE_PATH_LOADED_KEY, currGeneratorFilePathLoaded.string());
}

} // namespace vorpex
