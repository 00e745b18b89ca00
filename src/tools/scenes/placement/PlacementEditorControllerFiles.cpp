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
static constexpr std::string_view UNSAVED_DEFINITION_KEY = "PLACEMENT_EDITOR_UNSAVED_DEFINITION";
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
    const auto show = [this, file,
                       loaded = std::make_shared<BubblePlacementDefinition>(std::move(*definition))] {
        window->ShowLoaded(file);
        currFilePathLoaded = file;
        isStateDirty = false;
        ShowDefinition(std::move(*loaded));
    };
    ReplaceWork({*this, show}, WorkFile(file));
    return true;
}

void PlacementEditorController::ShowDefinition(BubblePlacementDefinition definition)
{
    activeDefinition = std::move(definition);
    ResyncPatternListsWithCurrDefinition();
    ResyncOtherOptionsWithCurrDefinition();
    SelectPattern(0);
    ResyncGeneratorPreview();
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
    if (currFilePathLoaded.empty())
        OnSaveAsClicked();
    else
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
    NoteSavedWork(WorkFile(file));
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

bool PlacementEditorController::LoadUnsavedDefinition()
{
    const std::string text = KeyValueStore::Shared().GetText(UNSAVED_DEFINITION_KEY);
    BubblePlacementDefinition definition;
    if (text.empty() || !LoadDataFromJson(definition, text) || definition.patterns.empty())
        return false;
    ShowDefinition(std::move(definition));
    isStateDirty = true;
    return true;
}

std::string PlacementEditorController::WorkText() const
{
    const auto isEmpty = [](const BubblePlacementPattern& pattern) {
        return pattern.board.GetNumBubbles() == 0;
    };
    return std::ranges::all_of(activeDefinition.patterns, isEmpty) ? "" : SaveDataToJson(activeDefinition);
}

void PlacementEditorController::SaveData()
{
    KeyValueStore::Shared().SetText(UNSAVED_DEFINITION_KEY, HasUnsavedWork() ? WorkText() : "");
    KeyValueStore::Shared().SetText(CURR_FILE_PATH_LOADED_KEY, currFilePathLoaded.string());
    KeyValueStore::Shared().SetText(GENERATOR_FILE_PATH_LOADED_KEY, currGeneratorFilePathLoaded.string());
}

} // namespace vorpex
