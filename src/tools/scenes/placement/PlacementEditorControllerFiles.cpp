// The definition's file, the preview's phase list, and what the scene remembers between runs.
#include "tools/scenes/placement/PlacementEditorController.h"

#include "platform/base/ErrorCollector.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/Settings.h"
#include "platform/services/OpenAddress.h"
#include "platform/ui/controls/Button.h"
#include "tools/files/DesignFiles.h"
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
            Bind<&PlacementEditorController::LoadPlacementDefinitionFromFile>(*this));
    };
    const auto askForPhaseList = [this] {
        window->fileDialog->AskToOpen("Load a segment's phase list", DesignFolder::Segments,
                                      {*this, [this](const Path& file) { LoadNewPhaseListFromFile(file); }});
    };
    loadButton->onClick += {*this, askForDefinition};
    loadNewPhaseListButton->onClick += {*this, askForPhaseList};
    saveButton->onClick += Bind<&PlacementEditorController::Save>(*this);
    saveAsButton->onClick += Bind<&PlacementEditorController::SaveAs>(*this);
    helpButton->onClick += Bind<&PlacementEditorController::OpenHelp>(*this);
}

void PlacementEditorController::LoadPlacementDefinitionFromFile(const Path& file)
{
    if (!LoadFrom(file))
        return;
    ResyncGeneratorPreview();
    isStateDirty = false;
}

Json PlacementEditorController::WorkIn(const Path& file, std::string& problem) const
{
    const auto definition = DesignFiles::LoadPlacementDefinition(file, problem);
    return definition ? JsonObject{{"definition", SaveDataToJson(*definition)}} : Json();
}

void PlacementEditorController::LoadLastDefinition()
{
    const Path file =
        DesignFolders::FromStoredName(KeyValueStore::Shared().GetText(CURR_FILE_PATH_LOADED_KEY));
    if (!ShowLastWork() && !file.empty())
        LoadPlacementDefinitionFromFile(file);
}

void PlacementEditorController::ShowDefinition(BubblePlacementDefinition definition, std::size_t pattern)
{
    activeDefinition = std::move(definition);
    ResyncPatternListsWithCurrDefinition();
    ResyncOtherOptionsWithCurrDefinition();
    SelectPattern(std::min(pattern, activeDefinition.patterns.size() - 1));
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

void PlacementEditorController::SaveAs()
{
    AskToSave("Save the placement definition", DesignFolder::PlacementDefinitions);
}

bool PlacementEditorController::WriteWork(const Path& file, std::string& problem)
{
    isStateDirty = !DesignFiles::SavePlacementDefinition(file, activeDefinition, problem);
    return !isStateDirty;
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
    currGeneratorFilePathLoaded =
        DesignFolders::FromStoredName(KeyValueStore::Shared().GetText(GENERATOR_FILE_PATH_LOADED_KEY));
}

Json PlacementEditorController::Work() const
{
    return JsonObject{{"definition", SaveDataToJson(activeDefinition)}, {"pattern", currPatternIndex}};
}

bool PlacementEditorController::ShowWork(const Json& work, const Json&)
{
    BubblePlacementDefinition definition;
    if (!ReadWork(work["definition"], definition) || definition.patterns.empty())
        return false;
    ShowDefinition(std::move(definition), work["pattern"].IntOr(0));
    isStateDirty = true;
    return true;
}

void PlacementEditorController::SaveData()
{
    KeyValueStore::Shared().SetText(CURR_FILE_PATH_LOADED_KEY,
                                    DesignFolders::ToStoredName(currFilePathLoaded().path));
    KeyValueStore::Shared().SetText(GENERATOR_FILE_PATH_LOADED_KEY,
                                    DesignFolders::ToStoredName(currGeneratorFilePathLoaded));
}

} // namespace vorpex
