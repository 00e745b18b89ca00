// Level files, levels from other tools, and what the scene remembers between runs.
#include "tools/scenes/generator/GeneratorController.h"

#include "platform/base/ErrorCollector.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/files/DesignFiles.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/generator/GeneratorConfigPopup.h"
#include "tools/scenes/generator/GeneratorParameterPanel.h"
#include "tools/scenes/generator/phases/GeneratorPhaseListView.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"
#include "tools/scenes/widgets/TryOutBar.h"

namespace vorpex
{

// Changing one of these texts would leave what earlier runs have stored under it unread.
static constexpr std::string_view LEVEL_DATA_KEY = "GenLevelData";
static constexpr std::string_view PARAMETERS_KEY = "GenParams";
static constexpr std::string_view LEVEL_OF_PHASES_KEY = "GenLevelOfPhases";
static constexpr std::string_view SHOW_TOOLTIPS_KEY = "SHOW_TOOLTIPS_FOR_PHASES";

/// The catalogue only gives and takes copies, since other levels are made of what it holds.
static bool IsSegment(const Path& file)
{
    // Looks at the direct parent only, so a file in a folder below the catalogue doesn't count as
    // a segment.
    return file.parent_path() == DesignFolders::PathOf(DesignFolder::Segments);
}

// The file menu.

void GeneratorController::ConnectFileButtons()
{
    // Wraps a command so that the menu closes before it runs, and a dialog doesn't open behind it.
    // Command and arguments are captured by value, since the button keeps them after this method
    // has returned.
    const auto connect = [this](Button& button, auto command, auto... arguments) {
        const auto run = [=, this] {
            DismissFileMenu();
            (this->*command)(arguments...);
        };
        button.onClick += {*this, run};
    };
    for (const Ref<Button>& button : saveButtons)
        connect(*button, &GeneratorController::Save);
    for (const Ref<Button>& button : saveAsButtons)
        connect(*button, &GeneratorController::OnSaveLevelAsButtonClicked, DesignFolder::Levels);
    connect(*saveToSegmentCatalogButton, &GeneratorController::OnSaveLevelAsButtonClicked,
            DesignFolder::Segments);
    connect(*loadButton, &GeneratorController::OnLoadLevelButtonClicked, DesignFolder::Levels);
    connect(*loadFromSegmentCatalogButton, &GeneratorController::OnLoadLevelButtonClicked,
            DesignFolder::Segments);
    editLevelButton->onClick += Bind<&GeneratorController::OnEditLevelButtonClicked>(*this);
    // Not through `connect`: closing the menu first would make the toggle open it each time, and
    // the button could never close it.
    fileMenuButton->onClick += Bind<&GeneratorController::ToggleFileMenu>(*this);
    menuInputCatcher->onClick += Bind<&GeneratorController::DismissFileMenu>(*this);
}

void GeneratorController::ToggleFileMenu()
{
    fileMenuTransform->SetActive(!fileMenuTransform->IsSwitchedOn());
}

void GeneratorController::DismissFileMenu()
{
    fileMenuTransform->SetActive(false);
}

void GeneratorController::OnSaveLevelAsButtonClicked(DesignFolder folder)
{
    AskToSave(folder == DesignFolder::Segments ? "Save to the segment catalogue" : "Save the level", folder);
}

void GeneratorController::OnLoadLevelButtonClicked(DesignFolder folder)
{
    window->fileDialog->AskToOpen(folder == DesignFolder::Segments ? "Load a segment" : "Load a level",
                                  folder, {*this, [this](const Path& file) {
                                               // Only after a successful load, so a failed one
                                               // leaves the current file as it was. The path stays
                                               // that of the segment, from which SourceName takes
                                               // the name.
                                               if (LoadFrom(file) && IsSegment(file))
                                                   SetCurrFilePathLoaded(WorkFile::Unseen(file));
                                           }});
}

void GeneratorController::OnEditLevelButtonClicked()
{
    // Without phases the editor gets an empty text, so colours and heights go along only when
    // there is a phase list.
    BubbleToolsUtil::OpenInLevelEditor(*this, parameters.phasesList.empty() ? "" : SaveDataToJson(parameters),
                                       currFilePathLoaded());
}

void GeneratorController::Leave(Listener<> open)
{
    // Selections are settled before the popup takes over `open`, so that the phase list is
    // complete by the time the scene is left.
    phaseListView->ApplySelections();
    configPopup->Leave(std::move(open));
}

// Files.

bool GeneratorController::WriteWork(const Path& file, std::string& problem)
{
    firstFrameAfterSave = true;
    // The stack doesn't go into the file, which is why ShowWork has to accept work without one.
    return DesignFiles::SaveLevel(file, gameBoard, SaveDataToJson(parameters), problem);
}

void GeneratorController::SaveTo(const Path& file)
{
    // Remembered before the base class saves, as that may make `file` the current one. After a
    // copy to the catalogue the level's own file is put back, and the next plain save goes there.
    const WorkFile before = currFilePathLoaded();
    BubbleToolsControllerBase::SaveTo(file);
    if (IsSegment(file))
        SetCurrFilePathLoaded(before);
}

// The level and its parameters as texts.

BubbleLevelSerialized GeneratorController::SerializeCurrLevel() const
{
    BubbleLevelSerialized level;
    level.serializedLevelData = SaveDataToJson(gameBoard);
    level.serializedGeneratorData = SaveDataToJson(parameters);
    return level;
}

bool GeneratorController::LoadSerializedData(std::string_view serializedLevelData,
                                             std::string_view serializedGeneratorData)
{
    // Parameters are read first but used last. Both texts have to prove readable before anything
    // is replaced, so a damaged one leaves board, phases and parameters as they were.
    std::optional<GeneratorParams> newParameters = ReadParameters(serializedGeneratorData);
    if (!newParameters)
        return false;
    if (!serializedLevelData.empty()) {
        std::string problem;
        std::optional<BubbleBoard> board =
            DesignFiles::ReadLevelText(serializedLevelData, "The level", problem);
        if (!board) {
            window->ShowProblem(problem);
            return false;
        }
        gameBoard = std::move(*board);
        ShowChangedBoard(1);
    }
    // Has to come before the phase list is replaced, since a selection was begun on the old one.
    phaseListView->CancelSelections();
    UseParameters(std::move(*newParameters));
    // List view and panel are refreshed last, because they show what UseParameters has just set.
    phaseListView->UpdatePhaseList(ScrollToEnd::Yes);
    parameterPanel->ResyncUIWithParameters();
    return true;
}

std::optional<GeneratorParams> GeneratorController::ReadParameters(std::string_view text)
{
    GeneratorParams read;
    if (text.empty()) {
        // The pairs are taken in order, each seeing what those before it did. For a pair of 1 and
        // 4, an active 1 switches 4 off; if an earlier pair has already switched 1 off, 4 stays as
        // it is.
        for (const auto [kept, dropped] : definitions->colorsThatCantBeUsedTogether)
            if (read.basicColorsActive[kept])
                read.basicColorsActive[dropped] = false;
        return read;
    }
    // Complaints and readability are separate: a list with an unknown phase can bring up a message
    // and still be used without that phase.
    const ErrorCollector complaints; // also of phases that are left out, because they no longer exist
    const bool isReadable = LoadDataFromJson(read, text);
    if (!complaints.errors.empty())
        window->ShowProblem("The phase list: " + complaints.errors.front());
    return isReadable ? std::optional(std::move(read)) : std::nullopt;
}

// The key-value store.

void GeneratorController::LoadPendingFileIfAvailable()
{
    using namespace BubbleToolsUtil;
    KeyValueStore& store = KeyValueStore::Shared();
    // The level's key alone decides whether something is waiting.
    if (!store.HasKey(LEVEL_PENDING_FOR_GENERATOR))
        return;
    // No stack is given, so ShowWork keeps the levels that the designer has put aside.
    ReplaceWork(JsonObject{{"level", store.GetText(LEVEL_PENDING_FOR_GENERATOR)},
                           {"phases", store.GetText(GENERATOR_DATA_PENDING_FOR_GENERATOR)}},
                WorkFile::Stored(GENERATOR_CURR_FILE_PATH_LOADED_KEY));
    // Both are taken only once; left in the store, they would replace newer work at the next
    // check.
    store.DeleteKey(LEVEL_PENDING_FOR_GENERATOR);
    store.DeleteKey(GENERATOR_DATA_PENDING_FOR_GENERATOR);
}

// Brings back the board but not the parameters or the stack, which LoadGeneratorParamsData reads.
void GeneratorController::LoadData()
{
    const KeyValueStore& store = KeyValueStore::Shared();
    tryOutBar->LoadData();
    levelOfPhases = store.GetInt(LEVEL_OF_PHASES_KEY);
    // Without a stored value the tooltips are on.
    showTooltipsToggle->SetIsOnSilently(store.GetInt(SHOW_TOOLTIPS_KEY, 1) == 1);

    const std::string level = store.GetText(LEVEL_DATA_KEY);
    // Nothing has been stored yet, which is no problem to report.
    if (level.empty())
        return;
    std::string problem;
    std::optional<BubbleBoard> board =
        DesignFiles::ReadLevelText(level, "The level of the last run", problem);
    if (!board)
        return window->ShowProblem(problem);
    gameBoard = std::move(*board);
}

void GeneratorController::LoadGeneratorParamsData()
{
    const std::optional<GeneratorParams> stored =
        ReadParameters(KeyValueStore::Shared().GetText(PARAMETERS_KEY));
    // An empty text always gives a value, so the second call can be dereferenced. It supplies the
    // defaults when the stored text is damaged.
    UseParameters(stored ? *stored : *ReadParameters({}));
    // SaveData doesn't store the stack under a key, so it comes from the last work, in the form
    // that Work gives it.
    RebuildStackOnly(LastWork()["stack"]);
}

void GeneratorController::UseParameters(GeneratorParams argParameters)
{
    parameters = std::move(argParameters);
    // With a current colour of 2 and basicColorsActive[2] off, another has to be chosen. The new
    // parameters are already in place, as this test and the choice depend on them.
    if (!parameters.basicColorsActive[GeneratorState::Current().colorCounter])
        GeneratorPhases::ChangeColor();
}

// The entry names have to match those in ShowWork and ClearAll. Levels are listed from the bottom
// of the stack up, so RebuildStackOnly can push them back in order.
Json GeneratorController::Work() const
{
    JsonArray stack;
    for (const BubbleBoard& level : GeneratorPhases::levelStack())
        stack.emplace_back(LevelText(level));
    return JsonObject{
        {"level", LevelText(gameBoard)}, {"phases", SaveDataToJson(parameters)}, {"stack", std::move(stack)}};
}

bool GeneratorController::ShowWork(const Json& work, const Json&)
{
    // A missing level reads as an empty text and keeps the board. The stack is touched only once
    // both texts have been accepted.
    if (work.IsNull() || !LoadSerializedData(work["level"].TextOr(""), work["phases"].TextOr("")))
        return false;
    if (!work["stack"].IsNull()) // a file has none
        RebuildStackOnly(work["stack"]);
    return true;
}

// Writes under the keys that LoadData and LoadGeneratorParamsData read, so a value added here
// needs its counterpart there.
void GeneratorController::SaveData()
{
    KeyValueStore& store = KeyValueStore::Shared();
    const BubbleLevelSerialized level = SerializeCurrLevel();
    store.SetText(LEVEL_DATA_KEY, level.serializedLevelData);
    store.SetText(PARAMETERS_KEY, level.serializedGeneratorData);
    store.SetInt(LEVEL_OF_PHASES_KEY, levelOfPhases);
    store.SetInt(SHOW_TOOLTIPS_KEY, showTooltipsToggle->IsOn() ? 1 : 0);
    currFilePathLoaded().Store(BubbleToolsUtil::GENERATOR_CURR_FILE_PATH_LOADED_KEY);
    tryOutBar->SaveData();
    configPopup->SaveData();
}

} // namespace vorpex
